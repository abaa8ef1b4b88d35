namespace Zentor.Battle;

/// <summary>Selects the owner's group: aircraft, equipment and shots.</summary>
public sealed class SelectSelfCondition : SelectCondition
{
    public static readonly SelectSelfCondition Default = new();

    public override int Kind => TriggerKind.Passive;

    protected override bool Matches(ZSkillBase skill, ZEntity e) => e.Group == skill.Owner.Group;
}
