/*
 * Counts firings down: Reset takes one off after each, Check fails at zero, and Restart refills
 * the count.
 */
namespace Zentor.Battle;

/// <summary>Lets its skill fire a number of times.</summary>
public sealed class SkillLimitTimesTrigger : SkillTrigger
{
    public int RemainTimes;

    private int _times;

    public override int Kind => TriggerKind.Timing;

    public override bool Check(ZSkillBase skill) => RemainTimes > 0;

    public override void Reset(ZSkillBase skill) => RemainTimes = Math.Max(0, RemainTimes - 1);

    public override void Restart() => RemainTimes = _times;

    /// <summary>
    /// Zero or less never passes, even after Restart.
    /// </summary>
    public static SkillLimitTimesTrigger Create(int times) => new() { RemainTimes = times, _times = times };
}
