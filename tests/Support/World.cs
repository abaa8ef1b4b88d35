using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Game.Rules;

namespace Zentor.Tests;

/// <summary>A loop with an empty scene and the update manager. Notes every error that is logged.</summary>
public sealed class World : IDisposable
{
    /// <summary>Known to all code that is started within a world, on any thread.</summary>
    private static readonly AsyncLocal<World?> _startedIn = new();

    private readonly GameLoop _loop = new();
    private readonly ConcurrentQueue<string> _errors = new(); // servers log from threads of their own
    private long? _patienceEnds;

    /// <param name="bare">Without the update manager: the test loads a scene that has its own.</param>
    public World(bool bare = false)
    {
        _startedIn.Value = this;
        // Forget the last test's player and values.
        SaveManager.Store = new Preferences();
        GameData.Clear();
        ZUtility.ResetCache();
        if (ZDayChangedNotifier.HasInstance())
            ZDayChangedNotifier.Instance.Release(); // it still watched for the end of the last test's day
        Device.TellFocus(true); // the last test's player may have turned to another program
        ZClient.SendTimeout = ZClient.RecvTimeout = TimeSpan.FromMinutes(1); // a busy machine is no server that has gone
        Log.Written += Listen;
        Services = SceneObject.Create("services");
        if (!bare)
            Services.Add<UpdateManager>();
    }

    public SceneObject Services { get; }

    /// <summary>Milliseconds after which a question to the servers counts as lost. 0 for a test that keeps answers back.</summary>
    public int Patience { get; set; } = 60_000;

    public IReadOnlyCollection<string> Errors => _errors;

    /// <summary>
    /// Runs frames. The game's clock stops while servers or other threads work for it, so a busy machine makes no difference.
    /// </summary>
    public void Step(int frames = 1, double seconds = 0.1)
    {
        for (; frames > 0; frames--)
        {
            StepOnce(seconds);
            for (; IsWaiting && Environment.TickCount64 < (_patienceEnds ??= Environment.TickCount64 + Patience); Thread.Sleep(1))
                StepOnce(0.0001);
            if (!IsWaiting)
                _patienceEnds = null;
        }
    }

    /// <summary>
    /// Runs a call on the game's main thread. Start all of the game's code this way: the test runner waits for tasks that are
    /// started outside, and some of them never end.
    /// </summary>
    public T Within<T>(Func<T> call)
    {
        SynchronizationContext? before = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(GameLoop.Main);
        try
        {
            return call();
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(before);
        }
    }

    /// <summary>Runs frames until the task is completed; throws its exception.</summary>
    /// <param name="seconds">Game time of a frame. Other threads work in real time.</param>
    /// <param name="what">Names the task in the error message if it never ends. By default the caller's expression.</param>
    public void Run(Task task, double seconds = 0.001, [CallerArgumentExpression(nameof(task))] string what = "")
    {
        long limit = Environment.TickCount64 + 120_000; // only a task that hangs takes so long, even on a busy machine
        while (!task.IsCompleted)
        {
            if (Environment.TickCount64 >= limit)
                throw new TimeoutException($"{what} doesn't end");
            Step(1, seconds);
            Thread.Sleep(seconds > 0.001 ? 0 : 1);
        }

        task.GetAwaiter().GetResult();
    }

    public T Run<T>(Task<T> task, double seconds = 0.001, [CallerArgumentExpression(nameof(task))] string what = "")
    {
        Run((Task)task, seconds, what);
        return task.GetAwaiter().GetResult();
    }

    public void Dispose()
    {
        _loop.Dispose();
        // Both write in the background, and the test is about to delete the folder.
        QVAnalytics.Flush();
        SaveManager.Flush();
        Log.Written -= Listen;
    }

    private static bool IsWaiting => Background.IsBusy || (ZClient.HasInstance() && ZClient.Instance!.Unanswered > 0);

    private void StepOnce(double seconds) => Within(() =>
    {
        _loop.Step(seconds);
        return 0;
    });

    /// <summary>Notes errors of this world only: tasks of the last test may still log some.</summary>
    private void Listen(LogLevel level, string text)
    {
        if (level == LogLevel.Error && (_startedIn.Value ?? this) == this)
            _errors.Enqueue(text);
    }
}
