namespace Zentor.Battle;

/// <summary>Entities whose aircraft has at least one of some tags.</summary>
public sealed class SelectGroupTagAnyCondition : SelectCondition
{
    public int Tag;

    public override int Kind => TriggerKind.Passive;

    protected override bool Matches(ZSkillBase skill, ZEntity e) => e.Group != null && e.Group.Aircraft.Tags.Any(Tag);
}
