namespace Zentor.Battle;

/// <summary>One step of a selection: a condition to keep entities, then one to remove some.</summary>
public struct SelectConditionPair
{
    public SelectCondition? Include;
    public SelectCondition? Exclude;

    public readonly int Kind => Include?.Kind ?? TriggerKind.Passive;

    public readonly void Select(ZSkillBase skill, List<ZEntity> list)
    {
        Include?.Select(skill, list, false);
        Exclude?.Select(skill, list, true);
    }

    public static SelectConditionPair FromDesign(Design.SelectCondition dSC) => new()
    {
        Include = SelectCondition.FromDesign(dSC.SelectType),
        Exclude = SelectCondition.FromDesign(dSC.ExcludedType),
    };
}
