namespace Zentor.Battle;

/// <summary>Entities with at least one of some tags.</summary>
public sealed class SelectTagAnyCondition : SelectCondition
{
    public int Tag;

    public override int Kind => TriggerKind.Passive;

    protected override bool Matches(ZSkillBase skill, ZEntity e) => e.Tags.Any(Tag);
}
