/*
 * Checks how PageTurns moves between pages and how a Countdown keeps time. NotedPage, built from a
 * template, records its load, enter and leave calls, so a test can compare their order. Turns take
 * game time: Run waits for one to end, while Start leaves it under way so that a reset can cut in.
 */
using Zentor.Game.Ui;

namespace Zentor.Game.Tests.Ui;

public sealed class PageTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Pages_take_turns_and_a_reset_ends_a_turn_that_is_under_way()
    {
        // Must come before the template, which names NotedPage as an element.
        ComponentTypes.Add(typeof(NotedPage).Assembly);
        SceneObject window = _game.Start(() => new Template("Pages", """
            <Panel><NotedPage _cg="#"><With.CanvasGroup/></NotedPage><NotedPage _cg="#"><With.CanvasGroup/></NotedPage></Panel>
            """).Instantiate());
        NotedPage[] pages = [.. window.AllBelow<NotedPage>()];
        PageTurns turns = _game.Start(() => new PageTurns(pages));
        _game.Do(turns.Reset);
        _game.Run(() => turns.MoveTo(0));
        Task turn = _game.Start(() => turns.MoveTo(1));
        _game.Run(() => turn);
        Assert.Equal((1, 0, 0f, 1f),
            (turns.Index, pages[1].Rect.AnchoredPosition.X, pages[0].Get<CanvasGroup>()!.Alpha, pages[1].Get<CanvasGroup>()!.Alpha));
        Assert.Equal(["load", "entered", "left"], pages[0].Steps);

        turn = _game.Start(() => turns.MoveTo(0));
        _game.Step(2);
        // Two frames into the turn back to page 0. The reset drops that turn, so page 1 gets no
        // "left" and is loaded and entered afresh. The task of the dropped turn must still end, or
        // its caller would wait forever.
        _game.Do(turns.Reset);
        _game.Run(() => turns.MoveTo(1));
        _game.Run(() => turn);
        Assert.Equal((1, false, true), (turns.Index, pages[0].Object.ActiveSelf, pages[1].Object.ActiveSelf));
        Assert.Equal(["load", "entered", "load", "entered"], pages[1].Steps);

        int count = 0;
        // Begins with page 0 while page 1 is shown, so every call is a real turn. At 13 or 14
        // turns in 6 seconds, one takes a little under half a second.
        for (double begun = Time.RealNow; Time.RealNow < begun + 6; count++)
            _game.Run(() => turns.MoveTo(count % 2));
        Assert.InRange(count, 13, 14); // each can darken the window, and more than three such flashes a second can harm players

        // A page that fails to load its data is shown all the same: the way back may be on it.
        pages[0].Fails = true;
        // The loop may have ended on page 0, so again makes it load once more.
        _game.Run(() => turns.MoveTo(0, again: true));
        Assert.True(pages[0].Get<CanvasGroup>()!.Interactable && _game.Errors.Count == 1);
    }

    [Fact]
    public void A_countdown_goes_on_unseen_and_tells_its_end_once()
    {
        SceneObject text = _game.Start(() => new Template("Countdown", """<Text style="small"><With.Countdown/></Text>""").Instantiate());
        int over = 0;
        _game.Do(() => text.Get<Countdown>()!.Begin(65, "Ends in {0}", () => over++));
        // Seconds are rounded up: 62.5 left reads 1m 3s, and 32.5 left after the hidden half
        // minute reads 33s.
        _game.Wait(2.5);
        Assert.Equal("Ends in 1m 3s", text.Get<UIText>()!.Text);
        _game.Do(() => text.SetActive(false));
        _game.Wait(30);
        _game.Do(() => text.SetActive(true));
        Assert.Equal("Ends in 33s", text.Get<UIText>()!.Text);
        _game.Wait(40);
        Assert.Equal(("Ends in 0s", 1), (text.Get<UIText>()!.Text, over));
    }
}

/// <summary>Records the calls that it gets.</summary>
public sealed class NotedPage : UIPageBase
{
    public List<string> Steps { get; } = [];

    public bool Fails { get; set; }

    protected override Task OnLoad()
    {
        Steps.Add("load");
        // The method isn't async, so the exception leaves the call itself and not a task.
        return Fails ? throw new InvalidDataException("on purpose") : Wait.NextFrame();
    }

    protected override void OnEntered() => Steps.Add("entered");

    protected override void OnLeft() => Steps.Add("left");
}
