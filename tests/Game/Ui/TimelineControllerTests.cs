/*
 * Checks how TimelineController plays, stops and loads its timelines. The constructor builds a box
 * with a director and two timelines and waits for Init, so each test starts with them loaded. Play
 * gives true when the timeline has run out and false when it was stopped, and _finished counts the
 * calls of the finish callback.
 */
using Zentor.Game.Ui;

namespace Zentor.Game.Tests.Ui;

public sealed class TimelineControllerTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly TimelineController _controller;
    private readonly TimelineDirector _director;
    private int _finished;

    public TimelineControllerTests()
    {
        // "timelines/box-show" takes 0.2 seconds.
        SceneObject box = new Template("Box", """
            <Panel name="Root">
              <With.TimelineDirector/>
              <With.TimelineController>
                <_timelines key="show" assetAddr="timelines/box-show" director="#"/>
                <_timelines key="hide" assetAddr="timelines/box-hide" director="#" doInit="false"/>
              </With.TimelineController>
              <Image name="Box"/>
            </Panel>
            """).Instantiate();
        _controller = box.Get<TimelineController>()!;
        _director = box.Get<TimelineDirector>()!;
        _controller.AddOnFinished(() => _finished++);
        _game.Run(_controller.Init);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Doesn't wait, so a test can start a second play or a stop while the first is running.
    /// </summary>
    private Task<bool> Play(string key) => _game.Start(() => _controller.Play(key));

    [Fact]
    public void A_timeline_runs_to_its_end_once_for_all_who_wait()
    {
        Assert.Equal(0, _director.Object.Get<CanvasGroup>()!.Alpha); // stands at its beginning
        // The second call joins the run under way: both get true, but the finish is told once.
        Task<bool> first = Play("show"), second = Play("show");
        _game.Step();
        Assert.False(first.IsCompleted);
        Assert.True(_game.Run(() => first) && _game.Run(() => second));
        Assert.Equal((1, 1f), (_finished, _director.Object.Get<CanvasGroup>()!.Alpha));
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void A_stop_answers_who_waits_and_may_show_the_end(bool complete, int finished)
    {
        Task<bool> play = Play("show");
        _game.Step(3);
        _game.Do(() => _controller.Stop("show", complete));
        Assert.False(_game.Run(() => play));
        // Longer than the 0.2 seconds of the timeline, so one that had secretly run on would have
        // reached its end and shown it. Without complete the box must not reach full alpha.
        _game.Wait(0.5);
        Assert.Equal((finished, complete), (_finished, _director.Object.Get<CanvasGroup>()!.Alpha == 1));
        Assert.True(_game.Run(() => _controller.Play("show")));
    }

    [Fact]
    public void A_timeline_that_comes_late_throws_nothing_back_that_was_played()
    {
        // Begins at alpha 0, while "show" ends at alpha 1 on the same box. Setting this timeline
        // to its beginning when it arrives late would make the box vanish.
        _game.Add("timelines/menu-in", """<Timeline><Change set="alpha" from="0" to="1" for="0.2"/></Timeline>""");
        using var slow = new SlowAssets(only: "menu-in");
        SceneObject box = new Template("Box", """
            <Panel>
              <With.TimelineDirector/>
              <With.TimelineController><_timelines key="show" assetAddr="timelines/box-show" director="#"/><_timelines key="late" assetAddr="timelines/menu-in" director="#"/></With.TimelineController>
              <Image name="Box"/>
            </Panel>
            """).Instantiate();
        TimelineController controller = box.Get<TimelineController>()!;
        // Started without waiting, since Init can't end before the held-back timeline has arrived.
        Task ready = _game.Start(controller.Init);
        Assert.True(_game.Run(() => controller.Play("show")));
        Assert.False(ready.IsCompleted);
        slow.Arrive();
        _game.Run(() => ready);
        Assert.Equal(1, box.Get<CanvasGroup>()!.Alpha);
    }

    [Fact]
    public void What_has_nothing_to_play_is_over_at_once()
    {
        Task<bool> show = Play("show");
        // There is no timeline with this key. The call ends at once and ends the running "show"
        // with it, and the finish is told once for both.
        Assert.True(Play("nothing").IsCompletedSuccessfully);
        Assert.True(show.IsCompletedSuccessfully); // they share one result
        Assert.Equal(1, _finished);
    }
}
