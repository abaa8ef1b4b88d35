namespace Zentor.Battle;

/// <summary>The owner's group: its aircraft, its equipment and what it has fired.</summary>
public sealed class SelectSelfCondition : SelectCondition
{
    public static readonly SelectSelfCondition Default = new();

    public override int Kind => TriggerKind.Passive;

    protected override bool Matches(ZSkillBase skill, ZEntity e) => e.Group == skill.Owner.Group;
}
