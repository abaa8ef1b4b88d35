/*
 * Drives the elite pass window, its missions and the growth package window through a headless
 * game, with a server whose accounts and a clock whose time the tests can change. xUnit makes a
 * new instance for each test case, so game, account and clock start afresh, while rows of
 * ZentorDocument are shared and have to be put back after a change. A test usually changes the
 * account on the server, fetches that with Update, opens a window, taps, and waits with Until
 * before it asserts. After the clock is moved, an Update, a new day or a new opening lets the
 * client notice it.
 */
using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Networking;
using Zentor.Workbench.Driving;

namespace Zentor.Windows.Tests.Pass;

public sealed class PassWindowTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    /// <summary>
    /// A fixed weekday keeps the place within the week the same, whatever the day on which the
    /// tests run.
    /// </summary>
    private readonly MovedClock _clock = MovedClock.On(DayOfWeek.Wednesday);

    public PassWindowTests() => _game.SignIn(_clock);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Levels_cost_what_the_window_says_and_each_reward_is_paid_once()
    {
        // There are no marks before the end of the tutorial.
        _game.Run(() => ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0));
        _game.Run(ZUtility.InitHighlightInfo);
        Give(ZDefine.ITEM_STONE, 1000);
        Give(ZDefine.ITEM_ELITE_PASS_INTEGRAL, 37); // of 100: the next level costs only the rest
        _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()));
        Until(() => !_game.IsBlocked && _game.Find("Level1").Get<UIElitePassItem>()!.Free.IsOpen); // a new season opens its first level
        (int coins, int stones) = (ZClient.Account!.Coin, ZClient.Account.Stone);
        _game.Tap("Level1/free/button");
        // The second tap follows before the reward window is waited for. The 2000 coins below have
        // to come once, so this tap must not be paid.
        _game.Tap("Level1/free/button");
        Close(ZDefine.WINDOW_REWARD);
        Assert.Equal(coins + 2000, ZClient.Account.Coin);

        // The object is kept because its disappearance is what later shows that the pass has been
        // bought.
        SceneObject buy = _game.Find("ButtonBuyPass");
        _game.Tap(buy.Rect);
        Until(() => _game.Windows.IsWindowOpened(nameof(UIElitePassBuyConfirmWindow)));
        _game.Tap("UIElitePassBuyConfirmWindow/content/Image/ButtonConfirm");
        // Another double tap: 500 stones must be gone afterwards, not 1000.
        _game.Tap("UIElitePassBuyConfirmWindow/content/Image/ButtonConfirm");
        Until(() => !buy.ActiveInHierarchy && !_game.IsBlocked);
        Assert.Equal(stones - 500, ZClient.Account.Stone);
        Update(); // the missions, which open too, have come by then

        _game.Tap("ButtonBuyElitePassLevel");
        Until(() => _game.Windows.IsWindowOpened(nameof(UIElitePassBuyLevelConfirmWindow)));
        // The question starts at one level, so two taps on plus make three: from level 1 to level
        // 4. The rest of level 1 costs 50 x 63 / 100 = 31.5, cut to 31, and the two whole levels
        // cost 100, which gives 131.
        _game.Tap("ButtonPlus");
        _game.Tap("ButtonPlus");
        Assert.True(_game.Shows("131")); // 50 x 63 / 100 for the rest of this level, and two whole levels
        _game.Tap("UIElitePassBuyLevelConfirmWindow/content/ButtonConfirm");
        // Level 4 is the highest of the levels bought, and they are shown in order, so its open
        // paid reward means that the ones before it have been shown as well.
        Until(() => _game.Find("Level4").Get<UIElitePassItem>()!.Pay.IsOpen && !_game.IsBlocked);
        // 631 is the pass at 500 and the levels at 131. The score is 0 because only the missing 63
        // points were bought for level 1, so nothing is left over.
        Assert.Equal((4, 0, stones - 631), (ZClient.Account.SeasonLV, ZClient.Account.SeasonScore, ZClient.Account.Stone));

        // First the paid track's rewards, then the free track's; that of level 1 was taken there.
        _game.Tap("pages/ButtonReceiveAll");
        // The two reward windows come one after the other, and the second is waited for only once
        // the first is closed.
        Close(ZDefine.WINDOW_MALL_REWARD);
        Close(ZDefine.WINDOW_REWARD);
        // The 2000 coins are those of level 1 from before. Claiming all added 4000 coins and twice
        // 30 stones, from both tracks together.
        Assert.Equal((coins + 2000 + 4000, stones - 631 + 30 + 30), (ZClient.Account.Coin, ZClient.Account.Stone));
        Assert.False(_game.Find("pages/ButtonReceiveAll").Get<UIButton>()!.Interactable);
        Assert.Equal(0, _game.Run(() => Highlight.Manager.Instance!.Check("Carrier.ElitePass.Reward")));
        Assert.Empty(_game.Errors);
    }

    [Theory]
    [InlineData("ButtonBuyElitePassLevel", "UIElitePassBuyLevelConfirmWindow/content/ButtonConfirm")]
    [InlineData("ButtonBuyPass", "UIElitePassBuyConfirmWindow/content/Image/ButtonConfirm")]
    public void Nothing_is_bought_in_another_season_than_the_one_for_which_it_was_shown(string offer, string confirm)
    {
        Give(ZDefine.ITEM_STONE, 1000);
        Give(ZDefine.ITEM_ELITE_PASS_INTEGRAL, 1000); // level 11
        _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()));
        Until(() => !_game.IsBlocked);
        _game.Tap(offer);
        // The first part of the path is the name of the window that asks, which serves to wait for
        // its opening and its closing.
        string question = confirm.Split('/')[0];
        Until(() => _game.Windows.IsWindowOpened(question));
        // The question stays open while four weeks pass, so the tap below confirms an offer of a
        // season that is over.
        _clock.Pass(TimeSpan.FromDays(28));
        Update();
        // Read after the season has changed and before the tap, so that a difference could come
        // only from the purchase.
        int stones = ZClient.Account!.Stone;
        _game.Tap(confirm);
        Until(() => !_game.Windows.IsWindowOpened(question) && !_game.IsBlocked);
        // The new season starts at level 1, not at the 11 reached in the old one. A level bought
        // by mistake would show as 2 or more, and any purchase as fewer stones.
        Assert.Equal((1, stones), (ZClient.Account.SeasonLV, ZClient.Account.Stone));
    }

    [Fact]
    public void Duskstone_is_promised_in_place_of_badges_that_a_legend_no_longer_needs()
    {
        const long Vane = 1009;
        // This has to come before the window opens, because the reward is read right after the
        // opening, without a further wait.
        RaiseToLastStar(Vane);
        _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()));
        PassReward badges = _game.Find("Level4").Get<UIElitePassItem>()!.Pay;
        Assert.Equal((ZDefine.ITEM_STONE, 10), (badges.ItemID, badges.Count));
    }

    [Fact]
    public void New_season_is_greeted_with_its_own_name_and_level_above()
    {
        UIElitePassWindow window = _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()))!;
        Until(() => !_game.IsBlocked);
        // Level 11 makes the last check mean something: if the level were still 1 in the old
        // season, a heading that wasn't renewed would pass, too.
        Give(ZDefine.ITEM_ELITE_PASS_INTEGRAL, 1000); // level 11
        _game.Run(window.RefreshWindowInfo);
        Until(() => !_game.IsBlocked);
        string Head(string text) => _game.Find(text).Get<UIText>()!.Text;
        // Head looks the text up anew at each call, so the old name has to be kept as a string
        // before the season changes.
        string last = Head("seasonName");
        _clock.Pass(TimeSpan.FromDays(28));
        Update();
        _game.BeginDay();
        Until(() => _game.Windows.IsWindowOpened(ZDefine.WINDOW_PAGE_GUIDE_BROWSER_ELITE_PASS));
        Assert.NotEqual(last, Head("seasonName"));
        Assert.Equal("1", Head("TextCurrentLevel"));
    }

    [Fact]
    public void New_season_is_greeted_also_after_a_look_at_its_missions_alone()
    {
        _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()));
        Until(() => !_game.IsBlocked);
        // The missions are on show when the season changes, so the player is told of it there and
        // not on the page of rewards.
        _game.Tap("TabDaily");
        Until(() => !_game.IsBlocked);
        _clock.Pass(TimeSpan.FromDays(28));
        Update();
        _game.BeginDay();
        Until(() => _game.Windows.TopWindow is UIFloatingWindow); // says that a new season begins
        _game.EnterLobby(); // as after a flight
        // The short message over the missions must not count as the greeting: this next opening
        // still has to bring the guide.
        _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()));
        Until(() => _game.Windows.IsWindowOpened(ZDefine.WINDOW_PAGE_GUIDE_BROWSER_ELITE_PASS));
    }

    [Fact]
    public void A_level_without_a_reward_names_the_next_one_that_has_one()
    {
        UIElitePassWindow window = _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()))!;
        PassTrack track = window.Object.AllBelow<PassTrack>().Single();
        // Going from level 1 to level 2, the text skips to level 3 as the next one with a reward.
        // Going from 1 to 3 there is no gap to tell of, so the text is empty.
        Assert.Contains("Lv.3: Duskstone", track.TellGap(1, 2)); // without the pass there is nothing at level 2
        Assert.Empty(track.TellGap(1, 3));
        // At the last level there is no later reward to name, but the text must still say
        // something.
        Assert.NotEmpty(track.TellGap(track.Rows.Count, track.Rows.Count));
    }

    [Fact]
    public void Of_levels_that_are_reached_one_after_the_other_only_the_last_is_lit()
    {
        UIElitePassWindow window = _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()))!;
        Until(() => !_game.IsBlocked);
        PassTrack track = window.Object.AllBelow<PassTrack>().Single();
        // Start hands back the running task instead of waiting for its end, so that the rows can
        // be watched on the way. TopIndex counts from 0: 3 is level 4, three levels above the
        // first.
        Task shown = _game.Start(() => track.Advance(track.Pass with { TopIndex = 3 }));
        int most = 0;
        Until(() =>
        {
            // Keeps the highest number of rows seen lit at one time. A result of 2 would mean that
            // an old level stays lit beside the new one, and 0 that none was ever lit.
            most = Math.Max(most, track.Rows.Count(row => row.Object.Find("Now")!.ActiveSelf));
            return shown.IsCompleted;
        });
        Assert.Equal(1, most);
    }

    [Fact]
    public void Who_claims_all_while_new_levels_are_shown_gets_their_rewards_too()
    {
        UIElitePassWindow window = _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()))!;
        PassTrack track = window.Object.AllBelow<PassTrack>().Single();
        Until(() => !_game.IsBlocked && track.Rows[0].Free.IsOpen);
        // The levels are gained while the window is closed, so that the next opening has ten of
        // them still to show. The track found above is used again after it, as the window keeps
        // its objects.
        _game.Close(window);
        Give(ZDefine.ITEM_ELITE_PASS_INTEGRAL, 1000); // level 11
        _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()));
        // The track still stands at level 1 although the account is at level 11, which proves that
        // the tap below comes while the new levels are being shown.
        Assert.Equal(0, track.Pass.TopIndex);
        _game.Tap("pages/ButtonReceiveAll");
        Close(ZDefine.WINDOW_REWARD);
        // The step counts from 0 like TopIndex, so 10 is level 11: the claim went up to the level
        // of the account and not just to the one shown so far.
        Assert.Equal(10, track.Pass.FreeRStep);
        Assert.DoesNotContain(track.Rows, row => row.Free.IsOpen);
    }

    [Fact]
    public void Levels_bought_on_a_page_of_missions_are_unlocked_once_with_those_gained_there()
    {
        Give(ZDefine.ITEM_STONE, 1000);
        UIElitePassWindow window = _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()))!;
        Until(() => !_game.IsBlocked);
        PassTrack track = window.Object.AllBelow<PassTrack>().Single();
        _game.Tap("TabDaily");
        Until(() => !_game.IsBlocked);
        // 250 points make two whole levels and 50 points: level 3. The one level bought below then
        // leads to level 4, whose index is the 3 that the loop waits for.
        Give(ZDefine.ITEM_ELITE_PASS_INTEGRAL, 250);
        _game.Run(window.RefreshWindowInfo); // as after a claim
        _game.Tap("ButtonBuyElitePassLevel");
        Until(() => _game.Windows.IsWindowOpened(nameof(UIElitePassBuyLevelConfirmWindow)));
        _game.Tap("UIElitePassBuyLevelConfirmWindow/content/ButtonConfirm");
        int lit = 0;
        Until(() =>
        {
            // Each look takes the highest lit row and compares it with the one before. A fall
            // would mean that levels already shown are unlocked a second time; the assertion then
            // ends the wait at once.
            int now = track.Rows.Last(row => row.Object.Find("Now")!.ActiveSelf).Index;
            Assert.True(now >= lit, $"level {now + 1} after level {lit + 1}");
            lit = now;
            return lit == 3 && !_game.IsBlocked;
        });
    }

    [Fact]
    public void Missions_that_are_done_come_first_and_those_of_the_past_are_gone()
    {
        UIElitePassWindow window = _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()))!;
        Until(() => !_game.IsBlocked);
        _game.Tap("TabDaily");
        Until(() => !_game.IsBlocked);
        // The window holds more than one page of missions, but only the one on show is active.
        UIEliteMissionPage page = window.Object.AllBelow<UIEliteMissionPage>().Single(shown => shown.Object.ActiveInHierarchy);
        Season season = Season.Resolve(ZClient.Account!.SeasonID)!;
        CoreID[] free = [.. season.SG!.Take(3)], pass = [.. season.SE!.Take(2)];
        // The largest possible value meets whatever goal a mission has. Only free[1] is left
        // undone.
        foreach (CoreID done in new[] { free[0], free[2], pass[0], pass[1] })
            MissionEntity.Resolve(done.ID)!.Value = int.MaxValue;
        _game.Do(() => page.SetMissions(free, pass, hasPass: false));
        // First come the done missions of the free list, then the done ones of the pass, which is
        // not owned here, and last the undone one. Within a group the order is the reverse of the
        // one handed in: free[2] before free[0].
        Assert.Equal([free[2].ID, free[0].ID, pass[1].ID, pass[0].ID, free[1].ID], Shown().Select(cell => cell.EntityID));

        // Five cells were in use and now one is needed, with no list for the pass at all. The
        // other four must be switched off, or missions of the past would stay in the list.
        _game.Do(() => page.SetMissions([free[1]], null, hasPass: false));
        _game.Step();
        Assert.Equal([free[1].ID], Shown().Select(cell => cell.EntityID));
        // The mission that is left isn't done, so there is nothing to claim.
        Assert.False(page.Object.AllBelow<UIButton>().Single(button => button.Object.Name == "ButtonReceiveAll").Interactable);

        // Cells that are not in use stay in the tree and are left out here. The order among
        // siblings is taken as the order in which the list shows them.
        UIEliteMissionItem[] Shown() =>
            [.. page.Object.AllBelow<UIEliteMissionItem>().Where(cell => cell.Object.ActiveSelf).OrderBy(cell => cell.Object.SiblingIndex)];
    }

    [Fact]
    public void Missions_begin_at_their_top_at_each_visit()
    {
        UIElitePassWindow window = _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()))!;
        Until(() => !_game.IsBlocked);
        _game.Tap("TabSeason");
        Until(() => !_game.IsBlocked);
        UIScrollView list = window.Object.AllBelow<UIScrollView>().Single();
        // 0 is the lower end of the list and 1 the top, which the check after the second opening
        // expects to two decimals.
        _game.Do(() => list.VerticalPosition = 0);
        _game.Close(window);
        _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()));
        Assert.Equal(1, list.VerticalPosition, 2);
    }

    [Fact]
    public void Missions_of_the_pass_are_open_until_its_season_ends()
    {
        Give(ZDefine.ITEM_STONE, 1000);
        // Tells under which shop and item the pass of this season is sold, so that it can be
        // bought without any window.
        ZUtility.ZElitePassInfo sold = _game.Run(ZUtility.GetElitePassInfo)!;
        // Before the window is made, as on the days before.
        _game.Run(() => ZUtility.ServerBuyShopItem(sold.ShopID, sold.ShopItemID, null, null));
        UIElitePassWindow window = _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()))!;
        Assert.False(IsPassMissionLocked());
        // The window opens again at the page on which it was left, so it goes back to the rewards
        // before it is closed.
        _game.Tap("TabRewards");
        Until(() => !_game.IsBlocked);
        _game.Close(window);

        _clock.Pass(TimeSpan.FromDays(28));
        // No Update follows the change of the clock here. With the earlier answers dropped, the
        // opening of the window has to ask again and is what finds the new season.
        _game.Do(ZClient.Instance!.ForgetAnswers);
        _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()));
        Until(() => _game.Windows.IsWindowOpened(ZDefine.WINDOW_PAGE_GUIDE_BROWSER_ELITE_PASS)); // over the window, not before it
        _game.Close(_game.Windows.TopWindow!);
        Assert.True(IsPassMissionLocked());

        // Besides answering, this turns the window to the daily missions and leaves it there. Only
        // cells on show count, since those of other pages belong to the same tree.
        bool IsPassMissionLocked()
        {
            Until(() => !_game.IsBlocked);
            _game.Tap("TabDaily");
            Until(() => !_game.IsBlocked);
            return window.Object.AllBelow<UIEliteMissionItem>().Any(cell => cell.Object.ActiveInHierarchy && cell.IsLocked);
        }
    }

    [Fact]
    public void A_new_days_missions_are_seen_also_when_the_window_opens_at_them()
    {
        _game.Run(() => ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0));
        _game.Run(ZUtility.InitHighlightInfo);
        UIElitePassWindow window = Open();
        // The child is what is switched on and off, not the highlight itself, and it is kept here
        // to be looked at also while the window is closed.
        SceneObject mark = _game.Find("TabDaily").AllBelow<UIHighlight>()[0].Object.Children[0];
        Until(() => mark.ActiveSelf);
        _game.Tap("TabDaily");
        Until(() => !mark.ActiveSelf);
        // The window is closed with the daily missions on show, so the second opening lands on
        // them without a tap on the tab. The mark of the new day has to go all the same.
        _game.Close(window);
        _clock.Pass(TimeSpan.FromDays(1));
        Update();
        _game.BeginDay();
        // The mark must be lit again first, or its absence after the opening would prove nothing.
        Until(() => mark.ActiveSelf);
        Open();
        Until(() => !mark.ActiveSelf);

        UIElitePassWindow Open()
        {
            UIElitePassWindow opened = _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(pass => pass.RefreshWindowInfo()))!;
            Until(() => !_game.IsBlocked);
            return opened;
        }
    }

    [Fact]
    public void Missions_that_change_while_they_are_shown_are_seen()
    {
        _game.Run(() => ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0));
        _game.Run(ZUtility.InitHighlightInfo);
        long tomorrow = Season.Resolve(_game.Run(ZClient.Instance!.SeasonInfo).SeasonID)!.DayRefresh;
        // Goes to one minute before the missions change: if three hours are left, the clock moves
        // on by 10,800 - 60 = 10,740 seconds. The window can then be opened on the old missions,
        // and 60 seconds more bring the new ones.
        _clock.Pass(TimeSpan.FromSeconds(tomorrow - ZClient.Instance!.ServerTime - 60));
        Update();
        _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(pass => pass.RefreshWindowInfo()));
        Until(() => !_game.IsBlocked);
        SceneObject mark = _game.Find("TabDaily").AllBelow<UIHighlight>()[0].Object.Children[0];
        _game.Tap("TabDaily");
        Until(() => !mark.ActiveSelf && !_game.IsBlocked);
        _clock.Pass(TimeSpan.FromSeconds(60));
        Update();
        Until(() => _game.Windows.TopWindow is UIFloatingWindow); // says that there are new missions
        _game.BeginDay(); // comes up to ten seconds later
        // Checked only after the new day has begun in the game, as that could light the mark again
        // for missions already on show.
        Assert.Equal(0, _game.Run(() => Highlight.Manager.Instance!.Check("Carrier.ElitePass.Mission.Day.New")));
    }

    [Fact]
    public void An_earlier_days_missions_come_when_the_computers_clock_is_set_back()
    {
        _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(pass => pass.RefreshWindowInfo()));
        Until(() => !_game.IsBlocked);
        // The day is now an earlier one, so a test for a later day alone would miss the change.
        _clock.Pass(TimeSpan.FromDays(-1));
        Update();
        _game.BeginDay();
        Until(() => _game.Windows.TopWindow is UIFloatingWindow); // says that there are new missions
    }

    [Fact]
    public void A_mission_of_no_certain_week_is_listed_in_each()
    {
        // The first week: the others are still to come.
        _clock.Pass(TimeSpan.FromDays(7 * (4 - Season.Resolve(ZClient.Account!.SeasonID)!.WeekIndex)));
        // The account must know the new season before its ID is resolved in the next line;
        // otherwise the mission would come from the old one.
        Update();
        CoreID mission = Season.Resolve(ZClient.Account!.SeasonID)!.WG![0];
        SeasonMission row = ZentorDocument.Instance!.SeasonMission[MissionEntity.Resolve(mission.ID)!.Template];
        long week = row.Week;
        try
        {
            // -1 means no certain week. The row belongs to the shared document, so the finally
            // block puts the old week back even if an assertion fails.
            row.Week = -1;
            UIElitePassWindow window = _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()))!;
            Until(() => !_game.IsBlocked);
            _game.Tap("TabWeekly");
            Until(() => !_game.IsBlocked);
            foreach (UIEliteWeeklyMissionButton tab in window.Object.AllBelow<UIEliteWeeklyMissionButton>())
            {
                _game.Tap(tab);
                _game.Wait(0.3);
                // A cell may hold the mission and still be hidden on another page, so it has to be
                // active as well.
                Assert.Contains(window.Object.AllBelow<UIEliteMissionItem>(),
                    cell => cell.EntityID == mission.ID && cell.Object.ActiveInHierarchy);
                Assert.False(_game.Shows("opens in")); // that would lie over the list
            }
        }
        finally
        {
            row.Week = week;
        }
    }

    [Fact]
    public void At_the_last_level_the_bar_is_full()
    {
        // Set in the client alone, without the server. With a score of 0 an ordinary level would
        // show an empty bar, so the full one can come only from being at level 30, the last.
        _game.Do(() => (ZClient.Account!.SeasonLV, ZClient.Account.SeasonScore) = (30, 0));
        UIElitePassWindow window = _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()))!;
        Assert.Equal(1, window.Object.AllBelow<UIImage>().First(image => image.Object.Name == "Fill").FillAmount);
    }

    [Fact]
    public void Mission_without_a_place_says_that_it_has_none_but_not_to_the_second_click_on_a_claim()
    {
        UIElitePassWindow window = _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()))!;
        Until(() => !_game.IsBlocked);
        // Two missions of the day play the parts: the first gets a condition that leads to no
        // place, the second is done and can be claimed.
        MissionEntity[] missions = [.. Season.Resolve(ZClient.Account!.SeasonID)!.DG!.Take(2).Select(id => MissionEntity.Resolve(id.ID)!)];
        SeasonMission row = ZentorDocument.Instance!.SeasonMission[missions[0].Template];
        MissisonConditionType condition = row.MissionCondition;
        try
        {
            row.MissionCondition = MissisonConditionType.McompleteWeeklyMission;
            missions[1].Value = int.MaxValue;
            _game.Tap("TabDaily");
            Until(() => !_game.IsBlocked);
            // The claim stays unfinished until this source is completed, which gives the test
            // control over what happens during it.
            var rewards = new TaskCompletionSource();
            window.Object.AllBelow<UIEliteMissionPage>().Single(page => page.Object.ActiveInHierarchy).SetOnClickAction(_ => rewards.Task);
            Tap("ButtonReceiveEnable");
            Tap("ButtonReceiveDisable"); // may have moved up to there
            // Leaves time for a message to appear, so that its absence means that the second click
            // was passed over and not that the check came too early.
            _game.Wait(1);
            Assert.IsNotType<UIFloatingWindow>(_game.Windows.TopWindow);
            _game.Do(rewards.SetResult);
            // With the claim over, the same button has to answer again.
            Tap("ButtonReceiveDisable");
            Until(() => _game.Windows.TopWindow is UIFloatingWindow);
            Assert.True(_game.Shows(LocalizationManager.Get(801000030)));
        }
        finally
        {
            row.MissionCondition = condition;
        }

        // Several cells have a button of the same name, so the first one on show is taken.
        void Tap(string name) =>
            _game.Tap(window.Object.AllBelow<UIButton>().First(button => button.Object.Name == name && button.Object.ActiveInHierarchy));
    }

    [Fact]
    public void Way_to_a_moment_that_asks_for_a_hand_is_kept_for_the_next_start()
    {
        _game.Run(() => ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0));
        _game.Servers.Patron.Endow(ZClient.Account!.ID.ID);
        Update();
        // Going to the place of this condition chooses a stage and saves it; the flag of the stage
        // is checked below to be sure that the right kind was chosen.
        _game.Run(() => MissionPlaces.Go(MissisonConditionType.Mqte));
        long stage = UICampaignWindow.GetStageSave();
        Assert.True(ZentorDocument.Instance!.Stages[stage].QTEFlag);
        // Drops what is held in memory. The stage read afterwards can then come only from what was
        // stored.
        _game.Do(GameData.Clear); // as the program's end does
        Assert.Equal(stage, UICampaignWindow.GetStageSave());
    }

    /// <summary>
    /// A level takes 100 points, so level 30 needs 29 x 100 = 2,900, and what goes beyond that in a
    /// whole season is cut off. With 10 days after today, level 25 stands for at least 2,400 points
    /// and fewer than 2,500.
    /// </summary>
    [Theory]
    [InlineData(27, 30)] // a whole season: 3,840 points, of which 2,900 are needed
    [InlineData(10, 25)]
    [InlineData(0, 17)] // with today's missions, and all of the week and the season
    public void Buyers_learn_how_far_the_pass_still_goes(int daysAfterToday, int level)
    {
        Season season = Season.Resolve(_game.Run(ZClient.Instance!.SeasonInfo).SeasonID)!;
        // The time of the end is in seconds and starts from the end of today: 10 days add 864,000,
        // and 0 means that the pass ends with today's missions.
        Assert.Equal(level, ZUtility.GetReachableSeasonLevel(season.DayRefresh + daysAfterToday * 24 * 60 * 60));
    }

    [Fact]
    public void Pass_does_not_count_on_drinks_that_no_pilot_wants_any_more()
    {
        // It takes all of them: a single pilot below the last star could still use drinks and
        // gifts.
        foreach (long pilot in ZentorDocument.Instance!.Wingmen.Keys)
            RaiseToLastStar(pilot);
        // WeekIndex counts from 0, so this leads to the first week of the next season: index 3
        // moves on by 7 days, index 0 by 28.
        _clock.Pass(TimeSpan.FromDays(7 * (4 - Season.Resolve(ZClient.Account!.SeasonID)!.WeekIndex))); // the first week
        Season season = Season.Resolve(_game.Run(ZClient.Instance!.SeasonInfo).SeasonID)!;
        Assert.Equal(16, ZUtility.GetReachableSeasonLevel(season.DayRefresh)); // 17 with three weekly tasks for drinks and gifts
    }

    [Fact]
    public void Growth_package_pays_for_the_levels_that_are_reached()
    {
        const long Package = 37000120, Offer = 38300002, LevelFifteen = 37100103, SixtyStones = 33720021;
        ElitePassReward row = ZentorDocument.Instance!.ElitePassReward[LevelFifteen];
        long reward = row.FreeRewardID;
        // Gives level 15 a free reward of 60 stones, which the tap on the free track below
        // collects.
        row.FreeRewardID = SixtyStones;
        Give(ZDefine.ITEM_STONE, 1000);
        _game.Servers.Patron.Endow(ZClient.Account!.ID.ID); // level 22
        Update();
        UIGrowthPackageWindow window =
            _game.Run(() => _game.Windows.OpenWindow<UIGrowthPackageWindow>(opened => opened.Assign(Package, Package, Offer)))!;
        // Taken after the gifts have arrived, so the sums below hold only the price of 300 and the
        // rewards.
        int stones = ZClient.Account.Stone;
        SceneObject buy = _game.Find("ButtonBuyPass");
        _game.Tap("Level3/pay/button"); // what is locked leads to the purchase, too
        Until(() => _game.Windows.IsWindowOpened(nameof(UIElitePassUnlockConfirmWindow)));
        Assert.True(_game.Shows("80 Duskstone"));
        Assert.False(_game.Shows(LocalizationManager.Get(ZDefine.LOCALIZATION_BUY_PASS))); // that is another one
        _game.Tap("ButtonBuy");
        Until(() => _game.Windows.IsWindowOpened(nameof(UIElitePassBuyConfirmWindow)));
        _game.Tap("UIElitePassBuyConfirmWindow/content/Image/ButtonConfirm");
        Until(() => !buy.ActiveInHierarchy && !_game.IsBlocked);
        // The same button as before the purchase now pays instead of offering, and brings the
        // first 60 stones.
        _game.Tap("Level3/pay/button"); // the button takes the first open reward
        Close(ZDefine.WINDOW_REWARD);
        Assert.Equal(stones - 300 + 60, ZClient.Account.Stone);
        _game.Tap("Level3/free/button"); // the levels before it have no reward on the free track
        Close(ZDefine.WINDOW_REWARD);
        Assert.Equal(stones - 300 + 60 + 60, ZClient.Account.Stone);
        _game.Tap("content/ButtonReceiveAll");
        Close(ZDefine.WINDOW_REWARD);
        // The rest of the paid track is 70 + 80 + 100 = 250 stones, so the player ends up 70 above
        // the start. The two rewards of 60 must not be paid again.
        Assert.Equal(stones - 300 + 60 + 60 + 70 + 80 + 100, ZClient.Account.Stone); // levels 5 to 20
        Assert.Empty(_game.Errors);
        _game.Close(window);
        row.FreeRewardID = reward; // the next test reads the same document
    }

    [Fact]
    public void A_server_that_names_endless_levels_is_not_asked_for_all_their_rewards()
    {
        const long Package = 37000120, Offer = 38300002;
        // These eight bytes replace those from ^16 to ^8 of the pass answer. With the one byte for
        // ownership, the four kept and the last eight, 21 bytes stand in place of 21, so the body
        // keeps its length and can still be read. Between the two numbers lie over four billion
        // steps.
        byte[] takenAndReached = [.. BitConverter.GetBytes(int.MinValue), .. BitConverter.GetBytes(int.MaxValue)];
        using var line = new FaultyLine(_game.Servers.LobbyAddress)
        {
            Answer = (id, body) => (NetEventID)id switch
            {
                // 1: the pass is owned. Its free track and the changes of the player, of which there are none, stay as they are.
                NetEventID.EVTID_GET_ACC_PASS_INFO_ACK => [.. body[..^21], 1, .. body[^20..^16], .. takenAndReached, .. body[^8..]],
                NetEventID.EVTID_OBTAIN_PASS_REWARD_ACK => [.. new byte[sizeof(RESULT)], .. body[sizeof(RESULT)..]], // yes
                _ => body,
            },
        };
        // The address has to be changed before the client connects again, as only then does its
        // traffic go through the line that alters the answers.
        _game.Servers.AnnouncedLobby = line.Address;
        _game.Run(ZClient.Instance!.Reconnect);
        Update();
        _game.Run(() => _game.Windows.OpenWindow<UIGrowthPackageWindow>(opened => opened.Assign(Package, Package, Offer)));
        _game.Tap("content/ButtonReceiveAll");
        Until(() => !_game.IsBlocked);
        // Eight requests went out for one tap, so their number does not follow the span that the
        // server named.
        Assert.Equal(8, line.Seen.Count(id => id == (int)NetEventID.EVTID_OBTAIN_PASS_REWARD));
    }

    [Fact]
    public void A_name_is_golden_until_its_pass_ends()
    {
        Give(ZDefine.ITEM_STONE, 1000);
        _game.EnterLobby();
        // The text in the lobby is kept, as its colour is compared both after the purchase and
        // after the end of the season.
        UIText name = Scenes.FindComponent<UIPlayerInfoBar>()!.Object.AllBelow<UIText>()[0];
        UIElitePassWindow window = _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()))!;
        Until(() => !_game.IsBlocked && _game.Find("Level1").Get<UIElitePassItem>()!.Free.IsOpen);
        _game.Tap(_game.Find("ButtonBuyPass").Rect);
        Until(() => _game.Windows.IsWindowOpened(nameof(UIElitePassBuyConfirmWindow)));
        _game.Tap("UIElitePassBuyConfirmWindow/content/Image/ButtonConfirm");
        Until(() => name.Colour == GoldName._COLOR_NAME_GOLD && !_game.IsBlocked);
        _game.Close(window);

        _clock.Pass(TimeSpan.FromDays(28));
        // No purchase or other action touches the name here: the new day alone has to take the
        // gold away.
        _game.BeginDay();
        Until(() => name.Colour != GoldName._COLOR_NAME_GOLD);
        Assert.Empty(_game.Errors);
    }

    /// <summary>
    /// The gift is made on the server, and the client knows of it only through the update that
    /// follows. A window that is already open still has to be refreshed.
    /// </summary>
    private void Give(long item, int count)
    {
        _game.Servers.Patron.Give(ZClient.Account!.ID.ID, item, count);
        Update();
    }

    /// <summary>
    /// The pilot has to be given first, because Single throws if the backpack doesn't hold exactly
    /// one with this ID. Stars count from 0, so a pilot with six entries in StarInfo gets 5.
    /// </summary>
    private void RaiseToLastStar(long id)
    {
        _game.Servers.Patron.Give(ZClient.Account!.ID.ID, id, 1);
        _game.Servers.Patron.Look(ZClient.Account.ID.ID, player =>
            player.All<WingmanEntity>(player.Account.WingmanBackpack).Single(pilot => pilot.Template == id).Star =
                ZentorDocument.Instance!.Wingmen[id].StarInfo.Count - 1);
        Update();
    }

    private void Update() => _game.Run(() => ZClient.Instance!.GetPlayerUpdate());

    /// <summary>
    /// The game runs on until the condition holds, and then for half a second more. What the
    /// condition saw may therefore have changed when this returns, so a state that lasts only a
    /// moment has to be caught inside the condition.
    /// </summary>
    private void Until(Func<bool> holds)
    {
        _game.Run(() => Wait.Until(holds));
        _game.Wait(0.5); // a window takes taps only after its opening movement
    }

    /// <summary>
    /// Waits for the window before looking it up, so the lookup has one to find. A reward that
    /// never appears fails the test here.
    /// </summary>
    private void Close(string reward)
    {
        Until(() => _game.Windows.IsWindowOpened(reward));
        _game.Close(_game.Windows.FindWindow(reward)!);
    }
}
