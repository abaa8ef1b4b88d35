/*
 * Measures what events, timers, update handlers and analytics cost in a frame. Each benchmark has
 * a setup of its own, tied to it by Target, so the listeners of one don't burden another. Three of
 * the setups first call Start, which builds a loop with the services and runs it for a few frames,
 * and then register their load; the callbacks do no more than count.
 */
using BenchmarkDotNet.Attributes;
using Quorvane.Event;
using Zentor.Engine;
using Zentor.Game.Platform;
using Zentor.Game.Services;
using Timer = Zentor.Game.Services.Timer;

namespace Zentor.Benchmarks;

/// <summary>Each service's part of a frame. Limit: 20 microseconds, no garbage.</summary>
[MemoryDiagnoser]
public class ServiceBenchmarks
{
    /// <summary>
    /// Does next to nothing, so that the time measured is the manager's own for reaching a thousand
    /// handlers.
    /// </summary>
    private sealed class Handler : IUpdateHandler
    {
        public int Calls;

        public void OnUpdateManaged() => Calls++;
    }

    /// <summary>
    /// Made once and sent again and again, so its allocation doesn't show up in the memory figures.
    /// </summary>
    private readonly GameEventArgs _event = new ZentorEventResourceChangedArgs();
    private readonly List<Timer?> _timers = [];
    private GameLoop _loop = null!;
    private UpdateManager _updates = null!;
    private int _calls;

    [GlobalSetup(Target = nameof(Event_to_100_listeners))]
    public void Listen()
    {
        Start();
        for (int i = 0; i < 100; i++)
            GameEventManager.RegisterEvent(EGameEvent.RESOURCE_CHANGED, _ => _calls++);
    }

    [GlobalSetup(Target = nameof(A_frame_of_1000_timers))]
    public void StartTimers()
    {
        Start();
        for (int i = 0; i < 1000; i++)
        {
            _timers.Add(Timer.Manager.CreateTimer());
            // Lengths run from 1000 to 1999, no two alike.
            _timers[i]!.StartTimer(1000 + i, true, (_, _) => _calls++);
        }

        // The first step after the timers start is taken here, outside the measurement.
        _loop.Step(0.016);
    }

    [GlobalSetup(Target = nameof(A_frame_of_1000_update_handlers))]
    public void Register()
    {
        Start();
        for (int i = 0; i < 1000; i++)
            UpdateManager.Add(new Handler());
    }

    [GlobalCleanup]
    public void End() => _loop.Dispose();

    [Benchmark]
    public void Event_to_100_listeners() => _event.SendEvent();

    [Benchmark]
    public void A_frame_of_1000_timers() => _loop.Step(0.016);

    /// <summary>
    /// A fresh temporary folder becomes the data folder before the first event is noted.
    /// </summary>
    [GlobalSetup(Target = nameof(An_event_that_is_noted))]
    public void Note() => Device.DataFolder = Directory.CreateTempSubdirectory("zentor-bench-").FullName;

    /// <summary>The file is written by another thread.</summary>
    [Benchmark]
    public void An_event_that_is_noted() => QVAnalytics.LogScreenChange(QVAnalytics.ScreenType.Hangar);

    /// <summary>
    /// Calls the manager directly and not through the loop, so the other services' share of a frame
    /// is left out.
    /// </summary>
    [Benchmark]
    public void A_frame_of_1000_update_handlers() => _updates.Update();

    /// <summary>
    /// Must run before anything is registered, since it creates the services. The four steps get
    /// their first frames over with.
    /// </summary>
    private void Start()
    {
        _loop = new GameLoop();
        SceneObject services = SceneObject.Create("services");
        _updates = services.Add<UpdateManager>();
        services.Add<GameEventManager>();
        services.Add<TimerManager>();
        for (int i = 0; i < 4; i++)
            _loop.Step(0.016);
    }
}
