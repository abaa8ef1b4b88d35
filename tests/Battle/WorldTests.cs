/*
 * Checks the world as a whole: its clock, the death of carriers, the place where hits are shown
 * and a world that only displays aircraft. xUnit creates the class anew for each case, so each
 * starts with its own arena at frame 0 and disposes of it afterwards. Frames last 1/32 s.
 */
using Zentor.Core;

namespace Zentor.Battle.Tests;

public sealed class WorldTests : IDisposable
{
    private readonly Arena _arena = new();

    private ZWorld World => _arena.World;

    public void Dispose() => _arena.Dispose();

    /// <summary>
    /// Lets a test run a piece of code at a set time inside the world's own schedule.
    /// </summary>
    private sealed class Act(Action act) : ZTask
    {
        public override void Execute(ZWorld world) => act();
    }

    /// <summary>
    /// Update takes the time since the start and not the time since the last call: 0.25 s is 8
    /// frames and 0.26 s adds none, while 0.07 s is 2 frames.
    /// </summary>
    [Theory]
    [InlineData(new[] { 0.03f, 0.25f, 0.26f }, 8)]
    [InlineData(new[] { 0.04f, 0.05f, 0.07f }, 2)]
    public void An_update_runs_the_frames_that_are_owed(float[] times, int frames)
    {
        Assert.False(World.Update(0.01f));
        foreach (float time in times)
            World.Update(time);
        Assert.Equal(frames, World.Timer.CurLogicalFrame);
    }

    [Fact]
    public void Discarded_frames_are_never_made_up_for()
    {
        // The flag is set during frame 2, so of the 8 frames owed at 0.25 s the last 6 are
        // dropped. A further 1/32 s then yields just frame 3.
        World.Scheduler.Add(new Act(() => World.Flags = World.Flags.Set(ZWorldFlags.DiscardFrames)) { AtTime = 2 / 32.0 });
        Assert.True(World.Update(0.25f));
        Assert.Equal(2, World.Timer.CurLogicalFrame);
        World.Update(0.25f + 1 / 32f);
        Assert.Equal(3, World.Timer.CurLogicalFrame);
    }

    [Fact]
    public void The_clock_is_still_right_after_an_hour()
    {
        World.Timer.CurLogicalFrame = 3600 * 32 + 1;
        // Now must follow from the frame count, 115201 / 32, because a sum of rounded steps could
        // drift.
        Assert.Equal(3600.03125, (double)World.Timer.Now);
    }

    [Fact]
    public void A_carrier_takes_down_what_it_carries_but_for_those_that_can_escape()
    {
        ZEntity carrier = _arena.Join(3, 4), fast = _arena.Join(0, 0), heavy = _arena.Join(0, 0);
        carrier.Group!.Carries = PoolFactory.RentList<ZEntity>();
        // Carrying is recorded in three places that have to agree: the transform's parent, the
        // group's Carrier and the carrier's list.
        foreach (ZEntity carried in new[] { fast, heavy })
        {
            carried.Transform!.Parent = carrier.Transform;
            carried.Transform._localPosition = new FVector2(1, 0);
            carried.Group!.Carrier = carrier;
            carrier.Group.Carries.Add(carried);
        }

        fast.Phases = fast.Phases.Set(ZEntityPhases.Escapable);

        carrier.Death();
        // A second death must change nothing.
        carrier.Death();
        _arena.Frames(1);
        Assert.Equal([fast], World.Entities);
        // The escaped entity keeps its place in the world, (3, 4) + (1, 0), though its parent is
        // gone.
        Assert.Equal(new FVector2(4, 4), fast.Transform!.worldPosition);
        Assert.Null(fast.Group!.Carrier);
        Assert.True(heavy.Disposed);
    }

    [Fact]
    public void A_hit_is_shown_at_the_shot()
    {
        ZEntity target = _arena.Join(5, 0), attacker = _arena.Join(1, 0);
        World.OnEntityGotDamage(target, ZDamage.Immunity, attacker);
        // The tag decides the place: the first hit is shown at the target, x = 5, and that of a
        // missile at the missile itself, x = 1.
        attacker.Tags = ZTags.MISSILE;
        World.OnEntityGotDamage(target, ZDamage.Immunity, attacker);
        Assert.Equal([5, 1], World.Commands.GotDamages.Select(hit => (double)hit.Position.x));
    }

    [Fact]
    public void A_viewer_world_shows_aircraft_without_a_stage()
    {
        ZWorldConfig config = ZWorldConfig.FromDesign(_arena.Rows.BattleConfigs, 0);
        using ZWorld viewer = ZWorld.CreateAsViewer(new ZWorldCreation { Configuration = config });
        ZEntity aircraft = viewer.NewAircraft(config.Team.Leader, null);
        viewer.JoinAircraftGroup(aircraft);
        // More than a second passes, so an aircraft that a world without a stage would drop had
        // time to vanish.
        for (int i = 0; i < 40; i++)
            viewer.NextFrame();
        Assert.Equal([aircraft], viewer.Entities);
        viewer.DisposeEntity(aircraft, true);
        viewer.NextFrame();
        viewer.NextFrame();
        Assert.Empty(viewer.Entities);
    }
}
