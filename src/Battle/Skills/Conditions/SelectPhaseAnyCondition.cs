namespace Zentor.Battle;

/// <summary>Entities in at least one of some phases.</summary>
public sealed class SelectPhaseAnyCondition : SelectCondition
{
    public int Phase;

    public override int Kind => Phase == ZEntityPhases.Dead ? TriggerKind.Dead : TriggerKind.Passive;

    protected override bool Matches(ZSkillBase skill, ZEntity e) => e.Phases.Any(Phase);
}
