namespace Zentor.Battle;

/// <summary>Selects entities with one of the given buffs. Several buffs are only tested in exclusions.</summary>
public sealed class SelectBuffIDCondition : SelectCondition
{
    public ZSelectBuffID[] BuffIDArray = [];

    public override int Kind => TriggerKind.Timing;

    protected override bool Matches(ZSkillBase skill, ZEntity e)
    {
        foreach (ref readonly ZSelectBuffID test in BuffIDArray.AsSpan())
        {
            if (test.Matches(e))
                return true;
        }

        return false;
    }

    public static SelectBuffIDCondition FromDesign(Design.BuffCompareNumber design) => FromDesign([ZSelectBuffID.FromDesign(design)]);

    public static SelectBuffIDCondition FromDesign(ZSelectBuffID[] tests) => new() { BuffIDArray = tests };
}
