/*
 * Turns one entry of a drop table into an item that is ready to drop: its weight, its level and an
 * entity with the skills of that level. FromDesign resolves the level through the battle's item
 * configuration and hands over to ParseAsBattleItem, which reads the row and picks one upgrade
 * from each skill track.
 */
using Google.Protobuf.Collections;

namespace Zentor.Battle;

/// <summary>One thing that a drop table may give.</summary>
public struct ItemProb
{
    /// <summary>Weight of the item in its table.</summary>
    public uint Prob;

    public int DesignID;
    public ZLevel Level;

    /// <summary>A copy of the item's own, with the skills of its upgrades.</summary>
    public Design.Entity Entity;

    public static ItemProb FromDesign(Design.IDProb dProb, in ZBattleItemConfig cfg)
    {
        if (dProb.IDTypeCase != Design.IDProb.IDTypeOneofCase.BattleItem)
            throw new NotImplementedException($"unsupported IDType {dProb.IDTypeCase}");
        ZLevel level = cfg.ResolveLevel(dProb.BattleItem);
        return ParseAsBattleItem(new ItemProb { Prob = (uint)dProb.Prob, Level = level }, dProb.BattleItem, level);
    }

    public static ItemProb ParseAsBattleItem(ItemProb itemProb, long id, ZLevel lv)
    {
        Design.BattleItem row = DesignRows.Document.BattleItems.Row(id, "BattleItem reference");
        itemProb.DesignID = (int)id;
        // Cloned because the skills added below would otherwise pile up in the shared design row
        // with each call.
        itemProb.Entity = row.Entity?.Clone() ?? new Design.Entity();
        foreach (Design.Skillinfo track in row.UpgradeSkill)
        {
            RepeatedField<long> steps = track.UpgradeID;
            // Without this check the index below would be 0, which an empty track doesn't have.
            if (steps.Count == 0)
                continue;
            // Clamps the level to the track and shifts it to an index: with three steps, level 0
            // gives index 0, level 2 index 1 and level 5 index 2.
            long step = steps[Math.Max(1, Math.Min(lv.Current, steps.Count)) - 1];
            Design.Upgrade upgrade = DesignRows.Document.Upgrades.Row(step, "Upgrade reference");
            // An upgrade adds a list of skills, a single one or, if neither case is set, nothing.
            if (upgrade.SIDTypeCase == Design.Upgrade.SIDTypeOneofCase.SIDList)
                itemProb.Entity.Skill.AddRange(upgrade.SIDList.ID);
            else if (upgrade.SIDTypeCase == Design.Upgrade.SIDTypeOneofCase.SID)
                itemProb.Entity.Skill.Add(upgrade.SID);
        }

        return itemProb;
    }
}
