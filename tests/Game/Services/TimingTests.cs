/*
 * Checks whatever calls code back as frames go by: UpdateManager, WaitFrames, Invoker and the
 * timers of TimerManager. The constructor adds the TimerManager and lets three frames pass before
 * a test begins. Tests register callbacks that write into _calls or count, move the world on by
 * frames, some of a given length, and compare. Callbacks that throw on purpose show that a failure
 * ends up in the world's errors and doesn't stop the others.
 */
namespace Zentor.Game.Tests;

public sealed class TimingTests : IDisposable
{
    private readonly World _world = new();
    private readonly List<string> _calls = [];

    /// <summary>
    /// Runs an action once from within a frame, which a test can't do from outside, since it only
    /// acts between frames.
    /// </summary>
    private sealed class Starter : Component, IFixedUpdated
    {
        public Action? Start;

        public void FixedUpdate()
        {
            Start?.Invoke();
            Start = null;
        }
    }

    public TimingTests()
    {
        _world.Services.Add<TimerManager>();
        _world.Step(3);
    }

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The count says how many intervals have passed since the timer's last call, so one long frame
    /// gives one call with a higher count.
    /// </summary>
    private void Note(Timer timer, int count) => _calls.Add($"{timer.GetData("name")} {count}");

    private static Timer Named(string name)
    {
        Timer timer = Timer.Manager.CreateTimer();
        timer.SetData("name", name);
        return timer;
    }

    private sealed class Handler(Action call) : IUpdateHandler
    {
        public void OnUpdateManaged() => call();
    }

    [Fact]
    public void A_handler_that_fails_stops_nobody_behind_it()
    {
        // Added first, so that the failing handler stands ahead of the one that must still be
        // called.
        UpdateManager.Add(new Handler(() => throw new InvalidOperationException("broken on purpose")));
        UpdateManager.Add(new Handler(() => _calls.Add("next")));
        _world.Step(2);
        Assert.Equal(["next", "next"], _calls);
        Assert.Contains(nameof(Handler), _world.Errors.First());
    }

    /// <summary>
    /// The wait is cut to whole frames and the call comes in the frame after it: 2 and 2.9 both
    /// lead to frame 3, 0 and -1 to frame 1.
    /// </summary>
    [Theory]
    [InlineData(2, 3)]
    [InlineData(2.9f, 3)]
    [InlineData(0, 1)]
    [InlineData(-1, 1)]
    public void Frames_pass_before_the_call(float frames, int expected)
    {
        int calls = 0;
        WaitFrames.Begin(frames, by => calls += by, 1);
        _world.Step(expected - 1);
        Assert.Equal(0, calls);
        Scenes.Unload(_world.Services.Scene); // the services' scene outlives all others
        // More frames than needed, so that a second call would show as well.
        _world.Step(3);
        Assert.Equal(1, calls);
    }

    [Fact]
    public void Seconds_pass_before_the_call()
    {
        Invoker.Begin(0, () => _calls.Add("now"));
        Assert.Equal(["now"], _calls);
        Invoker.Begin(0.15f, () => _calls.Add("later"));
        // Frames at scale 0 add nothing to the wait. The 0.15 seconds are full only in the second
        // frame after the scale is back at 1.
        Time.Scale = 0;
        _world.Step(5);
        Time.Scale = 1;
        _world.Step();
        Assert.Equal(["now"], _calls);
        _world.Step();
        Assert.Equal(["now", "later"], _calls);
    }

    [Fact]
    public void A_call_that_fails_comes_only_once()
    {
        WaitFrames.Begin(0, () => throw new InvalidOperationException("broken on purpose"));
        _world.Step(3);
        Assert.Single(_world.Errors);
    }

    [Fact]
    public void Timers_count_intervals()
    {
        Timer beat = Named("beat"), once = Named("once"), real = Named("real");
        // This timer runs on real time and so goes on while the scale is 0.
        real.SetTimerRealtime(true);
        void Start()
        {
            beat.StartTimer(0.25f, true, Note);
            once.StartTimer(0.1f, false, Note);
            real.StartTimer(0.1f, true, Note);
        }

        _world.Services.Add<Starter>().Start = Start;
        _world.Step(1, 5);
        Assert.Empty(_calls); // a timer gets no time in the frame in which it starts
        _world.Step(1, 0.2);
        // 0.2 seconds are two intervals of 0.1 for "real". "once" doesn't repeat and reports 1,
        // and "beat" still lacks 0.05.
        Assert.Equal(["once 1", "real 2"], _calls);
        Time.Scale = 0;
        _world.Step(1, 0.1);
        Time.Scale = 1;
        Assert.Equal(["once 1", "real 2", "real 1"], _calls);
        real.StopTimer();
        _world.Step(1, 0.3);
        _world.Step(1, 0.3);
        // "beat" had 0.2 and gets 0.3: 0.5 holds two intervals of 0.25. The next 0.3 gives one,
        // and 0.05 is left over.
        Assert.Equal(["beat 2", "beat 1"], _calls[3..]);
        Assert.False(once.Running);
    }

    [Fact]
    public void A_broken_callback_costs_the_other_timers_nothing()
    {
        Timer broken = Named("broken"), next = Named("next");
        // With an interval of 0, a repeating timer is called once in each frame.
        broken.StartTimer(0, true, (_, _) => throw new InvalidOperationException("broken on purpose"));
        next.StartTimer(0, true, Note);
        _world.Step(2);
        Assert.Equal(["next 1", "next 1"], _calls);
        Assert.Equal(2, _world.Errors.Count);
        // Without this the collector could take the timer before the frames have passed, and its
        // errors would be missing.
        GC.KeepAlive(broken);
    }

    [Fact]
    public void Nobody_calls_a_timer_without_an_owner()
    {
        new Action(() => Named("lost").StartTimer(0, true, Note))(); // its own frame, so that no local keeps the timer
        // A running timer isn't kept alive by its manager, so it goes with its last owner.
        GC.Collect();
        _world.Step(2);
        Assert.Empty(_calls);
    }
}
