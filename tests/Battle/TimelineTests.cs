/*
 * Plays timelines on entities and checks the places they reach, how one timeline replaces another,
 * and the skills fired at single steps. Path builds the design of a short path and FromDesign
 * turns it into an asset; the director's Play binds it to an entity, and the arena's frames move
 * it. The last argument of Play decides whether the entity is disposed when its path ends. A path
 * that runs to its end leaves an entry in TimelineStopped, while a replaced one leaves none.
 */
namespace Zentor.Battle.Tests;

public sealed class TimelineTests : IDisposable
{
    private readonly Arena _arena = new();

    public void Dispose() => _arena.Dispose();

    /// <summary>Four steps, each one further along +y.</summary>
    private static Design.Timeline Path(params ReadOnlySpan<Design.TimelineTrigger> triggers)
    {
        var path = new Design.Timeline { Asset = "in" };
        // 65536 is one unit in 16.16 fixed point, so step i lies at y = i.
        for (int i = 0; i < 4; i++)
            path.Frames.Add(new Design.TimelineFrame { Position = new Design.FVector2 { Y = i * 65536 } });
        foreach (Design.TimelineTrigger trigger in triggers)
            path.Triggers.Add(trigger);
        return path;
    }

    private double[] Follow(ZEntity e, int frames)
    {
        var places = new double[frames];
        for (int i = 0; i < frames; i++)
        {
            _arena.Frames(1);
            // NaN marks a frame in which the entity has no transform, so one that vanishes too
            // early can't pass for standing still.
            places[i] = e.Transform?.worldPosition.x ?? double.NaN;
        }

        return places;
    }

    [Theory]
    [InlineData(1, new double[] { 10, 9, 8, 7, 7 })]
    [InlineData(1.5, new double[] { 10, 8.5, 7, 7, 7 })] // between two steps, and past the last
    public void An_entity_follows_its_path_from_where_it_stood(double moveRate, double[] places)
    {
        ZEntity e = _arena.Join(10, 0);
        // Facing left turns the path's +y into -x, and its steps count from the place at the
        // start: 10, 9, 8, 7. With a rate of 1.5 the frames are at steps 0, 1.5 and 3, where the
        // path stops.
        e.Transform!._localDirection = ZDirection.Left;
        Design.Timeline path = Path();
        path.Update = Design.TimelineUpdateMode.MoveRate;
        _arena.World.Mileage.MoveRate = moveRate;
        _arena.World.TimelineDirector.Play(ZTimelineAsset.FromDesign(path), e, false);
        Assert.Equal(places, Follow(e, 5));
        Assert.False(e.Phases.Any(ZEntityPhases.TimelinePlaying));
        Assert.Single(_arena.World.Commands.TimelineStopped);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void The_last_path_of_a_frame_ends_the_others_without_a_word(int others)
    {
        ZEntity e = _arena.Join(0, 0);
        ZTimelineDirector director = _arena.World.TimelineDirector;
        for (int i = 0; i < others; i++)
            director.Play(ZTimelineAsset.FromDesign(Path()), e, false);
        director.Play(ZTimelineAsset.FromDesign(Path()), e, true);
        // Two frames are too few for a path of four steps to finish, so a stop reported here would
        // come from a replaced one.
        _arena.Frames(2);
        Assert.Single(director.Timelines);
        Assert.Empty(_arena.World.Commands.TimelineStopped);
        _arena.Frames(3);
        Assert.Single(_arena.World.Commands.TimelineStopped);
        Assert.True(e.Disposed);
    }

    [Fact]
    public void A_path_goes_on_without_a_skill_that_is_missing()
    {
        // Two entities play the same faulty path, so that a failure in the first would also show
        // up as the second one standing still.
        ZEntity e = _arena.Join(0, 0), next = _arena.Join(10, 0);
        foreach (ZEntity each in (ZEntity[])[e, next])
            _arena.World.TimelineDirector.Play(
                ZTimelineAsset.FromDesign(Path(new Design.TimelineTrigger { Frame = 1, Skill = 999 })), each, false);
        _arena.Frames(4);
        Assert.Equal((3, 3), ((double)e.Transform!.worldPosition.y, (double)next.Transform!.worldPosition.y));
    }

    [Theory]
    [InlineData(-1, 4)] // from the end
    [InlineData(1, 2)]
    [InlineData(9, 0)] // there is no such step
    public void A_step_can_fire_a_skill(int step, int frame)
    {
        long skill = _arena.Skill(Arena.Self, new Design.Effect { DirectDeath = 1 });
        ZEntity e = _arena.Join(0, 0);
        _arena.World.TimelineDirector.Play(
            ZTimelineAsset.FromDesign(Path(new Design.TimelineTrigger { Frame = step, Skill = skill })), e, false);
        // Step 0 is played in frame 1, so step 1 fires in frame 2, and -1, the last of four, in
        // frame 4. Zero stands for no death within six frames, as with step 9.
        int died = 0;
        for (int i = 1; i <= 6 && died == 0; i++)
        {
            _arena.Frames(1);
            died = e.IsDead ? i : 0;
        }

        Assert.Equal(frame, died);
    }
}
