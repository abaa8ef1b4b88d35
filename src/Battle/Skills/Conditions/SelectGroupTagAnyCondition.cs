namespace Zentor.Battle;

/// <summary>Selects entities whose aircraft has at least one of the given tags.</summary>
public sealed class SelectGroupTagAnyCondition : SelectCondition
{
    public int Tag;

    public override int Kind => TriggerKind.Passive;

    protected override bool Matches(ZSkillBase skill, ZEntity e) => e.Group != null && e.Group.Aircraft.Tags.Any(Tag);
}
