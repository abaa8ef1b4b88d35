/*
 * Checks how ZWorldTimeManager counts time and plays timelines on a TimelineDirector. Time passes
 * only when a helper steps the world or game and then calls Evaluate: TIMER reads the new time,
 * and ANIMATIONS moves the timelines on. Where the two are evaluated in separate calls while
 * playing, TIMER comes first, so that the animations use the time of the same step.
 */
using Zentor.Game.BattleView;
using Zentor.Game.Ui;

namespace Zentor.Game.Tests.BattleView;

public sealed class ClockTests
{
    /// <summary>
    /// A linear change from 0 to 5 in five seconds makes x equal to the timeline's time in seconds.
    /// </summary>
    private static readonly string _timeline =
        """<Timeline duration="5"><Change set="x" from="0" to="5" for="5" ease="Linear"/></Timeline>""";

    [Fact]
    public void Time_starts_at_nothing_stops_in_a_pause_and_never_leaps()
    {
        using var world = new World();
        ZWorldTimeManager clock = world.Services.Add<ZWorldTimeManager>();
        world.Services.SetActive(false); // put aside before it ever ran
        world.Services.SetActive(true);
        Assert.Equal(0, Tick(3)); // the first update doesn't count the time before it
        Assert.Equal(0.05f, Tick(0.05), 4);
        // Half a second passes but only 0.125 is counted: 0.05 + 0.125 = 0.175.
        Assert.Equal(0.175f, Tick(0.5), 4);
        clock.Pause();
        Assert.Equal(0.175f, Tick(0.1), 4);
        clock.Resume();
        // The 0.1 seconds that passed in the pause are not made up for: 0.175 + 0.1 = 0.275.
        Assert.Equal(0.275f, Tick(0.1), 4);

        float Tick(double seconds)
        {
            world.Step(1, seconds);
            clock.Evaluate(ZWorldTimeManager.Targets.TIMER);
            return clock.Now;
        }
    }

    [Fact]
    public void A_timeline_repeats_its_middle_and_then_plays_to_its_end()
    {
        using var world = new World();
        ZWorldTimeManager clock = world.Services.Add<ZWorldTimeManager>();
        TimelineDirector director = world.Services.Add<TimelineDirector>();
        director.Asset = new Timeline("test", _timeline);
        clock.Evaluate(ZWorldTimeManager.Targets.TIMER); // the first one only reads the time
        clock.PlaySegment(director, ZWorldTimeManager.WrapMode.SegmentLoop, new SegmentF(0, 1, 2));
        clock.Evaluate(ZWorldTimeManager.Targets.ANIMATIONS); // starts waiting animations
        Play(2.9);
        Assert.Equal(2.9, director.Time, 3);
        // The part from second 1 to second 3 repeats, so 2.9 + 0.2 = 3.1 becomes 1.1.
        Play(0.2);
        Assert.Equal(1.1, director.Time, 3);
        Assert.Equal(1.1f, world.Services.Transform.LocalPosition.X, 3);

        // Playing the same director again ends the loop and starts from the beginning. The
        // timeline lasts five seconds, so the task is open after 4.9 and done after 5.1.
        Task over = clock.PlayAwaitable(director);
        clock.Evaluate(ZWorldTimeManager.Targets.ANIMATIONS);
        Play(4.9);
        Assert.False(over.IsCompleted);
        Play(0.2);
        Assert.True(over.IsCompleted);

        void Play(double seconds)
        {
            // Steps stay small because the clock cuts long ones short. The 0.001 absorbs the
            // rounding left by repeated subtraction, which could otherwise cause one step too
            // many.
            for (double step = 0.1; seconds > 0.001; seconds -= step)
            {
                world.Step(1, step);
                clock.Evaluate(ZWorldTimeManager.Targets.TIMER);
                clock.Evaluate(ZWorldTimeManager.Targets.ANIMATIONS);
            }
        }
    }

    [Fact]
    public void A_sound_pauses_with_the_clock_unless_it_was_over()
    {
        using var game = new HeadlessGame();
        SceneObject stage = SceneObject.Create("Stage");
        ZWorldTimeManager clock = stage.Add<ZWorldTimeManager>();
        TimelineDirector director = SceneObject.Create("Film").Add<TimelineDirector>();
        SoundClip sound = AudioManager.GetAudioClip("unlock")!;
        director.Asset = new Timeline("film", """<Timeline><PlayableSoundEffectAsset clip="sound/unlock" tracePause="true"/></Timeline>""");
        // The timeline names no duration of its own, so it takes that of its sound.
        Assert.Equal(sound.Seconds, director.Duration, 3);

        clock.Evaluate(ZWorldTimeManager.Targets.TIMER);
        clock.Play(director, ZWorldTimeManager.UpdateMode.Default);
        // The pass without time starts the waiting film, and the next one carries it into the
        // sound, so that there is something to pause.
        Pass(0);
        Pass(0.02);
        AudioSource source = director.Object.GetBelow<AudioSource>()!;
        clock.Pause();
        Assert.False(source.IsPlaying);
        clock.Resume();
        Assert.True(source.IsPlaying);

        // Only the mixer moves on here, not the clock: the sound ends while the film is still near
        // its start. Resume has to tell a sound that the pause stopped from one that had already
        // ended.
        Mixer.Main.Mix(new float[(int)(100_000 * (sound.Seconds + 1))]); // to its end
        clock.Pause();
        clock.Resume();
        Assert.False(source.IsPlaying, "it begins anew");

        void Pass(double seconds)
        {
            game.Step(seconds);
            clock.Evaluate(ZWorldTimeManager.Targets.TIMER | ZWorldTimeManager.Targets.ANIMATIONS);
        }
    }

    [Fact]
    public void Whoever_waits_for_a_timeline_goes_on_when_another_one_takes_its_place()
    {
        using var world = new World();
        ZWorldTimeManager clock = world.Services.Add<ZWorldTimeManager>();
        TimelineDirector director = world.Services.Add<TimelineDirector>();
        director.Asset = new Timeline("test", _timeline);
        // The second call must complete the first task at once, without a frame in between, or
        // whoever awaits it would wait forever.
        Task first = clock.PlayAwaitable(director), second = clock.PlayAwaitable(director);
        Assert.True(first.IsCompleted);
        Assert.False(second.IsCompleted);
        clock.ResetAll(); // before it ever started
        Assert.True(second.IsCompleted);
    }
}
