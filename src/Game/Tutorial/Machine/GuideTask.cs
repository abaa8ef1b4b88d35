using Zentor.Engine;

namespace Zentor.Game.Tutorial;

/// <summary>Doesn't run where it stands: the machine takes it up after the script's entry, when its scheduler says so.</summary>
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

    /// <summary>The machine was stopped before the task had its turn.</summary>
    public virtual void OnHalt() { }

    protected abstract GuideScheduler GetScheduler();
}

/// <summary>As soon as the entry has ended.</summary>
public sealed class GuideTaskPost : GuideTask
{
    protected override GuideScheduler GetScheduler() => new GuideSchedulerReady(this);
}

/// <summary>While its key on this device is open: "open", "open@" and a <see cref="DateTimeRange"/>, or "close".</summary>
public sealed class GuideTaskSchedule : GuideTask
{
    private const string kRange = "open@";

    [FromTemplate] private readonly string Key = "";

    /// <summary>What counts while nothing is saved.</summary>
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

/// <summary>After a game event has come, at a moment when the condition held.</summary>
public sealed class GuideTaskEventSchedule : GuideTask
{
    [FromTemplate] private readonly EGameEvent GameEvent = EGameEvent.NONE;
    [FromTemplate] private readonly GuideTrigger? Trigger = null;

    /// <summary>Otherwise it runs again each time that a script posts it.</summary>
    [FromTemplate] private readonly bool Once = true;

    private GuideSchedulerEvent? m_Scheduler;

    // A task that was run isn't on the machine's list any more: nobody would ever ask this scheduler again.
    public override void OnFinished() => m_Scheduler?.Release();

    public override void OnHalt() => m_Scheduler?.Release();

    protected override GuideScheduler GetScheduler() => m_Scheduler = new GuideSchedulerEvent(this, GameEvent, Trigger, Once);
}
