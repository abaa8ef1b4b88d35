namespace Zentor.Battle;

/// <summary>A drop table and how often it is asked.</summary>
public struct DropProb
{
    /// <summary>Chance, in ten-thousandths, that a try drops an item.</summary>
    public uint Prob;

    public int Count;
    public ItemProb[] SkillProbs;

    public static DropProb FromDesign(Design.BattleDropProb dDropProb, int count, in ZBattleItemConfig cfg)
    {
        var items = new ItemProb[dDropProb.ItemProb.Count];
        for (int i = 0; i < items.Length; i++)
            items[i] = ItemProb.FromDesign(dDropProb.ItemProb[i], cfg);
        return new DropProb { Prob = (uint)dDropProb.TotelProb, Count = count, SkillProbs = items };
    }
}
