/*
 * Runs single widgets in a HeadlessGame and checks what a player would see of them: texts,
 * colours, alpha, sprites and places. Most tests get their widget from Make, change it on the
 * game's loop through Do, Run or Start, and let time pass with Step or Wait before they assert.
 * Configuration and ZClient.Account are reached statically and don't belong to one test, so tests
 * put the configuration back and Dispose clears the account.
 */
using System.Numerics;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Game.Windows;

namespace Zentor.Game.Tests.Ui;

public sealed class WidgetTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    /// <summary>
    /// Total says how many images there are, remaining how many of them carry the closed-chest
    /// sprite: 3 and 1 give three images, one with "kit/icon-chest". In the last row remaining
    /// exceeds total, and still nothing is drawn.
    /// </summary>
    [Theory]
    [InlineData(3, 1, 3, 1)]
    [InlineData(2, 0, 2, 0)]
    [InlineData(0, 5, 0, 0)] // a stage without chests
    public void Chests_show_how_many_are_left(int total, int remaining, int shown, int full)
    {
        var chests = Make<UIStageBonusReward>("widget/BonusChests");
        Sprite there = Assets.Find<Sprite>("kit/icon-chest")!;
        _game.Do(() => chests.Assign(total, remaining));
        List<UIImage> seen = chests.Object.AllBelow<UIImage>();
        Assert.Equal(shown, seen.Count);
        Assert.Equal(full, seen.Count(chest => chest.ShownSprite == there));
    }

    /// <summary>
    /// The figure is cut, not rounded: 1234.9 ends as "1,234". 999 lies below the white bound of
    /// 1000 and ends in another colour than the label's own. 1500 is above both bounds, but as they
    /// are equal it keeps its own colour.
    /// </summary>
    [Theory]
    [InlineData(1234.9f, 2000, 1000, "1,234", false)]
    [InlineData(999, 2000, 1000, "999", true)]
    [InlineData(1500, 1000, 1000, "1,500", false)] // never green without a bound of its own
    public void Might_counts_up_and_says_whether_it_is_enough(float might, float green, float white, string text, bool red)
    {
        var info = Make<UIMightInfo>("widget/Might");
        UIText number = info.Object.AllBelow<UIText>()[0];
        // Taken before Assign, since the later checks compare with the colour that the template
        // gave.
        Colour own = number.Colour;
        _game.Do(() => info.Assign(might, green, white));
        // Short enough to catch the figure while it still counts; the wait of 1 below lets it
        // finish.
        _game.Step(5);
        Assert.NotEqual(text, number.Text);
        Assert.NotEqual(own, number.Colour); // the figure on its way isn't enough yet
        _game.Wait(1);
        Assert.Equal(text, number.Text);
        Assert.Equal(red, number.Colour != own);
    }

    [Fact]
    public void The_time_of_a_frame_stands_in_the_corner_of_the_screen()
    {
        // Host and inner panel lie away from the corner on purpose, so a label that merely
        // followed its parent would fail.
        SceneObject host =
            _game.Start(() => new Template("host", "<Panel size='100' x='50' y='-200'><Panel name='Inner'/></Panel>").Instantiate());
        FPSDisplayer shown = _game.Start(() => host.Find("Inner")!.Add<FPSDisplayer>());
        _game.Step(3);
        UIText label = HeadlessGame.FindText(" fps)")!;
        // The left and upper edge of the label's own area in world coordinates. Y grows upwards,
        // so the top of the screen is Screen.Height and not 0.
        Vector3 corner = label.Rect.ToWorld(new Vector3(label.Rect.Area.Min.X, label.Rect.Area.Max.Y, 0));
        Assert.Equal((0, Screen.Height), (corner.X, corner.Y));
        // The label has to go with the object that carries the component, although it isn't placed
        // by it.
        _game.Do(() => shown.Object.SetActive(false));
        Assert.False(_game.Shows(" fps)"));
    }

    [Fact]
    public void A_tip_is_shown_only_when_loading_takes_a_moment_and_then_stays_until_it_was_read()
    {
        var tip = Make<UIRandomLoadingTips>("widget/LoadingTips");
        CanvasGroup seen = tip.Object.Get<CanvasGroup>()!;
        // The delay ends between 0.8 and 1.8 after the start, and by 4.8 the tip counts as read.
        _game.Wait(0.8);
        Assert.Equal((false, 0), (tip.IsBeingRead, seen.Alpha));
        _game.Wait(1);
        Assert.Equal((true, 1), (tip.IsBeingRead, seen.Alpha));
        _game.Wait(3);
        Assert.False(tip.IsBeingRead);

        // Switching it off and on starts the delay again, so the same object serves for the next
        // case.
        _game.Do(() => tip.Object.SetActive(false));
        _game.Do(() => tip.Object.SetActive(true));
        _game.Wait(2);
        Assert.True(tip.IsBeingRead);
        Input.Post(new InputEvent(InputKind.PointerDown, 0, default)); // somebody in a hurry
        // Posted input takes effect only when the game steps.
        _game.Step();
        Assert.False(tip.IsBeingRead);

        _game.Do(() => tip.Object.SetActive(false));
        _game.Do(() => tip.Object.SetActive(true));
        // Called after the tip was switched on but before its delay is over. A wait of 2 showed
        // the tip in the case above, so alpha 0 is owed to StayAway.
        _game.Do(tip.StayAway);
        _game.Wait(2);
        Assert.Equal((false, 0), (tip.IsBeingRead, seen.Alpha));
    }

    [Fact]
    public void No_tip_comes_twice_in_a_row()
    {
        GameConfiguration tips = Configuration.ResolveConfiguration<GameConfiguration>()!;
        int before = tips.loadingTipsStringCount1;
        // With just two tips a repetition would show soon: if each were drawn freely, two seen in
        // a row would be the same half of the time.
        tips.loadingTipsStringCount1 = 2;
        var tip = Make<UIRandomLoadingTips>("widget/LoadingTips");
        string Title() => tip.Object.AllBelow<UIText>()[0].Text;
        string last = "";
        for (int i = 0; i < 8; i++)
        {
            // The title is read right after switching on, before the tip is visible. The first
            // round compares with an empty string, so the eight rounds make seven real
            // comparisons.
            Assert.NotEqual(last, Title());
            last = Title();
            _game.Wait(1.5);
            _game.Do(() => tip.Object.SetActive(false));
            // With two tips, plain alternation would give A seen, B unseen, A seen again and fail.
            // What counts is therefore the last tip that was seen, not the last one drawn.
            _game.Do(() => tip.Object.SetActive(true)); // this one goes unseen
            _game.Do(() => tip.Object.SetActive(false));
            _game.Do(() => tip.Object.SetActive(true));
        }

        tips.loadingTipsStringCount1 = before;
    }

    [Fact]
    public void Second_tips_count_also_where_there_are_no_third_ones()
    {
        GameConfiguration tips = Configuration.ResolveConfiguration<GameConfiguration>()!;
        // All five values are kept in one tuple and written back together at the end.
        var before = (tips.loadingTipsStringLevel1, tips.loadingTipsStringLevel2, tips.loadingTipsStringLevel3,
            tips.loadingTipsStringStart2, tips.loadingTipsStringCount2);
        // Level 0 for the second group and -1 for the others leaves only the second group to
        // choose from. Its range starts at the text for "Cancel" and is one long, so the random
        // choice has a single possible result.
        tips.loadingTipsStringLevel1 = -1;
        tips.loadingTipsStringLevel2 = 0;
        tips.loadingTipsStringLevel3 = -1;
        tips.loadingTipsStringStart2 = ZDefine.LOCALIZATION_CANCEL;
        tips.loadingTipsStringCount2 = 1;
        var tip = Make<UIRandomLoadingTips>("widget/LoadingTips");
        Assert.Contains(tip.Object.AllBelow<UIText>(), text => text.Text == "Cancel");
        (tips.loadingTipsStringLevel1, tips.loadingTipsStringLevel2, tips.loadingTipsStringLevel3,
            tips.loadingTipsStringStart2, tips.loadingTipsStringCount2) = before;
    }

    [Fact]
    public void Requests_come_in_one_after_the_other()
    {
        var menu = Make<UIMainRequestMenu>("widget/RequestMenu");
        List<CanvasGroup> items = menu.Object.AllBelow<CanvasGroup>();
        _game.Do(menu.PlayZoomIn);
        // At 0.08 only the first of the three has begun to appear, and at 0.58 all are fully
        // there. The list must come in the order of the template for this to hold.
        _game.Wait(0.08);
        Assert.Equal([true, false, false], items.Select(item => item.Alpha > 0));
        _game.Wait(0.5);
        Assert.All(items, item => Assert.Equal(1, item.Alpha));
    }

    [Fact]
    public void Somebody_who_talks_says_a_line_after_the_other_until_they_are_stopped()
    {
        // The content is split at the space into two lines. The second is the ID of a text, which
        // is shown as "OK".
        _game.Add("test/Talker",
            """<UICharacterDialogue _dialoguePeriod="1" _dialogueContent="Ahoy 800000050"><Panel set="_dialogueRoot"><Text set="_dialogueText"/></Panel></UICharacterDialogue>""");
        var talker = Make<UICharacterDialogue>("test/Talker");
        UIText line = talker.Object.AllBelow<UIText>(includeInactive: true).Single();
        Assert.False(line.Object.ActiveInHierarchy);
        _game.Do(talker.ShowDialogue);
        _game.Do(talker.ShowDialogue); // twice is once
        // Each line is read in the middle of its period of 1, at 0.5, 1.5 and 2.5, away from the
        // moments of change. The third reading shows that the talk starts over after the last
        // line.
        foreach (string said in new[] { "Ahoy", "OK", "Ahoy" })
        {
            _game.Wait(0.5);
            Assert.Equal(said, line.Text);
            _game.Wait(0.5);
        }

        talker.Object.SetActive(false); // the player leaves in the middle
        _game.Wait(2);
        talker.Object.SetActive(true);
        // Talking must start anew with the first line, so neither the old position nor the mark
        // that somebody is talking may survive the switching off.
        _game.Do(talker.ShowDialogue);
        _game.Wait(0.5);
        Assert.Equal("Ahoy", line.Text);
        _game.Do(talker.StopDialogue);
        // Two periods would have brought other lines; stopping keeps the current one in sight.
        _game.Wait(2);
        Assert.Equal(("Ahoy", true), (line.Text, line.Object.ActiveInHierarchy));
    }

    [Fact]
    public void A_strip_shows_all_that_a_reward_gives_and_what_of_it_is_won()
    {
        var strip = Make<UIStageReward>("widget/StageReward");
        // Takes two rewards with 2 to 5 items each from the real content, so the expected counts
        // come from the data. The second Assign reuses the strip and must leave no item of the
        // first.
        var gives = App.ZContentManager.Assets.gives.Where(give => give.rewardItemIDs.Length is > 1 and < 6).Take(2).ToArray();
        _game.Run(() => strip.Assign(gives[0].ID, clear: true));
        Assert.Equal(gives[0].rewardItemIDs.Length, Shown());
        Assert.All(strip.Object.AllBelow<UIStageRewardItem>(), item => Assert.NotNull(item.Object.Find("firstClear")!.Get<UIImage>()));
        _game.Run(() => strip.Assign(gives[1].ID, clear: false));
        Assert.Equal(gives[1].rewardItemIDs.Length, Shown());
        // An ID of 0 stands for no reward and hides the whole strip.
        _game.Run(() => strip.Assign(0, clear: false));
        Assert.False(strip.Object.ActiveSelf);

        int Shown() => strip.Object.AllBelow<UIStageRewardItem>().Count;
    }

    [Fact]
    public void A_price_is_paid_only_by_who_has_it()
    {
        _game.SignIn(); // needed because a player with too little money is led to the shop
        // The coins match the price of 100 exactly, while 40 stones are short of 50, so only the
        // stones prevent the payment.
        ZClient.Account!.Coin = 100;
        ZClient.Account.Stone = 40;
        int paid = 0;
        var window = _game.Open<UIMaterialConsumedConfirmWindow>("UIMaterialConsumedConfirmWindow", opened =>
        {
            opened.SetWindowTitle("Train", null);
            opened.SetMessage(false, "");
            opened.SetCoin(true, 100);
            opened.SetStone(true, 50);
            // Read the arrays by column. The first has an item and a number of 2 and is shown; the
            // second has ID 0, the third a number of 0, and the sixth is complete but finds no
            // place.
            opened.AssignItem(true, [50000003, 0, 50000004, 0, 0, 50000001], [2, 1, 0, 0, 0, 1], [1, 0, 0, 0, 0, 0]);
            opened.SetOnClickAction(_ => paid++);
        });
        Assert.Single(window.Object.AllBelow<TooltipShower>()); // the others have no item, need none, or have no room
        _game.Tap("Row/ButtonConfirm");
        _game.Wait(1);
        Assert.True(_game.Windows.IsWindowOpened(window.WindowName) && paid == 0);
        // The shop opens by itself some time after the refused tap. It has to be closed, or it
        // would cover the button for the second try.
        _game.Run(() => Wait.Until(() => _game.Windows.IsWindowOpened(nameof(UIMallGeneralContentWindow))));
        _game.Close(_game.Windows.TopWindow!);

        ZClient.Account.Stone = 50;
        // Setting the account's field tells nobody; the event makes the open window look at the
        // stones again and drop its warning.
        _game.Do(() => new ZentorEventResourceChangedArgs().SendEvent());
        _game.Step(2);
        Assert.Null(window.Object.AllBelow<UIText>().Find(text => text.Text == "- 50")!.Warning);
        _game.Tap("Row/ButtonConfirm");
        _game.Wait(1);
        Assert.Equal(1, paid);
        Assert.False(window.Object.ActiveSelf);
    }

    [Fact]
    public void A_text_is_written_at_its_pace_and_a_tap_shows_the_rest()
    {
        UIText text = SceneObject.CreateUi("text").Add<UIText>();
        TypewriterEffect writer = text.Object.Add<TypewriterEffect>();
        _game.Do(() => writer.Show(text, "0123456789", 20, null, 0));
        _game.Step(0.25);
        // 0.25 at a pace of 20 makes five characters.
        Assert.Equal("01234", text.Text);
        _game.Do(() => Assert.True(writer.ShowFinish()));
        Assert.Equal("0123456789", text.Text);
        // ShowFinish returns true only while there is something left to show, so a caller can tell
        // a tap that completed the text from the next one.
        Assert.False(writer.ShowFinish());

        // The first line doesn't move when another one begins below it.
        text.Rect.Size = new(200, 100);
        _game.Do(() => writer.Show(text, "0123456789 0123456789 0123456789", 20, null, 0));
        _game.Step(0.25);
        // Counted while only a few characters are written. The layout must already have the breaks
        // of the whole text, or words would jump to the next line while they appear.
        int lines = text.Layout.Lines.Count;
        _game.Do(() => writer.ShowFinish());
        Assert.Equal(text.Layout.Lines.Count, lines);

        // Page by page, without cutting a tag in two.
        UIText whole = SceneObject.CreateUi("whole").Add<UIText>();
        whole.Rect.Size = new(400, 40);
        whole.Paged = true;
        whole.Text = "<color=#FF0000>first</color>\nsecond";
        // Pages count from 0, so 1 is the second. The box of 400 by 40 has room for one line,
        // which puts "second" on a page of its own, free of the colour tag.
        _game.Do(() => writer.Show(text, whole.Text, 0, whole, 1));
        _game.Step(2);
        Assert.Equal("second", text.Text);
    }

    [Fact]
    public void A_text_takes_the_size_with_which_another_one_fits()
    {
        // "A long name" can't fit into a width of 120 at size 40 without wrapping, so Tight
        // shrinks, at most down to 16. Free starts at 50 and can only come into the range by
        // taking over that size.
        SceneObject both = _game.Start(() => new Template("Both", """
            <Panel size="900">
              <With.TestMeshTextSizeSetter _source="#Tight" _target="#Free"/>
              <Text name="Tight" fontSize="40" smallestSize="16" wrap="false" size="120 40" text="A long name"/><Text name="Free" fontSize="50"/>
            </Panel>
            """).Instantiate());
        _game.Step(2);
        Assert.InRange(both.Find("Free")!.Get<UIText>()!.FontSize, 16, 30);
    }

    public void Dispose()
    {
        // The account is static and would otherwise be seen by the next test.
        ZClient.Account = null;
        _game.Dispose();
    }

    /// <summary>
    /// Instantiates on the game's loop and steps twice, so that the widget has started before a
    /// test touches it. An unknown template name throws here.
    /// </summary>
    private T Make<T>(string template) where T : Component
    {
        T made = _game.Start(() => Assets.Find<Template>(template)!.Instantiate<T>());
        _game.Step(2);
        return made;
    }
}
