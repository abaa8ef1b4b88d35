using System.Numerics;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Services;
using Zentor.Game.Tutorial;
using Zentor.Game.Ui;
using Zentor.Game.Windows;
using Zentor.Networking;

namespace Zentor.Game.Tests.Windows;

public sealed class LobbyTests
{
    [Fact]
    public void Losses_are_shown_at_once_and_gains_when_their_window_has_closed()
    {
        using var game = new StartedGame();
        game.EnterLobby();
        game.Do(() => Spend(500));
        game.WaitFor("1,500");
        game.Do(() => Spend(-1500));
        game.Play(1);
        Assert.NotNull(HeadlessGame.FindText("1,500"));
        game.Do(() => new ZentorEventWindowClosedArgs("UIRewardWindow", false).SendEvent());
        game.WaitFor("3,000");
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_tap_before_the_first_page_is_there_leads_to_the_page_that_it_meant()
    {
        using var game = new StartedGame();
        game.Tap("Sign In as Guest");
        ZMonitor.Lockable held = default;
        game.Do(() => held = ZMonitor.TryEnter(ZDefine.LOCKER_KEY_UI_INTERACTABLE)); // as a tap does that was the last one elsewhere
        game.Tap("Click to start");
        game.WaitFor(() => ModuleManager.Module is ZLobbyModule && !ModuleManager.Instance!.Loading);
        game.Do(LeaveTabsFree);
        game.Tap("Base");
        game.Do(held.Dispose);
        WaitForPage(ZLobbyModule.LobbyPage.Base);
        game.WaitForLobby();
        game.Play(1);
        Assert.Null(Scenes.Find("Hangar001")); // the former page is gone
        game.Tap("Hangar");
        game.Tap("Shop", atOnce: true); // the hangar is still on its way
        WaitForPage(ZLobbyModule.LobbyPage.Shop);
        Assert.Empty(game.Errors);

        void WaitForPage(ZLobbyModule.LobbyPage page) => game.WaitFor(() => ZLobbyModule.Instance?.CurrentPageIndex == (int)page);
    }

    /// <summary>A flight's last button lies where the lobby has a tab. Whoever has moved on to a tab meanwhile means it.</summary>
    [Theory]
    [InlineData("Carrier", false)]
    [InlineData("Base", true)]
    public void A_click_that_goes_on_where_the_last_one_was_before_the_lobby_opens_no_page(string last, bool isMeant)
    {
        using var game = new StartedGame();
        game.EnterLobby();
        game.Tap("Carrier");
        Vector2 place = Pointers.Position;
        game.WaitFor(() => ZLobbyModule.Instance is { CurrentPageIndex: (int)ZLobbyModule.LobbyPage.Carrier, IsBusy: false });
        game.Tap(last);
        Input.Post(new InputEvent(InputKind.PointerMove, 0, place));
        ComeBack(game);
        Click();
        if (!isMeant)
        {
            game.Play(2);
            Assert.Equal((int)ZLobbyModule.LobbyPage.Hangar, ZLobbyModule.Instance!.CurrentPageIndex);
            // On a busy machine the servers' news may take longer than these two seconds, and the lobby rests only then.
            for (int i = 0; i < 5 && ZLobbyModule.Instance.CurrentPageIndex != (int)ZLobbyModule.LobbyPage.Carrier; i++)
            {
                game.WaitFor(() => ZClient.Instance!.Unanswered == 0 && ZLobbyModule.Instance is { IsBusy: false });
                game.Play(2);
                Click();
            }
        }

        game.WaitFor(() => ZLobbyModule.Instance!.CurrentPageIndex == (int)ZLobbyModule.LobbyPage.Carrier);
        Assert.Empty(game.Errors);

        void Click()
        {
            Input.Post(new InputEvent(InputKind.PointerDown, 0, place));
            Input.Post(new InputEvent(InputKind.PointerUp, 0, place));
            game.Play(0.1);
        }
    }

    /// <summary>A letter of the lessons says "Click to go on". Whoever clicks on a tab meanwhile gets its page.</summary>
    [Fact]
    public void A_click_that_closes_a_letter_where_the_last_one_was_before_the_lobby_opens_no_page()
    {
        using var game = new StartedGame();
        game.EnterLobby();
        game.Tap("Carrier");
        game.WaitFor(() => ZLobbyModule.Instance is { CurrentPageIndex: (int)ZLobbyModule.LobbyPage.Carrier, IsBusy: false });
        ComeBack(game);
        CloseLetterAt("Carrier");
        game.Play(2);
        Assert.Equal((int)ZLobbyModule.LobbyPage.Hangar, ZLobbyModule.Instance!.CurrentPageIndex);
        CloseLetterAt("Base");
        game.WaitFor(() => ZLobbyModule.Instance!.CurrentPageIndex == (int)ZLobbyModule.LobbyPage.Base);

        void CloseLetterAt(string tab)
        {
            Task letter = Task.CompletedTask;
            game.Do(() => letter = GuideManager.Instance!.Run(new GuideUnit("test", "<GuideUnit><Lead textID='842000001'/></GuideUnit>")));
            game.WaitFor(() => ClickableMask.IsShown);
            game.Play(1);
            game.Tap(tab);
            game.WaitFor(() => letter.IsCompleted);
        }
    }

    [Fact]
    public void The_calendar_waits_for_the_window_that_a_tap_on_the_last_lesson_opens()
    {
        using var game = new StartedGame();
        game.Tap("Sign In as Guest");
        game.Tap("Click to start");
        game.WaitFor(() => ZClient.Account != null);
        game.Do(() => ZClient.Account!.Tutorial_Steps = 80);
        game.WaitFor(() => ClickableMask.IsShown);
        ZMonitor.Lockable opening = default;
        game.Do(() => opening = ZMonitor.TryEnter(ZDefine.LOCKER_KEY_UI_INTERACTABLE));
        game.Do(() => ClickableMask.Instance!.OnPointerClick(new PointerEvent()));
        game.Play(2);
        Assert.False(UIWindowManager.Instance!.IsWindowOpened(nameof(UIDailyWindow)));
        game.Do(opening.Dispose);
        game.Play(2);
        Assert.True(UIWindowManager.Instance.IsWindowOpened(nameof(UIDailyWindow)));
    }

    [Fact]
    public void Lessons_are_over_with_the_first_boss_once_the_next_chapter_and_the_free_parcel_are_seen()
    {
        const long First = 20000101, FirstBoss = 20000105;
        const int BeforeTheParcel = 56;
        using var game = new StartedGame();
        game.Tap("Sign In as Guest");
        game.WaitFor("Click to start");
        game.Patron.Look(SaveManager.GetInt64(ZDefine.KEY_GAME_ACCOUNT_ACCOUNT_ID), player =>
        {
            player.Account.Tutorial_Steps = BeforeTheParcel;
            for (long stage = First; stage <= FirstBoss; stage++)
                player.Records[Server.State.Record.StageWins, stage] = 1;
            return true;
        });
        game.Tap("Click to start");
        game.WaitFor("Chapter 2 is open!");
        game.WaitFor("There's a parcel nobody fetched");
        game.Tap("Shop");
        game.WaitFor("Open this one");
        game.Tap("free now");
        game.WaitFor(() => UIWindowManager.Instance!.IsWindowOpened(ZDefine.WINDOW_MALL_REWARD));
        game.Play(2);
        Assert.False(ClickableMask.IsShown);
        game.Tap("OK");
        game.WaitFor("Lessons over.");
        game.Do(() => ClickableMask.Instance!.OnPointerClick(new PointerEvent()));
        game.WaitFor(GameTools.IsGuideFinished);
        game.WaitForLobby();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_calendar_waits_for_the_page_that_a_quick_tap_opens_and_for_the_window_that_leads_back()
    {
        using var game = new StartedGame();
        game.Tap("Sign In as Guest");
        game.Tap("Click to start");
        game.WaitFor(() => ZClient.Account != null);
        game.Do(() => ZClient.Account!.Tutorial_Steps = ZDefine.GUIDE_FINISHED_STEP);
        game.WaitFor(() => ZLobbyModule.Instance != null);
        game.Do(() => ZLobbyModule.Instance!.ActivateLoadingMask(true));
        game.Play(2);
        Assert.False(UIWindowManager.Instance!.IsWindowOpened(nameof(UIDailyWindow)));
        game.Do(() =>
        {
            ModuleManager.Instance!.Loading = true;
            ZLobbyModule.Instance!.ActivateLoadingMask(false);
        });
        game.Play(2);
        Assert.False(UIWindowManager.Instance.IsWindowOpened(nameof(UIDailyWindow)));
        game.Do(() => ModuleManager.Instance!.Loading = false);
        game.Play(2);
        Assert.True(UIWindowManager.Instance.IsWindowOpened(nameof(UIDailyWindow)));
    }

    [Theory]
    [InlineData(ZLobbyModule.LobbyPage.Mission, ZDefine.KEY_SHORTCUT_MISSION_PAGE,
        (int)UILobbyMissionPage.UISubPageType.Campaign, ZDefine.WINDOW_CAMPAIGN)]
    [InlineData(ZLobbyModule.LobbyPage.Mission, ZDefine.KEY_SHORTCUT_MISSION_PAGE,
        (int)UILobbyMissionPage.UISubPageType.Endless, ZDefine.WINDOW_ACTIVITY_WINDOW_SIMPLE_LEADERBOARD)]
    [InlineData(ZLobbyModule.LobbyPage.Mission, ZDefine.KEY_SHORTCUT_MISSION_PAGE,
        (int)UILobbyMissionPage.UISubPageType.PVP, ZDefine.WINDOW_PVP)]
    // After a defeat.
    [InlineData(ZLobbyModule.LobbyPage.Base, ZDefine.KEY_SHORTCUT_BASE_PAGE,
        (int)UILobbyBarPage.UISubPageType.WingmanTraining, ZDefine.WINDOW_PILOT_TRAINING)]
    public void Whoever_comes_home_from_a_flight_sees_first_where_the_way_leads(
        ZLobbyModule.LobbyPage page, string key, int part, string window)
    {
        using var game = new StartedGame(rules: design => design.SystemUnlock[ZDefine.SYSTEM_UNLOCK_ID_PVP].UnlockID = 0);
        game.EnterLobby();
        game.Do(() =>
        {
            GameData.SetData(ZDefine.KEY_SHORTCUT_PAGE, (int)page);
            GameData.SetData(key, part);
            ModuleManager.Instance!.LoadModule("Lobby");
        });
        game.WaitFor(() =>
        {
            ZClient.Instance!.SetCacheDirty(ZClient.ActivitiesCache); // the endless run has to wait for an answer
            return UIWindowManager.Instance is { Opening: > 0 };
        });
        game.Do(() =>
        {
            Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Escape)); // would close it unseen
            RectTransform tab = UIPageButtonBar.Instance!.Object.GetBelow<UIToggle>()!.Rect;
            Vector3 middle = tab.ToWorld(new Vector3(tab.Area.Centre, 0));
            Input.Post(new InputEvent(InputKind.PointerDown, 0, new Vector2(middle.X, middle.Y))); // would lead on to that page
        });
        game.WaitFor(() => ModuleManager.Module is ZLobbyModule && !ModuleManager.Instance!.Loading);
        Assert.True(UIWindowManager.Instance!.FindWindow(window) is { Object.ActiveSelf: true });
        game.Play(1);
        Assert.True(UIWindowManager.Instance.IsWindowOpened(window));
    }

    [Fact]
    public void Escape_sounds_like_the_button_that_leads_back()
    {
        using var game = new StartedGame();
        game.EnterLobby();
        game.Tap("Aircraft");
        game.Play(2);
        Escape(); // to the hangar's first page
        game.Tap("Mission");
        game.WaitFor(() => ZLobbyModule.Instance is { IsBusy: false, CurrentPageIndex: (int)ZLobbyModule.LobbyPage.Mission });
        game.Do(() => ZLobbyModule.Instance!.Pages.AllBelow<UILobbyMissionPage>(includeInactive: false)
            .Single().EnterMenu(UILobbyMissionPage.UISubPageType.Campaign));
        game.Play(2);
        Escape(); // from the chapters to the menu
        Assert.Empty(game.Errors);

        void Escape()
        {
            game.Do(() => Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Escape)));
            game.Play(0.1);
            Assert.Contains(Scenes.Persistent.Roots, root => root.Get<AudioSource>()?.Clip?.Name == "panel-close");
            game.Play(1);
        }
    }

    [Theory]
    [InlineData(ZDefine.LOCKER_KEY_MALL_PURCHASE)]
    [InlineData(ZDefine.LOCKER_KEY_LOBBY_INIT)]
    public void Escape_doesnt_ask_about_closing_the_game_while_news_is_on_its_way(string news)
    {
        using var game = new StartedGame();
        game.EnterLobby();
        game.Tap("Shop");
        game.WaitFor(() => ZLobbyModule.Instance is { IsBusy: false, CurrentPageIndex: (int)ZLobbyModule.LobbyPage.Shop });
        ZMonitor.Lockable coming = default;
        game.Do(() => coming = ZMonitor.TryEnter(news));
        Assert.False(Asks());
        game.Do(coming.Dispose);
        game.Play(1); // a quick second press never asks
        Assert.True(Asks());

        bool Asks()
        {
            game.Do(() => Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Escape)));
            game.Play(1);
            return UIWindowManager.Instance!.TopWindow is UIMessageWindow;
        }
    }

    [Fact]
    public void Escape_and_tabs_between_two_news_lead_nowhere()
    {
        using var game = new StartedGame();
        game.EnterLobby();
        game.Tap("Mission");
        game.WaitFor(() => ZLobbyModule.Instance is { IsBusy: false, CurrentPageIndex: (int)ZLobbyModule.LobbyPage.Mission });
        UILobbyMissionPage page = null!;
        game.Do(() =>
        {
            page = ZLobbyModule.Instance!.Pages.AllBelow<UILobbyMissionPage>(includeInactive: false).Single();
            page.EnterMenu(UILobbyMissionPage.UISubPageType.Campaign);
            ZLobbyModule.Instance.Object.AllBelow<UIImage>(includeInactive: true)
                .Single(image => image.Object.Name == "BetweenNews").Object.SetActive(true);
        });
        game.Play(2);
        game.Do(() => Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Escape)));
        game.Play(1);
        Assert.True(page.IsGameObjectMenusActive((int)UILobbyMissionPage.UISubPageType.Campaign));

        UIToggle tab = UIPageButtonBar.Instance!.Object.GetBelow<UIToggle>()!;
        game.Do(NetworkConnecting.Instance!.Show); // the next news is asked for
        game.Play(1);
        game.Do(() =>
        {
            Vector3 middle = tab.Rect.ToWorld(new Vector3(tab.Rect.Area.Centre, 0));
            Input.Post(new InputEvent(InputKind.PointerDown, 0, new Vector2(middle.X, middle.Y)));
        });
        game.Play(0.1);
        Assert.False(tab.IsOn);
    }

    [Fact]
    public void Escape_on_the_way_to_a_page_doesnt_ask_about_closing_the_game()
    {
        using var game = new StartedGame();
        game.EnterLobby();
        game.Tap("Shop");
        game.Do(() => Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Escape)));
        game.WaitFor(() => ZLobbyModule.Instance is { IsBusy: false, CurrentPageIndex: (int)ZLobbyModule.LobbyPage.Shop });
        game.Play(1);
        Assert.IsType<UIMallWindow>(UIWindowManager.Instance!.TopWindow);
    }

    [Fact]
    public void A_tap_on_what_is_locked_says_how_it_opens_and_leads_nowhere()
    {
        using var game = new StartedGame();
        game.EnterLobby();
        game.Tap("Base");
        game.Tap("Unlocks at player Lv.3");
        game.WaitFor(() => UIWindowManager.Instance!.IsWindowOpened(ZDefine.WINDOW_FLOATING));
        game.Play(2);
        Assert.False(UIWindowManager.Instance!.IsWindowOpened(ZDefine.WINDOW_DEPLOYMENT));
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(ZDefine.WINDOW_CAMPAIGN, UILobbyMissionPage.UISubPageType.Campaign)]
    [InlineData(ZDefine.WINDOW_TRYOUT, UILobbyMissionPage.UISubPageType.Menu)] // in a scene of its own
    public void The_profile_leads_back_to_where_it_was_opened(string covering, UILobbyMissionPage.UISubPageType expected)
    {
        using var game = new StartedGame();
        game.EnterLobby();
        game.Tap("Mission");
        game.WaitFor(() => ZLobbyModule.Instance!.CurrentPageIndex == (int)ZLobbyModule.LobbyPage.Mission && !ZLobbyModule.Instance.IsBusy);
        UILobbyMissionPage page = ZLobbyModule.Instance!.Pages.AllBelow<UILobbyMissionPage>(includeInactive: false).Single();
        game.Do(() =>
        {
            GameData.SetData(ZDefine.KEY_SHORTCUT_MISSION_GO_CAMPAIGN, true); // straight to the map
            if (covering == ZDefine.WINDOW_CAMPAIGN)
                page.EnterMenu(UILobbyMissionPage.UISubPageType.Campaign);
            else
                page.EnterTestingTryout(ZentorDocument.Instance!.StageTryout.Keys.Min());
        });
        WaitForWindow(covering);
        game.Do(() => ZUtility.Open<UIPlayerInfoWithoutTitleBar>());
        WaitForWindow(ZDefine.WINDOW_PLAYER_INFO_WITHOUT_TITLE_BAR);
        GoBack();
        Assert.Equal(covering, UIWindowManager.Instance!.TopWindow?.WindowName);
        GoBack();
        Assert.Equal((false, true), (UIWindowManager.Instance!.HasWindowOpened, page.IsGameObjectMenusActive((int)expected)));
        Assert.NotNull(Scenes.Find("WarRoom001"));
        Assert.Empty(game.Errors);

        void WaitForWindow(string name) =>
            game.WaitFor(() => UIWindowManager.Instance!.IsWindowOpened(name) && !ZLobbyModule.Instance!.IsBusy);

        void GoBack()
        {
            game.Do(() => UIWindowManager.Instance!.TopWindow!.GoBack().Forget());
            game.Play(2);
        }
    }

    [Fact]
    public void The_endless_run_counts_down_to_the_days_results_and_without_a_race_tells_of_itself()
    {
        using var game = new StartedGame();
        game.EnterLobby();
        Design.Activity run = ZentorDocument.Instance!.Activity.Values.Single(row => row.ActivityType.StageEnable?.ID is [20100001]);
        long race = run.ActivityLeaderboard;
        try
        {
            run.ActivityLeaderboard = 0;
            game.Tap("Mission");
            game.WaitFor("Results in ");
            game.WaitFor(() => !ZLobbyModule.Instance!.IsBusy);
            UILobbyMissionPage page = ZLobbyModule.Instance!.Pages.AllBelow<UILobbyMissionPage>(includeInactive: false).Single();
            game.Do(() => page.EnterMenu(UILobbyMissionPage.UISubPageType.Endless));
            game.WaitFor(() => page.IsGameObjectMenusActive((int)UILobbyMissionPage.UISubPageType.Endless));
            Assert.All(Scenes.Find("WarRoom001")!.Roots, room => Assert.False(room.ActiveSelf)); // nobody sees it, and its hum would go on
            game.Play(1);
            game.Tap("Get Ready");
            game.WaitFor(() => UIWindowManager.Instance!.IsWindowOpened(ZDefine.WINDOW_FORMATION));
            Assert.Equal(20100001, GameData.GetData(ZDefine.KEY_GAME_STAGE_ID, 0L));
            Assert.Empty(game.Errors);
        }
        finally
        {
            run.ActivityLeaderboard = race;
        }
    }

    [Fact]
    public void What_a_watched_advert_earned_is_shown_at_the_next_visit_after_the_page_that_a_quick_tap_opens()
    {
        const long Stage = 20000101;
        using var game = new StartedGame(rules: design => design.Stages[Stage].ADReward = design.Stages[Stage].FirstReward);
        game.EnterLobby();
        Assert.True(game.Run(() => ZClient.Instance!.StageEnter(Stage, EFleetType.EFleetType_FleetMain, 0)).Succeed());
        Assert.NotEmpty(
            game.Run(() => ZClient.Instance!.StageResult(Stage, EFleetType.EFleetType_FleetMain, 0, 0, 1, 1, 1, 0, 0, null)).AdReward);
        int stones = ZClient.Account!.Stone;
        game.Do(() =>
        {
            SaveManager.SetBool(ZDefine.KEY_WATCH_AD_SUCCESS, true);
            ModuleManager.Instance!.LoadModule("Lobby");
        });
        game.WaitFor(() =>
        {
            if (SaveManager.GetBool(ZDefine.KEY_WATCH_AD_SUCCESS))
                return false;
            ZLobbyModule.Instance!.ActivateLoadingMask(true); // the tap came while the servers were asked
            return true;
        });
        game.Play(2);
        Assert.False(UIWindowManager.Instance!.IsWindowOpened("UIRewardWindow"));
        game.Do(() => ZLobbyModule.Instance!.ActivateLoadingMask(false));
        game.WaitFor(() => UIWindowManager.Instance.IsWindowOpened("UIRewardWindow"));
        Assert.NotNull(HeadlessGame.FindText("Extra Reward"));
        Assert.NotNull(HeadlessGame.FindText($"{stones}")); // the bar counts the reward up only after the window has closed
        game.Tap("OK");
        game.WaitFor($"{ZClient.Account.Stone}");
        game.WaitFor(() => !ZMonitor.Exist(ZDefine.LOCKER_KEY_LOBBY_INIT));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_arenas_pay_names_the_places_that_earned_it()
    {
        using var game = new HeadlessGame();
        string[] words = [.. new[] { 2, 1, 0 }.Select(rise => ZUtility.GetPVPDailyRankRewardMsg(1, rise))];
        Assert.Collection(words,
            top => Assert.Contains("places 1 to 3 ", top),
            next => Assert.Contains("places 4 to 8 ", next),
            rest => Assert.Contains("places 9 to 20 ", rest));
    }

    [Fact]
    public void Whoever_restarts_twice_finds_a_title_that_takes_a_tap()
    {
        using var game = new StartedGame();
        game.EnterLobby();
        game.Do(ZUtility.RestartGame);
        game.Play(0.2);
        game.Do(ZUtility.RestartGame);
        game.WaitFor(() => ModuleManager.Module is ZLoginModule { Loaded: true });
        game.Tap("Click to start");
        game.WaitFor("Frontline fighter");
    }

    [Fact]
    public void A_restart_while_the_lobby_loads_leaves_no_notes_for_the_next_one()
    {
        using var game = new StartedGame();
        game.Tap("Sign In as Guest");
        game.Tap("Click to start");
        game.WaitFor(() => ModuleManager.Instance!.Loading);
        game.Do(ZUtility.RestartGame);
        game.WaitFor(() => ModuleManager.Module is ZLobbyModule);
        game.WaitFor(() => ModuleManager.Module is ZLoginModule { Loaded: true });
        Assert.False(GameData.HasData(ZDefine.KEY_NOTIFICATION_CHECK_ONCE_DONE)); // or that visit would have no reminders
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Nothing_signs_in_again_while_the_transfer_code_is_shown()
    {
        using var game = new StartedGame();
        game.EnterLobby();
        game.Do(() => ZUtility.Open<UIOptionAccountDataTransmissionGenerateWindow>());
        game.WaitFor(() => UIWindowManager.Instance!.TopWindow is UIOptionAccountDataTransmissionGenerateWindow { Performing: false });
        game.Tap(LocalizationManager.Get(800720021));
        game.WaitFor(() => ZClient.Account == null);
        game.Play(65); // the lobby updates the player once a minute
        game.Do(() => new ZentorEventArgs(EGameEvent.DAY_CHANGED).SendEvent());
        game.Play(5);
        Assert.False(ZClient.Instance!.Connected);
        Assert.False(MessageBox.Instance!.Object.ActiveSelf);
        Assert.IsType<UIOptionAccountDataTransmissionDisplayWindow>(UIWindowManager.Instance!.TopWindow);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_remembered_sign_in_counts_from_the_first_login_on()
    {
        QVFacebook.Service = new TestAccount();
        try
        {
            using var game =
                new StartedGame(() => SaveManager.SetString(ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_AUTHTYPE, nameof(AuthType.Facebook)));
            game.WaitFor("Click to start");
            Assert.True(QvSocialAuth.Authenticated);
        }
        finally
        {
            QVFacebook.Service = null;
        }
    }

    [Theory]
    [InlineData(4711)]
    [InlineData(1)] // the same number on another server
    public void Another_player_on_this_device_finds_only_its_own_settings_and_so_does_the_last_one(long number)
    {
        const string Last = "SOMEBODY";
        using var game = new StartedGame(() =>
        {
            SaveManager.SetInt64(ZDefine.KEY_GAME_ACCOUNT_ACCOUNT_ID, number);
            SaveManager.SetString(ZDefine.KEY_GAME_ACCOUNT_SHOW_ID, Last);
            SaveManager.SetInt(ZDefine.KEY_LAST_SELECT_CHAPTER, 3);
            SaveManager.SetFloat(Defines.SAVE_BGM_VOLUMN, 0.25f);
            GameData.SetData("left", 1);
        });
        game.WaitFor("Click to start"); // a player with an account isn't asked how to sign in
        Assert.Equal((0.25f, false, false),
            (SaveManager.GetFloat(Defines.SAVE_BGM_VOLUMN), SaveManager.HasKey(ZDefine.KEY_LAST_SELECT_CHAPTER), GameData.HasData("left")));
        Assert.NotEqual(Last, SaveManager.GetString(ZDefine.KEY_GAME_ACCOUNT_SHOW_ID));
        ZDataCache.ClearPrefs(); // signs out
        ZDataCache.ChangePlayer(null, Last);
        Assert.Equal(3, SaveManager.GetInt(ZDefine.KEY_LAST_SELECT_CHAPTER));
    }

    [Theory]
    [InlineData("")]
    [InlineData("A." + ZDefine.KEY_NETWORK_RCODE + "@friend:7001")] // would leave a sign-in for another server
    public void Nothing_stays_of_a_player_whatever_ID_a_server_gave(string id)
    {
        SaveManager.Store = new Preferences();
        SaveManager.SetInt(ZDefine.KEY_LAST_SELECT_CHAPTER, 3);
        ZDataCache.ChangePlayer(id, "A");
        Assert.StartsWith("Aside.", Assert.Single(SaveManager.Store.Keys));
    }

    [Theory]
    [InlineData("03:59:55", "04:00:05", 4, true)]
    [InlineData("04:00:05", "04:00:15", 4, false)]
    [InlineData("04:00:00", "04:00:10", 4, false)]  // the check at the very moment was already the new day's
    [InlineData("00:00:00", "03:59:59", 4, false)]
    [InlineData("-01:00:00", "09:00:00", 4, true)]  // the machine slept over it
    [InlineData("-00:00:05", "00:00:05", 0, true)]
    [InlineData("09:00:00", "-09:00:00", 4, true)]  // the clock had been ahead
    public void A_day_changes_once_at_its_hour(string previous, string now, int hour, bool expected)
    {
        long midnight = new DateTimeOffset(2026, 3, 1, 0, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();
        Assert.Equal(expected, ZDayChangedNotifier.HasChanged(midnight + Seconds(previous), midnight + Seconds(now), hour));
    }

    private static long Seconds(string time) => (long)TimeSpan.Parse(time).TotalSeconds;

    private static void Spend(int coins)
    {
        ZClient.Account!.Coin -= coins;
        new ZentorEventResourceChangedArgs().SendEvent();
    }

    /// <summary>As after a flight.</summary>
    private static void ComeBack(StartedGame game)
    {
        game.Do(LeaveTabsFree);
        game.Do(() => ModuleManager.Instance!.LoadModule(ZDefine.MODULE_LOBBY));
        game.WaitFor(() => ModuleManager.Instance!.Loading);
        game.WaitFor(() => !ModuleManager.Instance!.Loading && ZLobbyModule.Instance is { CurrentPageIndex: >= 0, IsBusy: false });
    }

    /// <summary>No calendar comes up over them, nor do flyers.</summary>
    private static void LeaveTabsFree()
    {
        ZentorDocument.Instance = ZentorDocument.Instance!.Clone(); // a copy, since the next test reads the same document
        Design.GameConfig config = ZentorDocument.Instance.GameConfigs;
        config.LoginRewardNewbieCount = 0;
        config.LoginRewardRepeatCount = 0;
        GameData.SetData(ZDefine.KEY_ACTIVITY_AD_SHOWED, true);
    }
}
