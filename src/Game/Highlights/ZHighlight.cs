using System.Globalization;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

/// <summary>
/// Knows one kind of news: makes its nodes, counts them, and says when a count may have changed. One of each class that
/// derives from this is made with every login and dropped at the next restart; being there is all that it takes.
/// </summary>
public abstract class ZHighlight
{
    /// <summary>Seconds: nobody plays that long.</summary>
    private const long Never = int.MaxValue;

    private readonly CancellationTokenSource _unregistered = new();
    private readonly List<string> _counted = [];
    private readonly Dictionary<string, Timer> _alarms = [];

    /// <summary>The part of the game that the news belongs to: while it is locked, nothing is marked. 0 for none.</summary>
    public virtual long RequireSystemUnlockID => 0;

    public bool IsSystemUnlocked() => RequireSystemUnlockID == 0 || ZUtility.IsSystemUnlocked(RequireSystemUnlockID);

    /// <summary>False after a restart: whoever waited meanwhile must leave the new player's nodes alone.</summary>
    protected bool IsRegistered => !_unregistered.IsCancellationRequested;

    /// <summary>Ends when the nodes are there. It doesn't wait for a locked system.</summary>
    public Task Register()
    {
        if (!IsSystemUnlocked())
            GameEventManager.RegisterEvent(EGameEvent.SYSTEM_UNLOCKING, _OnSystemUnlocking, this);
        return OnRegister();
    }

    /// <summary>Whatever it still waits for ends here: another player may be next.</summary>
    public void Unregister()
    {
        _unregistered.Cancel();
        GameEventManager.UnregisterEvent(this);
        foreach (Timer alarm in _alarms.Values)
            alarm.StopTimer();
        _alarms.Clear();
        OnUnregister();
    }

    /// <summary>Makes the nodes and listens for what changes them.</summary>
    protected abstract Task OnRegister();

    /// <summary>Events are dropped already.</summary>
    protected virtual void OnUnregister() { }

    protected virtual void OnSystemUnlocked()
    {
        foreach (string key in _counted)
            Notify(key);
    }

    /// <summary>The key of one thing among many.</summary>
    /// <param name="format">With {0} where the thing's number or name stands.</param>
    public static string Key(string format, object thing) => string.Format(CultureInfo.InvariantCulture, format, thing);

    /// <summary>Boards keep their number when they begin anew, each Monday: the week makes another one of them.</summary>
    protected static long NumberOfBoard(ZActivityData board)
    {
        const long mostDays = 100_000;
        AllDataSheet design = ZentorDocument.Instance!;
        return board.LBActivityDesignID * mostDays + design.MondayOf(design.DayOf(ZDayChangedNotifier.GetCurrentServerTimeStamp()));
    }

    /// <summary>Whether a number is another one than the player has seen. The first of all is no news.</summary>
    /// <param name="saveKey">Of the preference that keeps the number seen.</param>
    protected static bool IsAnother(string saveKey, long number)
    {
        if (SaveManager.GetInt64(saveKey) == 0)
            SaveManager.SetInt64(saveKey, number);
        return SaveManager.GetInt64(saveKey) != number;
    }

    protected static void Notify(string key) => Highlight.Manager.Instance!.Notify(key);

    protected static bool HasNode(string key) => Highlight.Manager.Instance!.GetNode(key) != null;

    /// <summary>Makes sure of nodes that only add up what lies below them. Each key lies below the one before it, the first is a root.</summary>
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

    /// <summary>Makes a node that counts; one that is there stays, and counts anew.</summary>
    /// <param name="parent">Empty for a root.</param>
    protected void Count(string key, string parent, Func<Task<int>> checker)
    {
        if (HasNode(key))
        {
            Notify(key);
            return;
        }

        Highlight.Manager.Instance!.CreateNode(key, parent, () => IsSystemUnlocked() ? checker() : Task.FromResult(0));
        _counted.Add(key);
        if (ZUtility.HighlightInited)
            Notify(key); // whoever shows it has asked already
    }

    /// <inheritdoc cref="Count(string, string, Func{Task{int}})"/>
    protected void Count(string key, string parent, Func<int> checker) => Count(key, parent, () => Task.FromResult(checker()));

    /// <inheritdoc cref="Count(string, string, Func{Task{int}})"/>
    protected void Count(string key, string parent, Func<bool> checker) => Count(key, parent, () => Task.FromResult(checker() ? 1 : 0));

    /// <summary>Makes a node that is marked from a moment of the servers' clock on.</summary>
    /// <param name="due">Server seconds.</param>
    protected void CountFrom(string key, string parent, Func<long> due) => Count(key, parent, () =>
    {
        long left = due() - ZDayChangedNotifier.GetCurrentServerTimeStamp();
        NotifyIn(key, left < Never ? left : 0);
        return left <= 0;
    });

    /// <summary>Makes a node count anew after so many seconds of real time; the last call for a node holds. Nothing for 0 and less.</summary>
    /// <param name="before">What the count needs to be true then.</param>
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
        if (seconds > 0)
            alarm.StartTimer(seconds, false, (_, _) =>
            {
                before?.Invoke();
                Notify(key);
            });
    }

    /// <summary>Makes a root for each thing that the player hasn't seen.</summary>
    protected void CountEach(string format, SeenRecord seen, IReadOnlyCollection<long> things)
    {
        foreach (long thing in seen.FindNew(things))
            Count(Key(format, thing), "", () => seen.IsNew(thing));
    }

    /// <summary>Asks the servers without the player's feeling it.</summary>
    protected Task<T> Ask<T>(Func<Task<T>> question) => ZClient.Quietly(question).WaitAsync(_unregistered.Token);

    protected void Listen<T>(EGameEvent which, Action<T> call) where T : GameEventArgs => GameEventManager.RegisterEvent(which, args => call((T)args), this);

    protected void Listen(EGameEvent which, Action call) => GameEventManager.RegisterEvent(which, _ => call(), this);

    protected void Listen(EGameEvent which, Func<Task> call) => Listen(which, () => Start(call));

    /// <summary>The event makes a node count anew.</summary>
    protected void NotifyAt(EGameEvent which, params string[] keys) => Listen(which, () => Array.ForEach(keys, Notify));

    protected void ListenToWindow(string name, Action? opened = null, Action? closed = null)
    {
        if (opened != null)
            Listen<ZentorEventWindowOpenedArgs>(EGameEvent.WINDOW_OPENED, args => CallIf(args.WindowName == name, opened));
        if (closed != null)
            Listen<ZentorEventWindowClosedArgs>(EGameEvent.WINDOW_CLOSED, args => CallIf(args.WindowName == name, closed));
    }

    /// <param name="field">A field of the account. An event that names none means that any may have changed.</param>
    protected void ListenToAccount(string field, Action changed) =>
        Listen<ZentorAccountChangedEventArgs>(EGameEvent.ACCOUNT_CHANGED, args => CallIf(string.IsNullOrEmpty(args.Key) || args.Key == field, changed));

    /// <param name="bit">Of the word with which the servers tell of news.</param>
    protected void ListenToNews(long bit, Action changed)
    {
        long last = -1; // each listener's own: the first of several must not take the news from the others
        ListenToAccount(nameof(Account.ServerNotify), () =>
        {
            long word = ZClient.Account?.ServerNotify ?? 0;
            bool differs = word != last;
            last = word;
            CallIf(differs && (word & bit) != 0, changed);
        });
    }

    /// <summary>Begins something that nobody waits for. Without an answer nothing changes; the next occasion tries again.</summary>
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
        if (args is not ZentorSystemUnlockedEvent unlocked || unlocked.SystemID != RequireSystemUnlockID)
            return;
        GameEventManager.UnregisterEvent(EGameEvent.SYSTEM_UNLOCKING, _OnSystemUnlocking);
        OnSystemUnlocked();
    }
}
