using System.Globalization;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

/// <summary>
/// Base of all badges' sources: creates the nodes of one kind of news, counts them, and tells when a count may have changed. Each derived
/// class is found automatically: one object is created with each login and dropped at the next restart.
/// </summary>
public abstract class ZHighlight
{
    /// <summary>Seconds for a time that is never reached.</summary>
    private const long Never = int.MaxValue;

    private readonly CancellationTokenSource _unregistered = new();
    private readonly List<string> _counted = [];
    private readonly Dictionary<string, Timer> _alarms = [];

    /// <summary>Number of the unlock that the news belongs to. While it is locked there are no badges. 0 for none.</summary>
    public virtual long RequireSystemUnlockID => 0;

    public bool IsSystemUnlocked() => RequireSystemUnlockID == 0 || ZUtility.IsSystemUnlocked(RequireSystemUnlockID);

    /// <summary>False after a restart. Check it after each wait: the nodes may belong to another player by then.</summary>
    protected bool IsRegistered => !_unregistered.IsCancellationRequested;

    /// <summary>Creates the nodes. Doesn't wait for a locked system.</summary>
    public Task Register()
    {
        if (!IsSystemUnlocked())
        {
            GameEventManager.RegisterEvent(EGameEvent.SYSTEM_UNLOCKING, _OnSystemUnlocking, this);
            GameEventManager.RegisterEvent(EGameEvent.TUTORIAL_STEP_SYNCED, _OnTutorialStepSynced, this);
        }

        return OnRegister();
    }

    /// <summary>Cancels everything that it waits for, because another player may sign in next.</summary>
    public void Unregister()
    {
        _unregistered.Cancel();
        GameEventManager.UnregisterEvent(this);
        foreach (Timer alarm in _alarms.Values)
            alarm.StopTimer();
        _alarms.Clear();
        OnUnregister();
    }

    /// <summary>Creates the nodes and registers for the events that change them.</summary>
    protected abstract Task OnRegister();

    /// <summary>Called when the event registrations are already removed.</summary>
    protected virtual void OnUnregister() { }

    protected virtual void OnSystemUnlocked()
    {
        foreach (string key in _counted)
            Notify(key);
    }

    /// <summary>Key of one item's node.</summary>
    /// <param name="format">Key with {0} for the item's number or name.</param>
    public static string Key(string format, object thing) => string.Format(CultureInfo.InvariantCulture, format, thing);

    /// <summary>Number of a ranking's week. A ranking keeps its own number when it starts again on Monday, so the week is added.</summary>
    protected static long NumberOfBoard(ZActivityData board)
    {
        const long mostDays = 100_000;
        AllDataSheet design = ZentorDocument.Instance!;
        return board.LBActivityDesignID * mostDays + design.MondayOf(design.DayOf(ZDayChangedNotifier.GetCurrentServerTimeStamp()));
    }

    protected static void Notify(string key) => Highlight.Manager.Instance!.Notify(key);

    protected static bool HasNode(string key) => Highlight.Manager.Instance!.GetNode(key) != null;

    /// <summary>Creates nodes that only add up their children. Each key is the child of the one before; the first is a root.</summary>
    protected static void Group(params ReadOnlySpan<string> path)
    {
        string parent = "";
        foreach (string key in path)
        {
            if (!HasNode(key))
                Highlight.Manager.Instance!.CreateNode(key, parent, checker: null);
            parent = key;
        }
    }

    /// <summary>Creates a node that counts. One that exists stays and counts again.</summary>
    /// <param name="parent">Key of the parent; empty for a root.</param>
    protected void Count(string key, string parent, Func<Task<int>> checker)
    {
        if (HasNode(key))
        {
            Notify(key);
            return;
        }

        Highlight.Manager.Instance!.CreateNode(key, parent,
            () => ZClient.Account != null && IsSystemUnlocked() ? checker() : Task.FromResult(0));
        _counted.Add(key);
        if (ZUtility.HighlightInited)
            Notify(key); // a badge may have asked for its count already
    }

    /// <inheritdoc cref="Count(string, string, Func{Task{int}})"/>
    protected void Count(string key, string parent, Func<int> checker) => Count(key, parent, () => Task.FromResult(checker()));

    /// <inheritdoc cref="Count(string, string, Func{Task{int}})"/>
    protected void Count(string key, string parent, Func<bool> checker) => Count(key, parent, () => Task.FromResult(checker() ? 1 : 0));

    /// <summary>Creates a node that has news from a certain time on.</summary>
    /// <param name="due">The time in server seconds.</param>
    protected void CountFrom(string key, string parent, Func<long> due) => Count(key, parent, () =>
    {
        long left = due() - ZDayChangedNotifier.GetCurrentServerTimeStamp();
        NotifyIn(key, left < Never ? left : 0);
        return left <= 0;
    });

    /// <summary>
    /// Lets a node count again after these real seconds. A further call for the same node replaces the first; with 0 or less it only takes
    /// that back.
    /// </summary>
    /// <param name="before">Called just before the count, to update what it needs.</param>
    protected void NotifyIn(string key, long seconds, Action? before = null)
    {
        if (!_alarms.TryGetValue(key, out Timer? alarm))
        {
            if (seconds <= 0 || !IsRegistered)
                return;
            _alarms[key] = alarm = Timer.Manager.CreateTimer();
            alarm.SetTimerRealtime(true);
        }

        alarm.StopTimer();
        long due = ZDayChangedNotifier.GetCurrentServerTimeStamp() + seconds;
        if (seconds > 0)
            alarm.StartTimer(1, true, (timer, _) => // by the servers' clock: the frames' time can fall behind it
            {
                if (ZDayChangedNotifier.GetCurrentServerTimeStamp() < due)
                    return;
                timer.StopTimer();
                before?.Invoke();
                Notify(key);
            });
    }

    /// <summary>Creates a root for each item that the player hasn't seen.</summary>
    protected void CountEach(string format, SeenRecord seen, IReadOnlyCollection<long> things)
    {
        foreach (long thing in seen.FindNew(things))
            Count(Key(format, thing), "", () => seen.IsNew(thing));
    }

    /// <summary>Sends a request in the background (<see cref="ZClient.Quietly{T}"/>).</summary>
    protected Task<T> Ask<T>(Func<Task<T>> question) => ZClient.Quietly(question).WaitAsync(_unregistered.Token);

    protected void Listen<T>(EGameEvent which, Action<T> call) where T : GameEventArgs =>
        GameEventManager.RegisterEvent(which, args => call((T)args), this);

    protected void Listen(EGameEvent which, Action call) => GameEventManager.RegisterEvent(which, _ => call(), this);

    protected void Listen(EGameEvent which, Func<Task> call) => Listen(which, () => Start(call));

    /// <summary>Lets these nodes count again at each event of this kind.</summary>
    protected void NotifyAt(EGameEvent which, params string[] keys) => Listen(which, () => Array.ForEach(keys, Notify));

    protected void ListenToWindow(string name, Action? opened = null, Action? closed = null)
    {
        if (opened != null)
            Listen<ZentorEventWindowOpenedArgs>(EGameEvent.WINDOW_OPENED, args => CallIf(args.WindowName == name, opened));
        if (closed != null)
            Listen<ZentorEventWindowClosedArgs>(EGameEvent.WINDOW_CLOSED, args => CallIf(args.WindowName == name, closed));
    }

    /// <param name="field">Name of the account's field. An event without a name means that any field may have changed.</param>
    protected void ListenToAccount(string field, Action changed) =>
        Listen<ZentorAccountChangedEventArgs>(EGameEvent.ACCOUNT_CHANGED,
            args => CallIf(string.IsNullOrEmpty(args.Key) || args.Key == field, changed));

    /// <param name="bit">Bit in the servers' word of news.</param>
    protected void ListenToNews(long bit, Action changed)
    {
        long last = -1; // one for each listener, so that the first doesn't take the news from the others
        ListenToAccount(nameof(Account.ServerNotify), () =>
        {
            long word = ZClient.Account?.ServerNotify ?? 0;
            bool differs = word != last;
            last = word;
            CallIf(differs && (word & bit) != 0, changed);
        });
    }

    /// <summary>Starts a request without waiting for it. If there is no answer, nothing changes until the next occasion.</summary>
    protected void Start(Func<Task> call)
    {
        Run().Forget(GetType().Name);

        async Task Run()
        {
            try
            {
                await call();
            }
            catch (NoAnswerException)
            {
            }
        }
    }

    private static void CallIf(bool condition, Action call)
    {
        if (condition)
            call();
    }

    private void _OnSystemUnlocking(GameEventArgs args)
    {
        if (args is ZentorSystemUnlockedEvent unlocked && unlocked.SystemID == RequireSystemUnlockID)
            EndLock();
    }

    /// <summary>The end of the tutorial unlocks systems without their windows, which would send the event.</summary>
    private void _OnTutorialStepSynced(GameEventArgs args)
    {
        if (GameTools.IsGuideFinished() && IsSystemUnlocked())
            EndLock();
    }

    private void EndLock()
    {
        GameEventManager.UnregisterEvent(EGameEvent.SYSTEM_UNLOCKING, _OnSystemUnlocking);
        GameEventManager.UnregisterEvent(EGameEvent.TUTORIAL_STEP_SYNCED, _OnTutorialStepSynced);
        OnSystemUnlocked();
    }
}
