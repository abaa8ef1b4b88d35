using Zentor.Engine;

namespace Zentor.Game.Tutorial;

/// <summary>Base of steps that run later: the machine starts them after the script's entry, when their scheduler is ready.</summary>
public abstract class GuideTask : GuideStatement
{
    [FromTemplate] protected readonly GuideStatement? Statement;

    public sealed override Task? Execute(GuideMachine runner)
    {
        runner.PostScheduler(GetScheduler());
        return null;
    }

    public Task? OnReady(GuideMachine runner) => Statement?.GetExecution(runner);

    public virtual void OnFinished() { }

    /// <summary>Called when the machine was stopped before the task has run.</summary>
    public virtual void OnHalt() { }

    protected abstract GuideScheduler GetScheduler();
}

/// <summary>Runs after the script's entry has ended.</summary>
public sealed class GuideTaskPost : GuideTask
{
    protected override GuideScheduler GetScheduler() => new GuideSchedulerReady(this);
}

/// <summary>Runs while its key on this device is open. Values are "open", "open@" with a <see cref="DateTimeRange"/>, or "close".</summary>
public sealed class GuideTaskSchedule : GuideTask
{
    private const string kRange = "open@";

    [FromTemplate] private readonly string Key = "";

    /// <summary>Value to use while none is saved.</summary>
    [FromTemplate] private readonly string Value = "";

    [FromTemplate] private readonly bool CloseOnFinished = false;

    public static void OverwriteOpen(string prefKey, DateTimeRange range)
    {
        if (range != default)
            SaveManager.SetString(prefKey, kRange + range);
    }

    public override void OnFinished()
    {
        if (CloseOnFinished)
            SaveManager.SetString(GuideKeySetting.kPrefix + Key, GuideKeySetting.kClose);
    }

    protected override GuideScheduler GetScheduler()
    {
        string value = Key.Length == 0 || Statement == null ? "" : SaveManager.GetString(GuideKeySetting.kPrefix + Key, Value);
        return value == GuideKeySetting.kOpen ? new GuideSchedulerReady(this)
            : value.StartsWith(kRange, StringComparison.Ordinal) ? new GuideSchedulerDate(this, DateTimeRange.Parse(value[kRange.Length..]))
            : GuideScheduler.Expired;
    }
}

/// <summary>Runs after a game event has occurred while the condition was true.</summary>
public sealed class GuideTaskEventSchedule : GuideTask
{
    [FromTemplate] private readonly EGameEvent GameEvent = EGameEvent.NONE;
    [FromTemplate] private readonly GuideTrigger? Trigger = null;

    /// <summary>False to run again each time that a script posts it.</summary>
    [FromTemplate] private readonly bool Once = true;

    private GuideSchedulerEvent? m_Scheduler;

    // The machine drops a task that has run, so its scheduler would never be released otherwise.
    public override void OnFinished() => m_Scheduler?.Release();

    public override void OnHalt() => m_Scheduler?.Release();

    protected override GuideScheduler GetScheduler() => m_Scheduler = new GuideSchedulerEvent(this, GameEvent, Trigger, Once);
}
