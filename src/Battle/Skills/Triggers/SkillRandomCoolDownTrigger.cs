/*
 * Draws its waits from the world's random selector and leaves the timing to CD. Check draws only
 * while CD is in its Construct state, Reset draws the next wait after a firing, and Restart clears
 * CD so that the next check draws both again.
 */
namespace Zentor.Battle;

/// <summary>A cool-down with random waits: the first and the second are drawn at the first check, a new one after each use.</summary>
public sealed class SkillRandomCoolDownTrigger : SkillTrigger
{
    public CoolDown CD;
    public bool IsPassive;
    public MinMax<Fixed> RangedInitDuration;
    public MinMax<Fixed> RangedCoolDownDuration;

    public override int Kind => IsPassive ? TriggerKind.Passive : TriggerKind.Timing;

    public override bool Check(ZSkillBase skill)
    {
        // The draw waits for a check because FromDesign has no skill, and so no world to draw
        // from.
        if (CD.Timing == CoolDownState.Construct)
        {
            CD.InitDuration = skill.ValueSelector.Select(RangedInitDuration);
            CD.CoolDownDuration = skill.ValueSelector.Select(RangedCoolDownDuration);
        }

        return CD.IsTimesUp(skill.Timer.Now);
    }

    public override void Reset(ZSkillBase skill) => CD = CD
        .Reset(skill.Timer.Now, CoolDownState.CoolDown)
        .SetDuration(skill.ValueSelector.Select(RangedCoolDownDuration));

    public override void Restart() => CD = default;

    public static SkillRandomCoolDownTrigger FromDesign(Design.RCDType rcdt) => new()
    {
        IsPassive = rcdt.OP == Design.Operation.Active,
        RangedInitDuration = Range(rcdt.RST),
        RangedCoolDownDuration = Range(rcdt.RCD),
    };

    /// <summary>
    /// A range missing from the row becomes 0 to 0.
    /// </summary>
    private static MinMax<Fixed> Range(Design.RangedNumber? range) =>
        range == null ? default : new MinMax<Fixed> { Min = range.Min, Max = range.Max };
}
