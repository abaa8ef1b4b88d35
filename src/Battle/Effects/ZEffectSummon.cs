/*
 * Creates units around the owner, the targets or both. Assign works out one unit level for the
 * whole firing, Summon chooses the placements, and SummonWithTransform creates each unit and then
 * adjusts its hit points and camp. The row's settings are read once in FromDesign.
 */
using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Calls units to some of a row's placements.</summary>
public sealed class ZEffectSummon : ZEffect
{
    public int UnitID;
    public Design.Unit Unit = null!;
    public Fixed LVGrowing;
    public int LVOffset;
    public int Count;
    public ZSummonPosition SP;
    public Design.SummonNumericalSetting SNS;
    public Design.SummonCamp SC;

    public override void Assign(ZSkill skill, in ZTargets tar)
    {
        // The row's offset and growth change the skill level first, and the result is then turned
        // into a unit level.
        ZUnitLevel ulv = skill.World.UnitLevelFromSkillLevel(skill.Level.GetLevelGrowingResult(LVOffset, LVGrowing));
        if (tar.Kind.Any(TargetKinds.Self))
            Summon(skill.Owner, ulv);
        if (tar.Kind.Any(TargetKinds.Entities))
        {
            foreach (ZEntity target in tar.Entities!)
                Summon(target, ulv);
        }
    }

    public void Summon(ZEntity byEntity, ZUnitLevel ulv)
    {
        // A placement is used at most once in order mode: a Count of 5 with 3 placements gives 3
        // units. A Count of zero or less gives none.
        int n = Math.Min(Count, SP.TData.Length);
        switch (SP.GT)
        {
            case Design.GenerateType.Gtrandom:
                // Indices are drawn for all placements and the first n are used. The list goes
                // back to the pool afterwards, so nothing may keep it.
                List<int> indices = byEntity.World!.ValueSelector.SelectIndices(SP.TData.Length);
                for (int k = 0; k < n; k++)
                    SummonWithTransform(byEntity, ulv, SP.TData[indices[k]]);
                PoolFactory.Return(indices);
                break;
            // Takes the first n placements in the row's order. A generate type without a case here
            // summons nothing.
            case Design.GenerateType.Gtorder:
                for (int k = 0; k < n; k++)
                    SummonWithTransform(byEntity, ulv, SP.TData[k]);
                break;
        }
    }

    public void SummonWithTransform(ZEntity byEntity, ZUnitLevel ulv, in ZTransformData t)
    {
        ZWorld world = byEntity.World!;
        // Checked before each unit, so a summon can stop halfway.
        if (world.IsCrowded)
            return;
        ZEntity e = world.NewEntity(Unit, ulv, t, Fixed.Zero, byEntity, 0);

        // Hit points are carried over only if both sides have attributes; settings without a case
        // keep what NewEntity gave.
        if (byEntity.Attributes is { } from && e.Attributes is { } to)
        {
            switch (SNS)
            {
                case Design.SummonNumericalSetting.SummonHp:
                    to.HP.Value = from.HP.Value;
                    break;
                case Design.SummonNumericalSetting.SummonHpp:
                    // Hands on the share instead of the points: a summoner at 300 of 0 to 1000 has
                    // a ratio of 0.3, and a unit with a range of 0 to 200 starts at 60.
                    Fixed64 ratio = from.HP.Value / (from.HP.Max - from.HP.Min);
                    to.HP.Value = to.HP.Min + ratio * (to.HP.Max - to.HP.Min);
                    break;
            }
        }

        if (byEntity.Group is { } group)
        {
            // Only the group id changes. A camp without a case, or a summoner without a group,
            // leaves the id from NewEntity.
            switch (SC)
            {
                case Design.SummonCamp.SummonSelf:
                    e.Group!.GroupID = group.GroupID;
                    break;
                case Design.SummonCamp.SummonOppnent:
                    e.Group!.GroupID = group.OpponentGroupID;
                    break;
            }
        }
    }

    public static ZEffectSummon FromDesign(Design.SummonUnit summon) => new()
    {
        UnitID = (int)summon.ID,
        Unit = DesignRows.Document.Units.Row(summon.ID, "Unit refeference"),
        LVGrowing = summon.LVGrowing,
        LVOffset = (int)summon.LVOffset,
        Count = (int)summon.Number,
        SP = ZSummonPosition.FromDesign(summon.SP ?? new Design.SummonPosition()),
        SNS = summon.SNS,
        SC = summon.SC,
    };
}
