namespace Zentor.Battle;

/// <summary>Passes a time after the owner's last timeline stopped, never while one plays.</summary>
public sealed class SkillAfterTimelineTrigger : SkillTrigger
{
    public Fixed TimelineElapsed;

    public override int Kind => TriggerKind.Timing;

    public override bool Check(ZSkillBase skill) =>
        !skill.Owner.Phases.Any(ZEntityPhases.TimelinePlaying)
        && skill.Timer.Now >= skill.Owner.Info.LastTimelineStopped + TimelineElapsed;

    public static SkillAfterTimelineTrigger Create(Fixed timelineElapsed) => new() { TimelineElapsed = timelineElapsed };
}
