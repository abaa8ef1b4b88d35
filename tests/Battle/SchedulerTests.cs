/*
 * Checks when the world's scheduler runs its tasks and when a cool-down lets something be used
 * again. Tasks write the frame and their name to a shared list, so one comparison covers both time
 * and order. Times are in seconds and a frame lasts 1/32. Tasks with time 0 run in the next frame,
 * after those that were waiting for their time.
 */
namespace Zentor.Battle.Tests;

public sealed class SchedulerTests : IDisposable
{
    private readonly Arena _arena = new();
    private readonly List<string> _ran = [];

    private ZWorld World => _arena.World;

    public void Dispose() => _arena.Dispose();

    private sealed class Note(List<string> ran, string name, Action? then = null) : ZTask
    {
        public override void Execute(ZWorld world)
        {
            // Written before the follow-up runs, so a task stands in the list ahead of those that
            // it adds.
            ran.Add($"{world.Timer.CurLogicalFrame} {name}");
            then?.Invoke();
        }
    }

    private void Add(double at, string name, Action? then = null) => World.Scheduler.Add(new Note(_ran, name, then) { AtTime = at });

    /// <summary>
    /// "post" was added last and has the smallest time, yet runs after "b", which is due in the
    /// same frame.
    /// </summary>
    [Fact]
    public void Tasks_run_at_their_time_in_the_order_in_which_they_were_added()
    {
        Add(2 / 32.0, "a");
        Add(1 / 32.0, "b");
        Add(2 / 32.0, "c");
        Add(0, "post");
        _arena.Frames(3);
        Assert.Equal(["1 b", "1 post", "2 a", "2 c"], _ran);
    }

    [Fact]
    public void A_task_may_add_tasks()
    {
        Add(1 / 32.0, "first", () =>
        {
            Add(0.5 / 32, "late"); // due already, but only as many run as were waiting
            // Runs still in frame 1, because tasks with time 0 have their turn after the timed
            // ones. What it adds itself has to wait for frame 2.
            Add(0, "post", () => Add(0, "post of a post"));
        });
        _arena.Frames(2);
        Assert.Equal(["1 first", "1 post", "2 late", "2 post of a post"], _ran);
    }

    /// <summary>
    /// Nothing here gives the target a skill 999. The task behind the failing one must run in the
    /// same frame nevertheless.
    /// </summary>
    [Fact]
    public void A_task_that_fails_costs_itself()
    {
        ZEntity target = _arena.Join(0, 0);
        World.Scheduler.Add(new ZTaskTriggerSkill { Target = target, Skill = 999 });
        Add(0, "next");
        _arena.Frames(1);
        Assert.Equal(["1 next"], _ran);
    }

    [Fact]
    public void Nobody_joins_or_fires_after_he_has_gone()
    {
        var late = new ZEntity { Transform = new ZTransform() };
        World.JoinEntityDelayedWithPerformance(late, 0.5, ZEntityEventKind.WillJoin);
        World.DisposeEntity(late, true); // its tile has ended
        ZEntity target = _arena.Join(0, 0);
        World.DisposeEntity(target, true);
        _arena.Frames(1);
        World.Scheduler.Add(new ZTaskTriggerSkill { Target = target, Skill = 999 });
        // Goes well past the half second after which the first entity would have joined.
        _arena.Seconds(1);
        Assert.DoesNotContain(late, World.Entities);
        Assert.Null(target.Skills);
    }

    [Theory]
    [InlineData(0, 0, false, new[] { 0, 2, 4, 6 })]
    [InlineData(3, 0, false, new[] { 3, 5, 7 })]
    [InlineData(0, 2, false, new[] { 0, 2, 4 })] // expires after its second full wait
    [InlineData(1, 1, true, new[] { 1, 3, 4, 6, 7 })] // starts over with the first wait
    public void A_cool_down_waits(int initial, int limit, bool again, int[] uses)
    {
        // Asked from time 10 on, a first wait of 3 ends at 13, so it counts from the first
        // question and not from time zero. In the last case the uses at 1 and 3 exhaust the limit
        // of one wait. The cool-down then starts over with its first wait of 1, which gives 4,
        // then 6 and 7.
        var coolDown = new CoolDown { InitDuration = initial, CoolDownDuration = 2, LimitTimes = limit, ResetOnExpired = again };
        var times = new List<int>();
        for (int now = 0; now < 8; now++)
        {
            if (!coolDown.IsTimesUp(now + 10))
                continue;
            times.Add(now);
            // Reset returns the next state, which has to be stored.
            coolDown = coolDown.Reset(now + 10, CoolDownState.CoolDown);
        }

        Assert.Equal(uses, times);
    }
}
