/*
 * Checks the two kinds of tooltip: the card of an item, which a tap opens, and a line of text,
 * which shows while the finger is down. Most tests place an item with Shower, post pointer events
 * at the same screen point and let frames or time pass between them, because input takes effect in
 * a step. TooltipManager.Instance holds the state they then look at. The others call the manager
 * directly, to check restarts, cards that follow one another and the place of the line.
 */
using System.Numerics;
using Zentor.Game.Ui;

namespace Zentor.Game.Tests.Ui;

public sealed class TooltipTests : IDisposable
{
    /// <summary>
    /// The number of an item whose card shows the name "Energy".
    /// </summary>
    private const long Energy = 50000003;

    private readonly HeadlessGame _game = new();

    [Theory]
    [InlineData(0.1, 0, true)]
    [InlineData(0.5, 0, false)] // held
    [InlineData(0.1, 60, false)] // dragged
    public void A_tap_opens_the_card(double seconds, float moved, bool opens)
    {
        TooltipShower shower = Shower(new Vector2(450, 600));
        shower.SetWindow(Energy, 0);
        Input.Post(new InputEvent(InputKind.PointerDown, 0, new Vector2(450, 600)));
        // The press gets a frame of its own, so the time that follows counts as holding.
        _game.Step(1);
        _game.Wait(seconds);
        if (moved > 0)
            Input.Post(new InputEvent(InputKind.PointerMove, 0, new Vector2(450 + moved, 600)));
        Input.Post(new InputEvent(InputKind.PointerUp, 0, new Vector2(450 + moved, 600)));
        _game.Step(2);
        Assert.Equal(opens, TooltipManager.Instance!.IsWindowShown);
        if (!opens)
            return;
        Assert.True(_game.Shows("Energy"));
        _game.Run(TooltipManager.Instance.HideWindowTooltip);
        Assert.False(TooltipManager.Instance.IsWindowShown);
    }

    [Fact]
    public void A_busy_machine_loses_no_tap()
    {
        Shower(new Vector2(450, 600)).SetWindow(Energy, 0);
        Input.Post(new InputEvent(InputKind.PointerDown, 0, new Vector2(450, 600)));
        // Four long frames add up to 0.6 seconds, more than the 0.5 that counts as held in the
        // test before. The tap must open the card all the same, so elapsed time alone can't decide
        // what a hold is.
        for (int i = 0; i < 4; i++)
            _game.Step(0.15);
        Input.Post(new InputEvent(InputKind.PointerUp, 0, new Vector2(450, 600)));
        _game.Step(2);
        Assert.True(TooltipManager.Instance!.IsWindowShown);
    }

    [Theory]
    [InlineData(false, true)] // the first half opens the card, and the second would close it
    [InlineData(true, false)] // the first half was for a button that lay over the item
    public void The_second_half_of_a_double_click_neither_opens_nor_closes_a_card(bool isCovered, bool isShown)
    {
        var place = new Vector2(450, 300); // the card doesn't reach down there
        Shower(place).SetWindow(Energy, 0);
        var button = SceneObject.CreateUi("button").Add<UIButton>();
        // Fills the screen, so that when it is active it takes the first click in place of the
        // item. That click hides it, and the second click then falls on the item.
        button.Rect.Fill();
        button.Object.Add<NullGraphic>();
        button.Object.SetActive(isCovered);
        button.Click.Add(() => button.Object.SetActive(false));
        foreach (bool isSecond in new[] { false, true })
        {
            Input.Post(new InputEvent(InputKind.PointerDown, 0, place, IsSecond: isSecond));
            _game.Wait(0.1);
            Input.Post(new InputEvent(InputKind.PointerUp, 0, place));
            _game.Wait(0.1);
        }

        // Time for a card that opens or closes late to give itself away.
        _game.Wait(1);
        Assert.Equal(isShown, TooltipManager.Instance!.IsWindowShown);
    }

    [Fact]
    public void A_card_that_goes_leaves_the_next_one_alone()
    {
        TooltipManager manager = TooltipManager.Instance!;
        _game.Do(() => manager.ShowWindowTooltip(Energy));
        // Takes an unlock that has a hint to show, so the first card has a part that the second
        // one must not inherit.
        _game.Do(() =>
            manager.SetUnlock(ZentorDocument.Instance!.Unlocks.Keys.First(id => Game.Rules.ZUtility.GetUnlockHint(id).Length > 0)));
        _game.Wait(0.5);
        Task hidden = _game.Start(manager.HideWindowTooltip);
        // Two frames into the hiding, the next card is asked for. The rest of the hiding must run
        // to its end without closing that card.
        _game.Step(2);
        _game.Do(() => manager.ShowWindowTooltip(50000001));
        _game.Run(() => hidden);
        _game.Wait(1);
        Assert.True(manager.IsWindowShown);
        Assert.False(manager.Object.Find("Window/Card/unlockRect")!.ActiveSelf); // it was the first one's
    }

    [Fact]
    public void A_restart_leaves_no_card_over_the_title()
    {
        TooltipManager manager = TooltipManager.Instance!;
        _game.Do(() => manager.ShowWindowTooltip(Energy));
        _game.Do(() => new ZentorEventArgs(EGameEvent.GAME_RESTART).SendEvent());
        // No time is given for an animation: the card has to be gone once the event has been
        // handled.
        Assert.False(manager.IsWindowShown);
    }

    [Fact]
    public void A_line_goes_with_what_it_is_about()
    {
        TooltipShower shower = Shower(new Vector2(450, 600));
        shower.SetString("Lifts speed.");
        // There is no release in this test. The line shows on the press, and switching off its
        // item must take it away while the finger is still down.
        Input.Post(new InputEvent(InputKind.PointerDown, 0, new Vector2(450, 600)));
        _game.Step(2);
        Assert.True(_game.Shows("Lifts speed."));
        _game.Do(() => shower.Object.SetActive(false));
        Assert.False(_game.Shows("Lifts speed."));
    }

    /// <summary>The sign of an aircraft's trade lies on the button that chooses another aircraft.</summary>
    [Theory]
    [InlineData("Flies ahead.", 0.5, 0)]
    [InlineData("Flies ahead.", 0.1, 1)]
    [InlineData("", 0.5, 1)] // there was nothing to read
    public void Whoever_has_read_a_line_presses_no_button_below_it(string line, double seconds, int clicks)
    {
        TooltipShower shower = Shower(new Vector2(450, 600));
        shower.SetString(line);
        int clicked = 0;
        var button = SceneObject.CreateUi("button").Add<UIButton>();
        button.Click.Add(() => clicked++);
        // As a child of the button, the sign passes a click on to it. Keeping the world place
        // leaves it under the pointer at (450, 600). A line held for 0.5 seconds counts as read
        // and swallows the click, while a short tap or an empty line lets it through.
        shower.Object.SetParent(button.Object, keepWorldPlace: true);
        Input.Post(new InputEvent(InputKind.PointerDown, 0, new Vector2(450, 600)));
        _game.Wait(seconds);
        Input.Post(new InputEvent(InputKind.PointerUp, 0, new Vector2(450, 600)));
        _game.Step(2);
        Assert.Equal(clicks, clicked);
    }

    [Theory]
    [InlineData(-60, 0)]
    [InlineData(0, 60)]
    public void A_drag_scrolls_the_list_that_goes_its_way(float right, float up)
    {
        // A list that scrolls sideways lies inside one that scrolls up and down, and the item with
        // the tooltip is inside both. The item takes the press, but the drag has to go to the list
        // that moves in its direction.
        SceneObject lists = _game.Start(() => new Template("Lists", """
            <ScrollView size="400 400" content="#Tall"><Panel name="Tall" left="0" right="0" top="0" height="2000">
              <ScrollView name="Row" left="0" right="0" top="0" height="400" horizontal="true" vertical="false" content="#Wide">
                <Panel name="Wide" left="0" top="0" bottom="0" width="2000"><Panel name="Thing" fill="0"><NullGraphic/><With.TooltipShower/></Panel></Panel>
              </ScrollView>
            </Panel></ScrollView>
            """).Instantiate());
        _game.Step(2);
        TooltipShower thing = lists.GetBelow<TooltipShower>()!;
        thing.SetString("Lifts speed.");
        Input.Post(new InputEvent(InputKind.PointerDown, 0, new Vector2(450, 800)));
        _game.Step(2);
        Assert.True(_game.Shows("Lifts speed."));
        // Four moves of 60 make a drag of 240, spread over frames as a finger would do it.
        for (int i = 1; i <= 4; i++)
        {
            Input.Post(new InputEvent(InputKind.PointerMove, 0, new Vector2(450 + right * i, 800 + up * i)));
            _game.Step(1);
        }

        Assert.False(_game.Shows("Lifts speed."));
        Input.Post(new InputEvent(InputKind.PointerUp, 0, new Vector2(450 + 4 * right, 800 + 4 * up)));
        _game.Step(1);
        // The sideways list starts at 0 and the upright one at 1, its top. With 2000 of content in
        // 400 of view, 1600 can be scrolled, so 240 moves a list by about 0.15, well past the
        // limit of 0.05. The comparison also fails if the other list moves.
        Assert.Equal((right != 0, up != 0),
            (lists.Find("Tall/Row")!.Get<UIScrollView>()!.HorizontalPosition > 0.05f, lists.Get<UIScrollView>()!.VerticalPosition < 0.95f));
    }

    /// <summary>Towards the middle of the screen, above the finger unless it is near the upper edge, and never outside.</summary>
    [Theory]
    [InlineData(100, 600, 1, 1)]
    [InlineData(800, 600, -1, 1)]
    [InlineData(800, 1500, -1, -1)]
    [InlineData(440, 600, 0, 1)] // a long line is pushed back from the right edge
    public void The_line_stands_where_the_finger_hides_nothing(float x, float y, int side, int height)
    {
        TooltipManager manager = TooltipManager.Instance!;
        _game.Do(() =>
            manager.ShowFloatingTooltip("Lifts speed by forty for each level, and by more when the engine is new.", new Vector2(x, y)));
        RectTransform line = manager.Object.Find("controlRect")!.Rect;
        // The corners are turned into world coordinates to compare them with the finger's place.
        Vector3 low = line.ToWorld(new Vector3(line.Area.Min, 0)), high = line.ToWorld(new Vector3(line.Area.Max, 0));
        // A side of 1 means right of the finger, -1 left of it, and 0 a line that was pushed back
        // and may lie across the finger's x. For 0, at least 9.9 must stay free at the right edge.
        Assert.True(low.X >= 0 && high.X <= Screen.Width - (side == 0 ? 9.9f : 0), $"{low.X} to {high.X}");
        Assert.True(side >= 0 || high.X < x);
        Assert.True(side <= 0 || low.X > x);
        Assert.True(height > 0 ? low.Y > y : high.Y < y);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Makes an item of 100 x 100 whose middle is at the given screen point. Anchored positions
    /// count from the middle of the screen, so half the screen size is taken off. The graphic gives
    /// the pointer something to hit.
    /// </summary>
    private TooltipShower Shower(Vector2 at)
    {
        SceneObject thing = SceneObject.CreateUi("thing");
        thing.Rect.Size = new Vector2(100);
        thing.Rect.AnchoredPosition = at - Screen.Size / 2;
        thing.Add<NullGraphic>();
        _game.Step(1);
        return thing.Add<TooltipShower>();
    }
}
