namespace Zentor.Battle;

/// <summary>Passes when the weapon's next shot is due.</summary>
public sealed class SkillShotTimingTrigger : SkillTrigger
{
    public ZSkillShotTiming Timing = null!;

    public override int Kind => TriggerKind.Timing;

    public override bool Check(ZSkillBase skill) => Timing.Check(skill.Timer.Now);

    /// <summary>The clock moves on at the end of the frame, so that all skills of the weapon can fire in this one.</summary>
    public override void Reset(ZSkillBase skill)
    {
        if (Timing.Flags.TrySet(ZSkillShotTiming.FLAG_RESET))
            skill.World.ResetShotTimings.Add(Timing);
    }

    public override void Restart() => Timing = null!;

    public static SkillShotTimingTrigger FromDesign(ZSkillShotTiming timingObj) => new() { Timing = timingObj };
}
