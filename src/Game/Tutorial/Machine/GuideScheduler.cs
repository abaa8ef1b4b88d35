/*
 * Tells GuideMachine when a posted task may run. GuideTask creates a scheduler when its step is
 * executed; the machine discards it if it is already expired, and otherwise polls it, asking
 * IsReady before IsExpired. A scheduler that is neither stays in the queue and keeps the script
 * running.
 */
namespace Zentor.Game.Tutorial;

/// <summary>Decides when a posted task runs, or that it never will.</summary>
public abstract class GuideScheduler(GuideTask? owner)
{
    /// <summary>For tasks that are done or closed.</summary>
    public static readonly GuideScheduler Expired = new GuideSchedulerExpired();

    public GuideTask? Owner { get; } = owner;

    public abstract bool IsReady();

    public abstract bool IsExpired();
}

public sealed class GuideSchedulerReady(GuideTask owner) : GuideScheduler(owner)
{
    public override bool IsReady() => true;

    public override bool IsExpired() => false;
}

public sealed class GuideSchedulerExpired() : GuideScheduler(null)
{
    public override bool IsReady() => false;

    public override bool IsExpired() => true;
}

public sealed class GuideSchedulerDate(GuideTask owner, DateTimeRange dateRange) : GuideScheduler(owner)
{
    /// <summary>
    /// An open end does not limit the range, but a range with both ends open contains no time.
    /// </summary>
    public override bool IsReady() => DateTime.UtcNow.IsBetween(dateRange);

    /// <summary>
    /// With only a start it never expires; with neither end it expires at once. For 08:00 to 09:00
    /// the task waits at 07:59 and is dropped at 09:00.
    /// </summary>
    public override bool IsExpired() => dateRange.End is { } end ? DateTime.UtcNow >= end : dateRange.Start == null;
}

/// <summary>Ready when the event has occurred while the condition was true.</summary>
public sealed class GuideSchedulerEvent : GuideScheduler
{
    private readonly GuideTrigger? _trigger;
    private readonly bool _once;
    private bool _expired;

    public GuideSchedulerEvent(GuideTask owner, EGameEvent gameEvent, GuideTrigger? trigger, bool once)
        : base(owner)
    {
        _trigger = trigger;
        _once = once;
        // Listening starts here, so earlier events do not count, and one that comes between two
        // polls is kept in IsEventFired.
        GameEventManager.RegisterEvent(gameEvent, OnEventFired, this);
    }

    public bool IsEventFired { get; private set; }

    public override bool IsReady() => IsEventFired;

    public override bool IsExpired() => _expired;

    public void ReSchedule() => IsEventFired = false;

    /// <summary>
    /// The owning task calls this when it has finished or was halted, which ends the registration.
    /// </summary>
    public void Release()
    {
        _expired = true;
        GameEventManager.UnregisterEvent(this);
    }

    private void OnEventFired(GameEventArgs args)
    {
        // The condition is tested at the moment of the event, not when the machine polls. Without
        // once, a later event overwrites the result, even with false.
        IsEventFired = _trigger?.TestTriggered() ?? true;
        if (_once && IsEventFired)
            GameEventManager.UnregisterEvent(this);
    }
}
