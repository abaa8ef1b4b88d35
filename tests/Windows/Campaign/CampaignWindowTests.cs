/*
 * Plays the campaign map on a headless game and checks which stop is chosen, what is locked, which
 * message appears and where the way leads after a win or a story. A test first builds up progress,
 * by flying through the client or by writing to the server's records, then sets the saved choices
 * and only then opens the map, which reads them. Much of what follows on the map is animated and
 * guarded by named locks in ZMonitor, so tests wait for those locks to go, or hold the lobby's
 * lock themselves to keep the map waiting. Game, saved settings and account are shared by all
 * steps of a test.
 */
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Tutorial;
using Zentor.Networking;
using Record = Zentor.Server.State.Record;

namespace Zentor.Windows.Tests.Campaign;

public sealed class CampaignWindowTests : IDisposable
{
    /// <summary>
    /// On the map the order is First, Story, Second, Third, although the story's ID comes from
    /// another range: a win on First leads to Story, and the story leads to Second. Hard is no
    /// stage but the ID of a system unlock.
    /// </summary>
    private const long First = 20000101, Story = 20100131, Second = 20000102, Third = 20000103, End = 20100135, Hard = 41010120;

    private readonly HeadlessGame _game = new();

    public CampaignWindowTests()
    {
        _game.SignIn();
        // Chapter and difficulty are read from the saved settings, so without these two lines the
        // stops named in the tests might belong to another map.
        SaveManager.SetInt(ZDefine.KEY_LAST_SELECT_CHAPTER, 1);
        SaveManager.SetInt(ZDefine.KEY_LAST_SELECT_STAGE_SUBTYPE, (int)Design.StageSubType.Tier1);
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_new_player_may_fly_the_first_stage_and_look_at_the_others()
    {
        GameData.SetData("Game.Stage.Difficulty 1", 3); // another player got further on this device
        UICampaignWindow window = Open();
        Assert.Equal(First, window.SelectedStageItem!.GetCurrentStgaeID());
        Assert.True(window.SelectedStageItem.IsUnlocked);

        // A locked stop can still be looked at: it becomes the selected one, but stays locked.
        _game.Tap("Stop3");
        _game.Wait(1);
        Assert.Equal(20000103, window.SelectedStageItem.GetCurrentStgaeID());
        Assert.False(window.SelectedStageItem.IsUnlocked);
        _game.TapText("Hard");
        _game.Run(() => Wait.Until(() => _game.Shows("Clear the easier difficulty first.")));
        _game.Wait(3); // taps are ignored while a message appears or disappears
        _game.Tap("FormationButton");
        _game.Run(() => Wait.Until(() => _game.Shows("Clear 1-1 first.")));
        // The refused tap on "Hard" must not have switched the stop to its ID on the other
        // difficulty.
        Assert.Equal(20000103, window.SelectedStageItem.GetCurrentStgaeID());
        Assert.Empty(_game.Errors);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_chapter_that_opens_during_the_lessons_has_no_padlock(bool isOpen)
    {
        ZClient.Account!.Tutorial_Steps = 69;
        // The card is made straight from its template, without a campaign window, so the padlock
        // depends only on the data assigned and on the account's tutorial steps.
        UIChapterTesselGridItem card = _game.Start(() => Assets.Find<Template>("campaign/Chapter")!.Instantiate<UIChapterTesselGridItem>());
        _game.Do(() => card.Assign(new ZChapterGridItemData { ChapterID = 2, IsUnlocked = isOpen }));
        _game.Wait(0.5);
        Assert.Equal(!isOpen, card.Object.GetBelow<UISystemLocker>() != null);
    }

    /// <summary>
    /// Between 1-1 and 1-2 lies an unheard story. The message for the third stop must name the
    /// flight 1-2, not that story. With nothing won, the same stop names 1-1.
    /// </summary>
    [Fact]
    public void A_locked_stage_names_the_flight_that_opens_it_also_while_a_story_waits()
    {
        Win(First);
        Open();
        _game.Wait(1);
        _game.Tap("Stop3");
        _game.Wait(1);
        _game.Tap("FormationButton");
        _game.Run(() => Wait.Until(() => _game.Shows("Clear 1-2 first.")));
    }

    [Fact]
    public void The_map_opens_at_a_stop_that_can_be_flown_whichever_was_looked_at_last()
    {
        UICampaignWindow window = Open();
        _game.Tap("Stop3");
        _game.Wait(1);
        _game.Close(window);
        // The test goes on reading the first reference, so it relies on a closed window being used
        // again. That is also how a leftover choice of Stop3 could show up here.
        Open();
        _game.Wait(1);
        Assert.Equal(First, window.SelectedStageItem!.GetCurrentStgaeID());
    }

    [Fact]
    public void Whoever_comes_back_from_a_flight_is_on_the_way_to_the_next_only_after_choosing_it()
    {
        Win(First);
        // With isReturn the map doesn't count as a step towards a flight until a stop is tapped.
        // Opened without it, it does so at once.
        UICampaignWindow window = Open(isReturn: true);
        Assert.False(window.LeadsToFlight);
        _game.Tap("Stop3");
        _game.Wait(1);
        Assert.True(window.LeadsToFlight);
        _game.Close(window);
        Assert.True(Open().LeadsToFlight);
    }

    [Fact]
    public void The_map_seen_last_is_gone_while_the_next_one_loads()
    {
        UICampaignWindow window = Open();
        _game.Close(window);
        window.PrepareContentScale();
        Assert.DoesNotContain(window.Object.AllBelow<UIChapterMap>(), map => map.Object.ActiveInHierarchy);
        window.RestoreContentScale();
    }

    [Fact]
    public void A_map_that_has_forgotten_where_it_was_opened_can_be_left()
    {
        UICampaignWindow window = Open();
        // Nothing told the window where it was opened from, so going back can only mean closing
        // it, and no window may be left.
        _game.Run(window.GoBack);
        Assert.False(_game.Windows.HasWindowOpened);
    }

    [Fact]
    public void A_difficulty_whose_turn_has_come_says_which_level_it_waits_for()
    {
        // The five flights of the chapter, 20000101 to 20000105. With them won the easier
        // difficulty is cleared, and only the player's level still keeps "Hard" shut.
        for (long stage = First; stage <= First + 4; stage++)
            Win(stage);
        Open();
        // The way to the last stage opens first.
        _game.Run(() => Wait.While(() => _game.IsBlocked || ZMonitor.Exist(ZDefine.LOCKER_KEY_PLAY_GUIDE)));
        Assert.True(_game.Shows("Unlocks at player Lv.6"));
        _game.TapText("Hard");
        // The same words already stand on the map, so the text is looked for in the floating
        // window on top. Otherwise the wait would end without the tap having done anything.
        _game.Run(() => Wait.Until(() => _game.Windows.TopWindow is UIFloatingWindow
            && _game.Windows.TopWindow.Object.AllBelow<UIText>().Exists(text => text.Text == "Unlocks at player Lv.6")));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void A_difficulty_whose_lock_has_broken_can_be_looked_at_before_it_can_be_flown()
    {
        // Changes the player on the server directly, since flying couldn't produce an unlock
        // without its wins. SystemUnlocks may be null, hence the empty list in its place.
        _game.Servers.Patron.Look(ZClient.Account!.ID.ID, player =>
        {
            player.Records[Record.StageWins, Story] = 1; // the same story on every difficulty
            // As older accounts have it, without a won stage.
            return player.Account.SystemUnlocks = [.. player.Account.SystemUnlocks ?? [], new CoreID(SystemUnlock.Category, Hard)];
        });
        // The client keeps its own copy of the account and sees the change only after asking for
        // it.
        _game.Run(() => ZClient.Instance!.GetPlayerUpdate());
        UICampaignWindow window = Open();
        _game.Run(() => Wait.While(() => _game.IsBlocked || ZMonitor.Exist(ZDefine.LOCKER_KEY_PLAY_GUIDE)));
        _game.Wait(2);
        _game.TapText("Hard");
        _game.Wait(1);
        // The first stop's ID on the hard difficulty, where the normal one is 20000101. It can be
        // selected, but stays locked.
        Assert.Equal(20000201, window.SelectedStageItem!.GetCurrentStgaeID());
        Assert.False(window.SelectedStageItem.IsUnlocked);
        Assert.Equal(0, window.SelectedStageItem.Object.Find("Way/Open")!.Get<UIImage>()!.FillAmount); // no way begins at a locked stop
        _game.Tap("FormationButton");
        _game.Run(() => Wait.Until(() => _game.Shows("Clear the easier difficulty first.")));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void After_a_win_the_next_stage_opens_and_is_chosen()
    {
        Win(First);
        Win(Second);
        // Together these two settings say that the player comes from Second and wants to be led
        // on. The map acts on them once the lobby's lock is free.
        SaveManager.SetInt64(UICampaignWindow.GetStageSaveKey(), Second);
        SaveManager.SetBool(ZDefine.KEY_SHORTCUT_MISSION_GO_NEXT_STAGE, true);
        using ZMonitor.Lockable greeting = ZMonitor.TryEnter(ZDefine.LOCKER_KEY_LOBBY_INIT);
        UICampaignWindow window = Open();
        _game.Wait(2);
        Assert.Equal(Second, window.SelectedStageItem!.GetCurrentStgaeID()); // the lobby still greets the player
        // Released by hand so that the way may open now. The using covers the case that a check
        // above fails first.
        greeting.Dispose();
        _game.Run(() => Wait.While(() => window.SelectedStageItem.GetCurrentStgaeID() == Second));
        _game.Wait(0.5);
        Assert.Equal(Third, window.SelectedStageItem.GetCurrentStgaeID());
        // The new choice is saved and the wish to go on is used up, so opening the map again
        // doesn't lead one stop further.
        Assert.Equal(Third, UICampaignWindow.GetStageSave());
        Assert.False(SaveManager.GetBool(ZDefine.KEY_SHORTCUT_MISSION_GO_NEXT_STAGE));
        Assert.False(_game.IsBlocked || ZMonitor.Exist(ZDefine.LOCKER_KEY_PLAY_GUIDE)
            || ZMonitor.Exist(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void Whoever_gets_ready_before_the_way_has_opened_flies_the_next_stage()
    {
        Win(First);
        Win(Second);
        SaveManager.SetInt64(UICampaignWindow.GetStageSaveKey(), Second);
        SaveManager.SetBool(ZDefine.KEY_SHORTCUT_MISSION_GO_NEXT_STAGE, true);
        using ZMonitor.Lockable greeting = ZMonitor.TryEnter(ZDefine.LOCKER_KEY_LOBBY_INIT);
        // The lobby's lock is held to the end, so the way never gets to open. The formation must
        // nevertheless get the stage the way would have led to, not the one still selected.
        Open(isReturn: true);
        _game.Wait(0.5);
        _game.Tap("FormationButton");
        _game.Run(() => Wait.Until(() => _game.Windows.IsWindowOpened("UIFormationWindow")));
        Assert.Equal(Third, GameData.GetData(ZDefine.KEY_GAME_STAGE_ID, 0L));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void A_map_that_closes_while_the_way_opens_leaves_no_lock_behind()
    {
        Win(First);
        SaveManager.SetInt64(UICampaignWindow.GetStageSaveKey(), First);
        SaveManager.SetBool(ZDefine.KEY_SHORTCUT_MISSION_GO_NEXT_STAGE, true);
        UICampaignWindow window = Open();
        // Open returns after a few steps, so this closes the map in the middle of its work. The
        // wait below ends only when none of the locks is held any more.
        _game.Close(window);
        _game.Run(() => Wait.While(() => _game.IsBlocked || ZMonitor.Exist(ZDefine.LOCKER_KEY_PLAY_GUIDE)
            || ZMonitor.Exist(ZDefine.LOCKER_KEY_LOBBY_INIT) || ZMonitor.Exist(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT)));
        // The choice has moved on to the story although nobody saw the way open.
        Assert.Equal(Story, UICampaignWindow.GetStageSave());
    }

    [Fact]
    public void A_story_pays_once_wherever_it_is_told()
    {
        // Stories are told with the help of GuideManager, so the tests that listen to one add it
        // before they open the map.
        SceneObject.Create("MASTER").Add<GuideManager>();
        Win(First);
        SaveManager.SetInt64(UICampaignWindow.GetStageSaveKey(), First);
        SaveManager.SetBool(ZDefine.KEY_SHORTCUT_MISSION_GO_NEXT_STAGE, true);
        UICampaignWindow window = Open();
        _game.Run(() => Wait.Until(() => window.SelectedStageItem is { IsStory: true } && !_game.IsBlocked));
        // Taken before the story, so both checks below compare with the same amount: 20 more after
        // the first telling, and still only 20 after the second.
        int stones = ZClient.Account!.Stone;
        _game.Tap("StoryButton");
        _game.Tap("StoryButton"); // a double tap
        Skip();
        _game.Run(() => Wait.Until(() => _game.Windows.IsWindowOpened("UIRewardWindow")));
        Assert.Equal(stones + 20, ZClient.Account.Stone);
        _game.Close(_game.Windows.TopWindow!);
        // Only after the reward window is closed does the map move from the story to the next
        // flight.
        _game.Run(() => Wait.Until(() => window.SelectedStageItem!.GetCurrentStgaeID() == Second)); // the way leads on
        Assert.Equal(Second, SaveManager.GetInt64(UICampaignWindow.GetStageSaveKey())); // also after a restart
        _game.Wait(1);

        _game.Tap("CinemaButton");
        _game.Run(() => Wait.Until(() => _game.Windows.IsWindowOpened(nameof(UICinemaWindow))));
        _game.Wait(1);
        _game.Tap("Item_1/Card");
        Skip();
        _game.Wait(2);
        // A second telling must not bring up a reward window, so the postcards are on top again.
        Assert.Equal(nameof(UICinemaWindow), _game.Windows.TopWindow!.WindowName);
        Assert.Equal(stones + 20, ZClient.Account.Stone);
        Assert.False(_game.IsBlocked || ZMonitor.Exist(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void A_story_that_was_told_from_its_postcard_is_done_on_the_map()
    {
        SceneObject.Create("MASTER").Add<GuideManager>();
        Win(First);
        UICampaignWindow window = Open();
        _game.Run(() => Wait.While(() => _game.IsBlocked || ZMonitor.Exist(ZDefine.LOCKER_KEY_PLAY_GUIDE)));
        _game.Wait(1);
        _game.Tap("Story");
        _game.Wait(1);
        // Held from before the telling, so that the check at the end looks at this very stop and
        // not at whatever is selected by then.
        UIStageItem story = window.SelectedStageItem!;
        Assert.Equal(Story, story.StageID_Normal);
        _game.Tap("CinemaButton");
        _game.Run(() => Wait.Until(() => _game.Windows.IsWindowOpened(nameof(UICinemaWindow))));
        _game.Wait(1);
        _game.Tap("Item_1/Card");
        Skip();
        _game.Run(() => Wait.Until(() => _game.Windows.IsWindowOpened("UIRewardWindow")));
        _game.Close(_game.Windows.TopWindow!);
        _game.Wait(1);
        Assert.True(story.Object.Find("Done")!.ActiveSelf); // before the postcards slide away
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void A_difficulty_that_was_tapped_before_its_time_can_be_chosen_afterwards()
    {
        OpenHard();
        UICampaignWindow window = Open();
        // The first visit lets the way and the lock play to their end. What is tested afterwards
        // is only the tap that comes while the lobby is busy.
        _game.Run(() => Wait.While(() => _game.IsBlocked || ZMonitor.Exist(ZDefine.LOCKER_KEY_PLAY_GUIDE)));
        _game.Wait(2);
        _game.Close(window);
        using (ZMonitor.TryEnter(ZDefine.LOCKER_KEY_LOBBY_INIT)) // the lobby still greets the player
        {
            Open();
            _game.Wait(1);
            _game.TapText("Hard");
            _game.Wait(1);
        }

        _game.Wait(1);
        // The earlier tap fell into the time of the lock and must not have left "Hard" marked as
        // chosen, or this one would do nothing.
        _game.TapText("Hard");
        _game.Wait(1);
        Assert.Equal(20000201, window.SelectedStageItem!.GetCurrentStgaeID());
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void A_lock_that_is_about_to_break_asks_for_nothing()
    {
        OpenHard();
        using (ZMonitor.TryEnter(ZDefine.LOCKER_KEY_LOBBY_INIT)) // the lobby still greets the player
        {
            Open();
            _game.Wait(1);
            _game.TapText("Hard");
            _game.Wait(0.5);
            // The conditions are already met and only the breaking of the lock is still to be
            // shown, so asking for the easier difficulty would be wrong.
            Assert.False(_game.Shows("Clear the easier difficulty first."));
        }

        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void Whoever_touches_a_stop_while_a_way_opens_stays_there()
    {
        Win(First);
        SaveManager.SetInt64(UICampaignWindow.GetStageSaveKey(), First);
        SaveManager.SetBool(ZDefine.KEY_SHORTCUT_MISSION_GO_NEXT_STAGE, true);
        UICampaignWindow window = Open();
        _game.Wait(0.5);
        // Half a second in, the way from First to the story is opening and would carry the choice
        // along. The tap has to win over it.
        _game.Tap("Stop1");
        _game.Wait(4);
        Assert.Equal(First, window.SelectedStageItem!.GetCurrentStgaeID());
        // The aircraft waits beside it.
        Assert.True(_game.Find("Leader").Get<UIImage>()!.Rect.AnchoredPosition.X < window.SelectedStageItem.Rect.AnchoredPosition.X);
        Assert.True(_game.Find("Story/Icon").ActiveSelf);
        // The player's tap stops the change of choice but not the opening: the way is filled
        // completely and the story is uncovered.
        Assert.Equal(1, _game.Find("Stop1/Way/Open").Get<UIImage>()!.FillAmount);
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void A_flight_elsewhere_opens_no_way_on_the_map()
    {
        Open();
        _game.Wait(1);
        _game.Tap("FormationButton");
        _game.Run(() => Wait.Until(() => _game.Windows.IsWindowOpened("UIFormationWindow")));
        // Going to the formation from the map notes that the way may open after this flight.
        // Handing over an endless flight instead has to take that note back, or a win there would
        // move the map.
        Assert.True(SaveManager.GetBool(ZDefine.KEY_SHORTCUT_MISSION_GO_NEXT_STAGE_CACHE));
        _game.Do(() => ZUtility.HandOverFlight(20100001, EFleetType.EFleetType_FleetInfinity)); // the player has changed plans
        Assert.False(SaveManager.GetBool(ZDefine.KEY_SHORTCUT_MISSION_GO_NEXT_STAGE_CACHE));
    }

    [Fact]
    public void A_story_leads_on_whichever_difficulty_is_chosen()
    {
        SceneObject.Create("MASTER").Add<GuideManager>();
        OpenHard();
        UICampaignWindow window = Open();
        _game.Run(() => Wait.While(() => _game.IsBlocked || ZMonitor.Exist(ZDefine.LOCKER_KEY_PLAY_GUIDE)));
        _game.Wait(2);
        _game.TapText("Hard");
        _game.Wait(1);
        _game.Tap("Story");
        _game.Wait(1);
        _game.Tap("StoryButton");
        Skip();
        _game.Run(() => Wait.Until(() => _game.Windows.IsWindowOpened("UIRewardWindow")));
        _game.Close(_game.Windows.TopWindow!);
        // Compared by the normal ID, because GetCurrentStgaeID gives another number for the same
        // stop while "Hard" is chosen.
        _game.Run(() => Wait.Until(() => window.SelectedStageItem!.StageID_Normal == Second));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void The_end_is_told_once_and_can_be_seen_again()
    {
        // With everything else won, the map tells the end by itself as soon as it opens, without a
        // tap on a stop.
        FinishCampaignBut(End);
        UICampaignWindow window = Open();
        _game.Run(() => Wait.Until(() => _game.Shows("It signs.")));
        _game.Run(async () =>
        {
            while (!ZUtility.GetStageStatus(End).Pass)
            {
                UIChat.Instance!.OnPointerClick(null!); // in a hurry
                // Gives the game a frame between clicks. Without it the loop would never let the
                // story advance and wouldn't end.
                await Wait.NextFrame();
            }
        });
        _game.Run(() => Wait.Until(() => _game.Shows("Every letter home!")));
        GuideManager.Instance!.StopAll();
        _game.Close(window);

        Open();
        _game.Wait(3);
        // The end now counts as passed, so three seconds after reopening no story may be running.
        // It is still to be found among the postcards.
        Assert.False(UIChat.Instance!.Object.ActiveInHierarchy);
        _game.Tap("CinemaButton");
        _game.Run(() => Wait.Until(() => _game.Shows("Nothing but the Mail")));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void Whoever_reads_the_last_letter_after_the_last_flight_hears_the_end_at_once()
    {
        // Two stories are missing here, so the end can't start on opening. Hearing the first of
        // them has to set it off on the same visit.
        FinishCampaignBut(20100134, End);
        Open();
        _game.Wait(3);
        _game.Tap("Story");
        _game.Wait(1);
        _game.Tap("StoryButton");
        Skip();
        _game.Run(() => Wait.Until(() => _game.Windows.IsWindowOpened("UIRewardWindow")));
        _game.Close(_game.Windows.TopWindow!);
        _game.Run(() => Wait.Until(() => _game.Shows("It signs.")));
        GuideManager.Instance!.StopAll();
        Assert.Empty(_game.Errors);
    }

    [Theory, InlineData(1), InlineData(2), InlineData(3), InlineData(4)]
    public void The_name_below_the_chosen_stop_covers_no_other(int chapter)
    {
        SaveManager.SetInt(ZDefine.KEY_LAST_SELECT_CHAPTER, chapter);
        UIChapterMap map = Open().Object.GetBelow<UIChapterMap>()!;
        List<UIStageItem> stops = [];
        // Follows the stops as a chain from the entry until one has no successor. The count of six
        // catches a chain that breaks off early.
        for (UIStageItem? stop = map.EntryStageItem; stop != null; stop = stop.NextStage)
            stops.Add(stop);
        Assert.Equal(6, stops.Count);
        foreach (UIStageItem stop in stops)
        {
            _game.Do(stop.SelectStage);
            _game.Wait(0.5);
            Area name = AreaOf(stop, "focusSpot/Flag");
            // Within gives the part that two areas share, and an empty one means that they don't
            // touch. A stop's own plate is left out.
            Assert.DoesNotContain(stops, other => other != stop && !AreaOf(other, "Plate").Within(name).IsEmpty);
        }

        // Both areas are measured relative to the map, so they can be compared wherever the view
        // has moved after a selection.
        Area AreaOf(UIStageItem stop, string part) => GameTools.CalculateRelativeRect(map.Transform, stop.Object.Find(part)!.Transform);
    }

    /// <summary>
    /// Waits until a story is really running and visible, since the button has nothing to skip
    /// before that. Skipping asks for a confirmation, which is given by calling its handler. The
    /// caller still has to wait for whatever follows.
    /// </summary>
    private void Skip()
    {
        _game.Run(() => Wait.Until(() => !UIChat.Instance!.IsChatFinished && UIChat.Instance.Object.ActiveInHierarchy));
        _game.Wait(1);
        _game.Tap("SkipButton");
        _game.Wait(0.5);
        _game.Do(() => MessageBox.Instance!.ButtonConfirmOnClick().Forget());
    }

    /// <summary>
    /// The few steps let the window settle but don't wait for ways or locks to open. Tests that
    /// need the map at rest wait for that themselves, and others make use of the moment in between.
    /// </summary>
    private UICampaignWindow Open(bool isReturn = false)
    {
        UICampaignWindow window = _game.Run(() => _game.Windows.OpenWindow<UICampaignWindow>(window => window.InitStageInfo(isReturn)))!;
        _game.Step(10);
        return window;
    }

    /// <summary>Only these stories are still to be heard. The last chapter's map opens next.</summary>
    private void FinishCampaignBut(params long[] stories)
    {
        SceneObject.Create("MASTER").Add<GuideManager>();
        _game.Servers.Patron.Look(ZClient.Account!.ID.ID, player =>
        {
            // Writes a value for each stage in the table, so earlier wins are overwritten too: 1
            // for the main campaign, 0 for the listed stories and for all other modes.
            foreach ((long id, Design.Stage stage) in ZentorDocument.Instance!.Stages)
                player.Records[Record.StageWins, id] = !stories.Contains(id) && stage.GameMode == Design.GameMode.Main ? 1 : 0;
            return true;
        });
        SaveManager.SetInt(ZDefine.KEY_LAST_SELECT_CHAPTER, 4);
        SaveManager.SetInt(ZDefine.KEY_LAST_SELECT_STAGE_SUBTYPE, (int)Design.StageSubType.Tier4);
    }

    /// <summary>
    /// Meets both conditions of the harder difficulty, the five wins and the level. The experience
    /// is given on the server, so the client has to fetch the player afterwards.
    /// </summary>
    private void OpenHard()
    {
        for (long stage = First; stage <= First + 4; stage++)
            Win(stage);
        _game.Servers.Patron.Teach(ZClient.Account!.ID.ID, 3000); // level 6
        _game.Run(() => ZClient.Instance!.GetPlayerUpdate());
    }

    /// <summary>
    /// Flies the stage through the client as a real flight would, entering first and then reporting
    /// the result. Both answers are asserted, so a failed preparation shows up here and not as a
    /// puzzling map later.
    /// </summary>
    private void Win(long stage) => _game.Run(async () =>
    {
        Assert.True((await ZClient.Instance!.StageEnter(stage, EFleetType.EFleetType_FleetMain, 0)).Succeed());
        Assert.True(
            (await ZClient.Instance.StageResult(stage, EFleetType.EFleetType_FleetMain, 0, 1000, 0, 0, 0, 50, 1000, null)).Succeed());
    });
}
