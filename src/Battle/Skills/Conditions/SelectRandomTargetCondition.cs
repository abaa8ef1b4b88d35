namespace Zentor.Battle;

/// <summary>Leaves some of the candidates by chance, with one draw for each that goes.</summary>
public sealed class SelectRandomTargetCondition : SelectCondition
{
    public Fixed64 MaxCount;

    public override int Kind => TriggerKind.Timing;

    public override bool IsFilter => false;

    public override void Select(ZSkillBase skill, List<ZEntity> list, bool exclude)
    {
        while (list.Count > 0 && (Fixed64)(long)list.Count > MaxCount)
            list.RemoveAt((int)skill.ValueSelector.NextProb((uint)list.Count));
    }

    public static SelectRandomTargetCondition FromDesign(Fixed64 maxCount) => new() { MaxCount = maxCount };
}
