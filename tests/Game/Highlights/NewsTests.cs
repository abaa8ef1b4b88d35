/*
 * Plays through what a signed-in player does and receives, and checks which marks light up and
 * when they go out. A typical test changes something on the servers through Patron or Mails, lets
 * the client learn of it with Hear, sends the events that windows and pages would send, and
 * compares counts with Expect, which waits until they settle. Restart takes the highlights down
 * and sets them up again, which shows what is remembered on disk. The account and the document are
 * static, so they are read anew and changes to the document are undone.
 */
using System.Globalization;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Windows;
using Zentor.Networking;

namespace Zentor.Game.Tests.Highlights;

/// <summary>Events that set and remove the "new" marks of a signed-in player.</summary>
public sealed class NewsTests : IDisposable
{
    private const long Corvid = 210100, Lamp = 51001011, Rivet = 840000011;

    private readonly MovedClock _clock = MovedClock.On(DayOfWeek.Wednesday);
    private readonly HeadlessGame _game = new();

    public NewsTests()
    {
        _game.SignIn(_clock);
        _game.Run(() => ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0));
        _game.Do(AccountChangedMonitor.Instance!.Setup);
        _game.Run(ZUtility.InitHighlightInfo);
    }

    /// <summary>
    /// Reads the account at each use, so it needs a signed-in player.
    /// </summary>
    private static long Player => ZClient.Account!.ID.ID;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_new_player_finds_nothing_new_but_the_season_and_no_error()
    {
        Expect(("Hangar", 0), ("Hangar.Customize", 0), ("Hangar.Warehouse", 0), ("Shop", 0));
        Expect(("Carrier.ElitePass.New", 1), ("PlayerInfo.OverView", 0), ("Mission", 0));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void The_season_its_missions_and_the_weeks_board_are_marked_until_they_were_looked_at()
    {
        const string board = "Carrier.Leaderboard.New", day = "Carrier.ElitePass.Mission.Day.New",
            week = "Carrier.ElitePass.Mission.Week.New", whole = "Carrier.ElitePass.Mission.Season.New";
        Practise();
        Expect((board, 1), ("Carrier.ElitePass.New", 1), (day, 1), (week, 1), (whole, 1)); // of the weeks only the present one
        Opened("UIRankingWindow");
        Opened(ZDefine.WINDOW_ELITE_PASS);
        // Opening the pass clears its own mark and the mark inside it comes up instead; the
        // missions of the day wait for their page.
        Expect((board, 0), ("Carrier.ElitePass.New", 0), ("Carrier.ElitePass.New.0.New", 1), (day, 1));
        Season season = Season.Resolve(ZClient.Account!.SeasonID)!;
        string mission = Mark(season.DG!), withPass = Mark(season.DE!);
        _game.Do(() => new ZentorEventArgs(EGameEvent.CARRIER_ELITEPASS_ENTER_DAY_PAGE).SendEvent());
        // Entering the page clears the mark at its door, but the single mission stays marked while
        // the player is there. It goes out when the next page is entered.
        Expect((day, 0), (mission, 1), (withPass, 0), ("Carrier.ElitePass.New.0.New", 0));
        _game.Do(() => new ZentorEventArgs(EGameEvent.CARRIER_ELITEPASS_ENTER_WEEK_PAGE).SendEvent());
        Expect((mission, 0), (week, 0), (whole, 1));
        // What was seen must still be seen after a restart, and the season's missions, whose page
        // was never entered, must still be marked.
        Restart();
        Expect((board, 0), ("Carrier.ElitePass.New", 0), (day, 0), (week, 0), (whole, 1));

        static string Mark(IReadOnlyList<CoreID> missions) =>
            ZHighlight.Key(PassMissionNewHighlight.INNER_NODE_KEY, MissionEntity.Resolve(missions[0].ID)!.Template);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-1)] // summer time
    [InlineData(9)]  // a journey
    public void What_was_seen_of_a_season_stays_seen_when_days_begin_at_another_hour(int later)
    {
        Practise();
        // Computed before the time zone changes, so the records below hold the start as it was
        // when the player saw it.
        long began =
            ZUtility.GetPassTerm(ZentorDocument.Instance!.ShopSetting.First(row => row.Value.PageType?.Pass != null).Key)!.Value.Began;
        IEnumerable<long> missions = Season.Resolve(ZClient.Account!.SeasonID)!.SG!
            .Select(mission => (long)MissionEntity.Resolve(mission.ID)!.Template);
        new SeenRecord("ActivitiesCache").Renew([began]);
        // Each entry joins a mission and the day on which the season began. Mission 7 and a start
        // at 1,700,006,400 seconds give 700,000 + 19,676 = 719,676. A day number stays below
        // 100,000, so the two parts don't run into each other.
        new SeenRecord("SeasonMissionCache").Renew([.. missions.Select(mission => mission * 100_000 + began / 86_400)]);
        // Moves the hour at which days begin before the highlights are set up again; an entry that
        // no longer matched exactly would bring the marks back.
        ZentorDocument.Instance.GameConfigs.TimeZone += later;
        try
        {
            Restart();
            Expect(("Carrier.ElitePass.New", 0), ("Carrier.ElitePass.Mission.Season.New", 0));
        }
        finally
        {
            ZentorDocument.Instance.GameConfigs.TimeZone -= later; // other tests use the same document
        }
    }

    [Fact]
    public void Rewards_of_the_pass_are_counted_anew_when_it_opens()
    {
        const string rewards = "Carrier.ElitePass.Reward";
        Expect((rewards, 1));
        // The points reach the client with Hear, but the rewards are counted anew only when the
        // window opens.
        _game.Servers.Patron.Give(Player, ZDefine.ITEM_ELITE_PASS_INTEGRAL, 200);
        Hear();
        Opened(ZDefine.WINDOW_ELITE_PASS);
        Expect((rewards, 2)); // the free track has nothing at level 2
    }

    [Fact]
    public void Bundles_that_a_level_brings_are_marked_at_once()
    {
        Expect(("Shop.Package.New", 0));
        // Changes the level on the servers only. The update that Hear asks for must be enough to
        // mark the bundle, without a window or an event.
        _game.Servers.Patron.Teach(Player, 5_000);
        Hear();
        Expect(("Shop.Package.New", 1));
    }

    [Fact]
    public void A_new_level_asks_the_servers_once_for_its_bundles() => Assert.Equal(1, _game.Start(() =>
    {
        // The event and the look at the open requests happen in one go, before an answer can come
        // in, so one question too many would show as 2.
        new ZentorAccountChangedEventArgs(nameof(Account.Level), default).SendEvent();
        return ZClient.Instance!.Unanswered;
    }));

    [Fact]
    public void Gifts_are_marked_where_they_lie_until_they_are_taken()
    {
        const string calendar = "Carrier.Calendar", shelves = "Shop.General.Free";
        const long stones = 37000000, freeStones = 38000001;
        Expect((calendar, 1), (shelves, 3));
        // There are two calendars, asked for with true and false, and the shared mark goes out
        // only when both gifts have been taken.
        _game.Run(() => ZClient.Instance!.GetLoginReward(true));
        Expect((calendar, 1)); // the other calendar waits, too
        _game.Run(() => ZClient.Instance!.GetLoginReward(false));
        // Buying one of the three free goods lowers the count of the shelves from 3 to 2.
        _game.Run(() => ZUtility.ServerBuyShopItem(stones, freeStones, _ => { }, null));
        Expect((calendar, 0), (shelves, 2));
    }

    [Theory]
    [InlineData("Base.WingmanTraining.Upgrade")]
    [InlineData("Base.Tech.Upgradable")]
    public void Coins_light_what_they_can_improve_however_they_come(string training)
    {
        Practise();
        // Set straight on the account, so the mark has to follow the change of the property itself
        // and not a particular request.
        _game.Do(() => ZClient.Account!.Coin = 0); // as the servers' answers do
        Expect((training, 0));
        _game.Do(() => ZClient.Account!.Coin = 100_000);
        Expect((training, 1));
    }

    [Fact]
    public void The_pilot_who_is_selected_from_the_start_can_be_trained()
    {
        const long manual = 50920001;
        Give(manual);
        // Opens the window without choosing a pilot, so the one selected from the start has to be
        // counted.
        _game.Run(() => _game.Windows.OpenWindow<UIPilotTraining>(window => window.Init()));
        Expect(("Base.WingmanTraining.Level.Upgrade", 1));
    }

    [Fact]
    public void An_aircraft_is_marked_until_its_hangar_was_entered_and_left()
    {
        Give(Corvid);
        // The aircraft just given is the last in the backpack, and its ID makes the key of its own
        // card.
        string card = string.Format(CultureInfo.InvariantCulture, ZHighlight_Hangar_Aircraft_New.NODE_KEY_HANGAR_AIRCRAFT_NEW_ID,
            ZClient.Account!.AirplaneBackpack![^1].ID);
        Expect(("Hangar.Aircraft.New", 1), (card, 1), ("Hangar.Customize", 0));
        // Entering clears the door, while the card keeps its mark until the hangar is left.
        Opened("UIHangarMainMenuWindow");
        Expect(("Hangar", 0), (card, 1));
        Closed("UIHangarMainMenuWindow");
        Expect((card, 0));
    }

    [Fact]
    public void An_arrow_means_a_higher_level_and_never_a_free_slot()
    {
        Give(Lamp); // fits the engine of the first aircraft
        ZAircraftData aircraft = ZUtility.GetOwnedAircraft()
            .First(owned => owned.Design.Series == ZentorDocument.Instance!.Items[Lamp].Series);
        // With the engine at its highest level, money can't raise it, so slot 0 has no arrow
        // although the lamp fits there. Slot 1 can be raised as long as there are coins.
        _game.Do(() => (aircraft.Entity!.EngineLv, ZClient.Account!.Coin) = (UIHangarAircraftUpgradeWindow.EQUIP_MAX_LEVEL, 100_000));
        _game.Open<UIHangarAircraftUpgradeWindow>(window => window.Assign(aircraft)); // as from the fleet, where nothing was selected
        Expect(("Hangar.Upgrade.0", 1), ("Hangar.Raise.0", 0), ("Hangar.Raise.1", 1), ("Hangar.OnlyFit", 0));
        _game.Do(() => ZClient.Account!.Coin = 0);
        // Without coins no slot can be raised, but the fitting lamp is still there, so slot 0
        // stays marked, now as something to fit only.
        Expect(("Hangar.Upgrade.0", 1), ("Hangar.Raise", 0), ("Hangar.OnlyFit", 1));
    }

    [Fact]
    public void A_thing_is_marked_at_the_door_on_its_shelf_and_on_itself()
    {
        // Is named in the viewed events before the player owns it. That must not count as having
        // seen it, so all three marks come back when it is given.
        const long betterLamp = Lamp + 1; // of the same series, and listed there before the player has it
        string thing = $"Hangar.Warehouse.New.Item.{Lamp}", series = ZentorDocument.Instance!.Items[Lamp].Series;
        Give(Lamp);
        Expect(("Hangar.Warehouse", 1), ("Hangar.Warehouse.New.Part.Page", 1), (thing, 1));
        // The three marks go out one after the other: the door when the window opens, the shelf
        // with the first viewed event, the thing itself with the second.
        Opened("UIWarehouseWindow");
        Expect(("Hangar.Warehouse", 0), ("Hangar.Warehouse.New.Part.Page", 1), (thing, 1));
        _game.Do(() => new ZentorEventItemViewedArgs([Lamp, betterLamp], ZentorEventItemViewedArgs.UIType.Part, true, series).SendEvent());
        Expect(("Hangar.Warehouse.New.Part.Page", 0), (thing, 1));
        _game.Do(() => new ZentorEventItemViewedArgs([Lamp, betterLamp], ZentorEventItemViewedArgs.UIType.Part, false, "").SendEvent());
        Expect((thing, 0));
        Give(betterLamp);
        Expect(("Hangar.Warehouse", 1), ("Hangar.Warehouse.New.Part.Page", 1), ($"Hangar.Warehouse.New.Item.{betterLamp}", 1));
    }

    [Fact]
    public void Each_letter_is_news_also_the_first_after_the_box_was_empty()
    {
        // A new player already has letters, so the counts below are measured from this number.
        int welcome = _game.Run(ZClient.Instance!.MailCount).TotalCount;
        Expect(("PlayerInfo.Mail.Reward", welcome), ("PlayerInfo.Mail", 0));
        SendLetter();
        Expect(("PlayerInfo.Mail.Reward", welcome + 1), ("PlayerInfo.Mail", 1));
        Opened("UIPlayerInfoWithoutTitleBar");
        // Takes the largest mail ID as the newest letter.
        string newest = $"PlayerInfo.Mail.{Letters().Max()}.New";
        Expect(("PlayerInfo.Mail", 0), (newest, 1));
        Closed("UIPlayerInfoWithoutTitleBar");
        Expect((newest, 0));

        // Empties the box, so that the next letter is the first one after nothing was left.
        Claim();
        Expect(("PlayerInfo.Mail.Reward", 0));
        SendLetter();
        Expect(("PlayerInfo.Mail.Reward", 1), ("PlayerInfo.Mail", 1));
        Claim(); // on the open page, which shows it without being entered again
        Expect(("PlayerInfo.Mail.Reward", 0), ("PlayerInfo.Mail", 0));

        // Asks for the first ten letters anew at each call, so it also finds those sent since.
        long[] Letters() => [.. _game.Run(() => ZClient.Instance!.MailList(0, 10, false)).Mails.Select(mail => mail.MailID)];

        // Takes what the letters hold and then sends the event that the page would send, since the
        // request alone doesn't have them counted again.
        void Claim()
        {
            _game.Run(() => ZClient.Instance!.ReceiveMail(Letters()));
            _game.Do(() => new ZentorEventPlayerInfoReceiveMailArgs().SendEvent());
        }
    }

    [Fact]
    public void Letters_are_counted_anew_when_their_page_opens()
    {
        int welcome = _game.Run(ZClient.Instance!.MailCount).TotalCount;
        Expect(("PlayerInfo.Mail.Reward", welcome));
        long first = _game.Run(() => ZClient.Instance!.MailList(0, 1, false)).Mails[0].MailID;
        _game.Run(() => ZClient.Instance!.ReceiveMail([first])); // gone without an event, as one that expires
        // Entering the page has to bring the right number, because no event told of the letter
        // that went.
        _game.Do(() => new ZentorEventPlayerInfoEnterMailPageArgs().SendEvent());
        Expect(("PlayerInfo.Mail.Reward", welcome - 1));
    }

    [Theory]
    [InlineData("UIWarehouseWindow", "Hangar.Warehouse", Lamp)]
    [InlineData("UIHangarMainMenuWindow", "Hangar", Corvid)]
    public void What_comes_while_its_window_is_open_is_no_news_at_the_door(string window, string door, long thing)
    {
        Opened(window);
        Give(thing);
        // The door is marked even while its window is open. Closing the window counts what came
        // meanwhile as seen.
        Expect((door, 1));
        Closed(window);
        Expect((door, 0));
    }

    [Fact]
    public void A_part_of_the_game_that_has_opened_is_marked_until_the_player_goes_there()
    {
        _game.Do(() => new ZentorSystemUnlockedEvent(EGameEvent.SYSTEM_UNLOCKING, 41000700).SendEvent());
        Expect(("Mission.SystemUnlock", 1), ("Base.SystemUnlock", 0));
        // The mark must outlive a restart, and going to another page, here 1, must not clear it;
        // only page 3 does.
        Restart();
        _game.Do(() => new ZentorEventUILobbyPageChangedArgs(1).SendEvent());
        Expect(("Mission.SystemUnlock", 1));
        _game.Do(() => new ZentorEventUILobbyPageChangedArgs(3).SendEvent());
        Expect(("Mission.SystemUnlock", 0));
    }

    [Fact]
    public void Chests_of_the_arena_are_marked_when_they_can_be_opened()
    {
        const string rank = "Mission.PVP.World.Chest.Receivable", stars = "Mission.PVP.Group.Chest.Refresh";
        Practise();
        // Gives the player a rank whose chest hasn't been received. The test sets it straight on
        // the account, without playing.
        _game.Do(() =>
        {
            ZClient.Account!.PVPJoin = ZentorDocument.Instance!.PVPSetting.Keys.Min();
            ZClient.Account.PVPRank = 1;
            ZClient.Account.PVPReceiveRank = 0;
        });
        Tell(RESULT.SUCCEED, day: 26);
        // Entering the group page on day 26 notes that day as seen, so the chests are marked again
        // on day 27.
        _game.Do(() => new ZentorEventArgs(EGameEvent.UI_PVP_GROUP_PAGE_ENTERED).SendEvent());
        Tell(RESULT.SUCCEED, day: 27);
        Expect((rank, 1), (stars, 1));
        // On a rest day neither chest can be opened, so both marks go out although nothing was
        // taken.
        Tell(RESULT.ERROR_PVP_REST_DAY, day: 28);
        Expect((rank, 0), (stars, 0));
        Tell(RESULT.ERROR_PVP_TEA_TIME, day: 2, teaTime: 300); // the page of the world is locked
        Expect((rank, 0));
        // The break lasts 300 seconds. Once the clock has passed them and the update has brought
        // the new time, the mark returns without another answer about the arena.
        _clock.Pass(TimeSpan.FromSeconds(300));
        Hear();
        Expect((rank, 1));

        // Stands in for the servers' answer, which carries its state negated.
        void Tell(RESULT state, int day, int teaTime = 0) => _game.Do(() => new ZentorEventPVPInfoReceivedArgs(
            new NetPVPInfoAck
            {
                responseResult = new NetResult { ResponseCode = (RESULT)(-(int)state) }, PVP_Day = day, LeftTime_TeaTime = teaTime,
            }).SendEvent());
    }

    [Fact]
    public void A_crew_that_comes_home_is_marked_on_the_way_to_its_letter()
    {
        const string lobby = "Base.Deployment.Reward", next = "Base.Deployment.Next";
        _game.Servers.Patron.Endow(Player);
        Hear();
        Restart();
        sDispatchMissionInfo second = _game.Run(() => ZClient.Instance!.GetDispatchMission()).Infos[1];
        // The mission says how many it takes. As many aircraft and pilots are taken from the front
        // of the player's lists, after Endow has provided them.
        int crews = (int)ZentorDocument.Instance!.Dispatch[DispatchEntity.Resolve(second.Mission_CID)!.Template].Number;
        long[] aircraft = [.. ZUtility.GetOwnedAircraft().Take(crews).Select(one => one.Entity!.SerialNumber)],
            pilots = [.. ZUtility.GetJoinedPilot().Take(crews).Select(one => one.Entity!.SerialNumber)];
        Assert.True(_game.Run(() => ZClient.Instance!.AcceptDispatchMission(second.Mission_CID, aircraft, pilots)).Succeed());
        // The crew leaves on mission 2 while mission 1 is selected, so the one that comes home
        // isn't the one being looked at.
        _game.Do(() => new ZentorEventDeploymentStartMissionArgs(2).SendEvent());
        _game.Do(() => new ZentorEventDeploymentSelectMissionArgs(1).SendEvent());
        // Nothing is marked while the crew is away; a day later both marks must be there.
        Expect((lobby, 0), (next, 0));
        _clock.Pass(TimeSpan.FromDays(1));
        Hear();
        Expect((lobby, 1), (next, 1));
    }

    [Fact]
    public void After_a_restart_the_same_is_marked_and_a_lost_record_marks_nothing()
    {
        Give(Corvid);
        Give(Lamp);
        SendLetter();
        string[] keys = ["Hangar", "Hangar.Warehouse", "PlayerInfo", "Shop", "Shop.Free", "Base", "Mission"];
        // Waits until the counts have settled, so that the numbers taken next are worth comparing.
        Expect(("Hangar", 1));
        (string, int)[] before = [.. keys.Select(key => (key, Count(key)))];
        Restart();
        Expect(before);

        // Leaves broken JSON in each cached record. The highlights must start without marking old
        // things as new, and must still mark what comes after that.
        foreach (string record in Directory.EnumerateFiles(Path.Combine(Device.DataFolder, "Cached"), "*", SearchOption.AllDirectories))
            File.WriteAllText(record, "{\"half a rec");
        Restart();
        Expect(("Hangar", 0), ("Hangar.Warehouse", 0), ("PlayerInfo.Mail", 0));
        Give(Corvid);
        Expect(("Hangar", 1));
    }

    /// <summary>
    /// Takes the nodes down, forgets what is cached in memory and sets the highlights up again from
    /// the records. The check for 0 in between makes sure that the old nodes have gone, so that
    /// later counts come from the new ones.
    /// </summary>
    private void Restart()
    {
        _game.Do(() => new ZentorEventArgs(EGameEvent.GAME_RESTART).SendEvent());
        _game.Do(ZUtility.ResetCache);
        Expect(("Hangar", 0));
        _game.Run(ZUtility.InitHighlightInfo);
    }

    private int Count(string key) => _game.Run(() => Highlight.Manager.Instance!.Check(key));

    /// <summary>Some counts wait for the servers.</summary>
    private void Expect(params (string Key, int Count)[] marks)
    {
        DateTime end = DateTime.UtcNow.AddMinutes(2); // only a mark that stays wrong takes so long
        (string, int)[] found;
        // Steps and counts at least once, then again until all the marks are right together. The
        // limit runs on real time, because the game's own clock is moved by the tests. The last
        // comparison reports the counts that stayed wrong.
        do
        {
            _game.Step(3);
            found = [.. marks.Select(mark => (mark.Key, Count(mark.Key)))];
        }
        while (!found.SequenceEqual(marks) && DateTime.UtcNow < end);
        Assert.Equal(marks, found);
    }

    private void Opened(string window) => _game.Do(() => new ZentorEventWindowOpenedArgs(window).SendEvent());

    private void Closed(string window) => _game.Do(() => new ZentorEventWindowClosedArgs(window, false).SendEvent());

    /// <summary>All parts of the game are open.</summary>
    private void Practise()
    {
        // Changes the player on the servers only. Hear brings the change over, and the restart
        // lets the highlights register with the new state.
        _game.Servers.Patron.Practise(Player);
        Hear();
        Restart();
    }

    /// <summary>
    /// The servers must accept the gift, the client then fetches it, and only after that does the
    /// event tell the highlights to look at the player's things.
    /// </summary>
    private void Give(long id)
    {
        Assert.True(_game.Servers.Patron.Give(Player, id, 1));
        Hear();
        _game.Do(() => new ZentorEventItemEntityChangedArgs().SendEvent());
    }

    private void SendLetter()
    {
        _game.Servers.Mails.Send(Player, $"{Rivet}", $"{Rivet + 1}", []);
        Hear();
    }

    /// <summary>
    /// One player update brings over whatever the test has changed on the servers, together with
    /// their time.
    /// </summary>
    private void Hear() => _game.Run(() => ZClient.Instance!.GetPlayerUpdate());
}
