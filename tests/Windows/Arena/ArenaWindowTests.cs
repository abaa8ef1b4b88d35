using Google.Protobuf;
using Zentor.Design;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Windows.Tests.Arena;

/// <summary>The arena's state depends on the servers' day, so these tests set the answers themselves.</summary>
public sealed class ArenaWindowTests : IDisposable
{
    private const long Fly = 810009617;

    private readonly HeadlessGame _game = new();

    public ArenaWindowTests()
    {
        _game.SignIn();
        ZClient.Account!.PVPJoin = ZentorDocument.Instance!.PVPSetting.Keys.Min();
    }

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(RESULT.SUCCEED, "Who will it be?")]
    [InlineData(RESULT.ERROR_PVP_REST_DAY, "The paint is drying")]
    [InlineData(RESULT.ERROR_PVP_TEA_TIME, "Tea time")]
    [InlineData(RESULT.ERROR_PVP_ID_NOT_FOUND, "The paint is drying")]
    [InlineData(RESULT.ERROR_PVP_TABLE_LOCKED, "The paint is drying")]
    public void Arena_says_how_it_is(RESULT state, string says)
    {
        UIPVPWindow window = Open(state);
        Assert.Equal(says, new[] { "Who will it be?", "The paint is drying", "Tea time" }.Single(_game.Shows));
        Assert.Equal(state == RESULT.SUCCEED, _game.Find("FlyButton").Get<UIButton>()!.Interactable);
        bool isShut = state is RESULT.ERROR_PVP_TEA_TIME or RESULT.ERROR_PVP_ID_NOT_FOUND;
        Assert.Equal(isShut ? 0 : 1, _game.Find("WorldTab").AllBelow<UIHighlight>().Count); // a lock and a mark would contradict each other
        _game.Run(() => window.MoveToPage(UIPVPWindow.UIPageType.WorldRanking));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void Without_a_coming_season_the_arena_rests()
    {
        AllDataSheet design = ZentorDocument.Instance!;
        KeyValuePair<long, Activity>[] seasons =
            [.. design.Activity.Where(row => row.Value.ActivityType?.CatCase == ActivityType.CatOneofCase.PVPEnable)];
        int visits = 0;
        GameEventManager.RegisterEvent(EGameEvent.UI_PVP_GROUP_PAGE_ENTERED, _ => visits++, this);
        try
        {
            foreach ((long id, _) in seasons)
                design.Activity.Remove(id);
            Open(RESULT.ERROR_PVP_ID_NOT_FOUND);
            _game.Wait(5);
            Assert.Equal(1, visits);
        }
        finally
        {
            GameEventManager.UnregisterEvent(this);
            foreach ((long id, Activity season) in seasons) // other tests use the same document
                design.Activity[id] = season;
        }
    }

    [Theory]
    [InlineData(25, 3)] // all other courses
    [InlineData(4, 2)]
    [InlineData(0, 0)]  // the last evening before the rest day
    public void Courses_take_turns_until_the_season_ends(int days, int coming)
    {
        const int Tonight = 5000;
        Open(RESULT.SUCCEED, Tonight + days * 24 * 60 * 60);
        _game.Tap("CourseButton");
        _game.Run(() => Wait.Until(() => _game.Windows.TopWindow is UIPVPEventDescriptionWindow));
        PVPRankSetting rank = ZentorDocument.Instance!.PVPRankSetting.Values.MinBy(row => row.Rank)!;
        string[] others = [.. rank.StageID.Skip(1).Select(course => ZUtility.GetCourseFeatures(ZentorDocument.Instance.Stages[course]))];
        Assert.Equal(others.Take(coming), others.Where(_game.Shows));
        Assert.Empty(_game.Errors);
    }

    [Theory]
    [InlineData(1, false, "Reach Dusk Wing to enter the world ranking.")]
    [InlineData(9, false, "Fly a race today to enter the world ranking.")]
    [InlineData(9, true, "42")] // far below the listed places
    public void Worlds_best_say_where_the_player_stands(int rank, bool isAmong, string says)
    {
        ZClient.Account!.PVPRank = rank;
        IEnumerable<SPVPInfo> places = Enumerable.Range(1, 50).Select(place =>
            new SPVPInfo(isAmong && place == 42 ? ZClient.Account.ID.ID : -place, "Moss", 9000 - place, place, 50500001, 3, false));
        UIPVPWindow window = Open(RESULT.SUCCEED, masters: [.. places]);
        _game.Run(() => window.MoveToPage(UIPVPWindow.UIPageType.WorldRanking));
        Assert.True(_game.Shows(says));
        Assert.Equal(!isAmong, _game.Shows("Not on the list yet"));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void Each_rank_that_was_reached_has_a_full_chest_until_it_is_opened()
    {
        ZClient.Account!.PVPRank = 3;
        ZClient.Account.PVPReceiveRank = 0b001;
        UIPVPWindow window = Open(RESULT.SUCCEED);
        _game.Run(() => window.MoveToPage(UIPVPWindow.UIPageType.WorldRanking));
        IEnumerable<int> looks = window.Object.AllBelow<UIPVPRankRewardItem>().Take(4)
            .Select(chest => chest.Object.Children.Index().Single(look => look.Item.ActiveSelf).Index);
        Assert.Equal("Received Receivable Receivable Lock", string.Join(' ', looks.Select(look => (UIPVPRankRewardItem.UIStatus)look)));
    }

    [Fact]
    public void Rankings_begin_at_their_top_at_each_visit()
    {
        SPVPInfo[] places = [.. Enumerable.Range(1, 50)
            .Select(place => new SPVPInfo(place == 12 ? ZClient.Account!.ID.ID : -place, "Moss", 9000 - place, place, 50500001, 3, false))];
        UIPVPWindow window = Open(RESULT.SUCCEED, masters: places, group: places[..20]);
        for (int visit = 0; visit < 2; visit++)
            foreach (UIPVPWindow.UIPageType page in Enum.GetValues<UIPVPWindow.UIPageType>())
            {
                _game.Run(() => window.MoveToPage(page));
                UIPVPRankingTesselGridAdapter list = window.Object.AllBelow<UIPVPRankingTesselGridAdapter>()[0];
                Assert.Equal(0, list.Offset);
                _game.Do(() => list.Offset = 300);
            }
    }

    [Theory]
    [InlineData(RESULT.SUCCEED, true)]
    [InlineData(RESULT.ERROR_PVP_REST_DAY, false)]
    public void Pay_asks_for_a_race_and_promises_results_only_when_there_are_any(RESULT state, bool areThere)
    {
        Open(state);
        _game.Tap("PayButton");
        _game.Run(() => Wait.Until(() => _game.Windows.TopWindow is UIPVPRankingRewardWindow));
        Assert.Equal((areThere, areThere), (_game.Shows(LocalizationManager.Get(810009620)), _game.Shows("Results in")));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(900)]
    public void Pay_is_promised_only_to_who_flew_today(int score)
    {
        ZClient.Account!.PVPRank = 1;
        Open(RESULT.SUCCEED, group: [new SPVPInfo(ZClient.Account.ID.ID, "Moss", score, 12, 50500001, 3, false)]);
        _game.Tap("PayButton");
        _game.Run(() => Wait.Until(() => _game.Windows.TopWindow is UIPVPRankingRewardWindow));
        Assert.Equal(score == 0, _game.Shows(LocalizationManager.Get(810009620)));
    }

    [Theory]
    [InlineData(51, false)] // below all places that are paid
    [InlineData(0, true)]
    public void Worlds_pay_asks_for_a_race_only_who_hasnt_flown_today(int place, bool isAsked)
    {
        ZClient.Account!.PVPRank = 9;
        UIPVPWindow window = Open(RESULT.SUCCEED, masters: [.. Enumerable.Range(1, 51)
            .Select(i => new SPVPInfo(i == place ? ZClient.Account.ID.ID : -i, "Moss", 9000 - i, i, 50500001, 3, false))]);
        _game.Run(() => window.MoveToPage(UIPVPWindow.UIPageType.WorldRanking));
        _game.Tap("btnMasterRewardReview");
        _game.Run(() => Wait.Until(() => _game.Windows.TopWindow is UIPVPRankingRewardWindow));
        Assert.Equal(isAsked, _game.Windows.TopWindow!.Object.AllBelow<UIText>(includeInactive: false)
            .Any(text => text.Text == LocalizationManager.Get(810009627)));
    }

    [Theory]
    [InlineData(RESULT.SUCCEED, false)]
    [InlineData(RESULT.SUCCEED, true)]
    [InlineData(RESULT.ERROR_PVP_REST_DAY, false)] // a season has begun
    [InlineData(RESULT.ERROR_PVP_REST_DAY, true)]
    [InlineData(RESULT.SUCCEED, true, 90_000)] // the computer's clock was set back by a day
    public void Day_that_ended_on_the_worlds_page_is_over_on_the_groups(RESULT state, bool isAwaited, int left = 0)
    {
        UIPVPWindow window = Open(state);
        _game.Run(() => window.MoveToPage(UIPVPWindow.UIPageType.WorldRanking));
        _game.Do(() => window.Assign(Answer(state, today: left)));
        if (isAwaited)
            _game.Do(() => new ZentorEventArgs(EGameEvent.DAY_CHANGED).SendEvent());
        else
            _game.Run(() => window.MoveToPage(UIPVPWindow.UIPageType.GroupRanking));
        _game.Run(() => Wait.Until(() => window.IsPVPLocked && _game.Shows("The paint is drying"))); // the servers admit no new player yet
        Assert.False(_game.Find("FlyButton").Get<UIButton>()!.Interactable);
    }

    [Fact]
    public void Who_arranges_the_fleet_at_tea_time_can_race_as_soon_as_it_is_over()
    {
        Open(RESULT.ERROR_PVP_TEA_TIME);
        _game.Tap("TeamButton");
        _game.Run(() => Wait.Until(() => _game.Windows.TopWindow is UIFormationWindow));
        Assert.True(_game.Shows("Tea time"));
        NetPVPInfoAck next = Answer(RESULT.SUCCEED, 5000) with { PVP_Day = 3 + (int)ZentorDocument.Instance!.GameConfigs.PVPStageChange };
        _game.Do(() => new ZentorEventPVPInfoReceivedArgs(next).SendEvent());
        Assert.True(_game.Shows("Find rivals"));
        Assert.Equal(ZUtility.GetCourse(next.PVP_Day), GameData.GetData(ZDefine.KEY_GAME_STAGE_ID, 0L)); // the servers refuse yesterday's
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)] // the computer has just woken
    public void Who_is_told_that_a_race_is_refused_then_sees_the_new_day(bool isKnown)
    {
        UIPVPWindow window = Open(RESULT.SUCCEED);
        _game.Tap("TeamButton");
        _game.Run(() => Wait.Until(() => _game.Windows.TopWindow is UIFormationWindow));
        if (!isKnown)
            _game.Do(() => window.Assign(Answer(RESULT.SUCCEED, today: 0)));
        _game.Tap("btnPVPGrouping");
        _game.Run(() => Wait.Until(() => MessageBox.Instance!.Object.ActiveSelf)); // the servers admit no new player yet
        if (isKnown)
            _game.Do(() => new ZentorEventPVPInfoReceivedArgs(Answer(RESULT.ERROR_PVP_REST_DAY, 5000)).SendEvent());
        _game.Run(MessageBox.Instance!.ButtonConfirmOnClick);
        _game.Step(5);
        Assert.False(_game.Find("btnPVPGrouping").Get<UIButton>()!.Interactable);
    }

    [Fact]
    public void A_name_that_is_changed_above_the_arena_stands_there_at_once()
    {
        Open(RESULT.SUCCEED, group: [new SPVPInfo(ZClient.Account!.ID.ID, "Skylark", 900, 12, 50500001, 3, false)]);
        _game.Run(() => ZClient.Instance!.PlayerChangeName("Moss Green"));
        Assert.True(_game.Shows("Moss Green"));
    }

    [Theory]
    [InlineData(9, 0, 0)]
    [InlineData(8, 2, 0)] // one rank is left to rise
    [InlineData(7, 1, 1)]
    public void Pay_promises_no_rank_above_the_highest(int rank, int one, int two)
    {
        _game.Open<UIPVPRankingRewardWindow>(window => window.InitGroupRanking(1, 0, ZClient.Account!.PVPJoin).Forget());
        _game.Step(20);
        string name = ZContentManager.Assets.GetRankingPVP(rank).Name;
        UIPVPPayLine[] lines = [.. _game.Windows.TopWindow!.Object.AllBelow<UIPVPPayLine>()
            .Where(line => line.Object.AllBelow<UIText>().Any(text => text.Text.StartsWith($"{name} \n", StringComparison.Ordinal)))];
        Assert.Equal((3, one, two),
            (lines.Length, lines.Count(line => line.Object.Find("one")!.ActiveSelf),
                lines.Count(line => line.Object.Find("two")!.ActiveSelf)));
    }

    [Theory]
    [InlineData(3, "1 ~ 3")]
    [InlineData(4, "4 ~ 8")]
    [InlineData(9, "9 ~ 20")]
    public void Pay_of_the_players_own_place_stands_on_top(int place, string places)
    {
        _game.Open<UIPVPRankingRewardWindow>(window => window.InitGroupRanking(1, place, ZClient.Account!.PVPJoin).Forget());
        _game.Step(20);
        Assert.Contains(_game.Find("uiPlayerRewardItem").AllBelow<UIText>(), text => text.Text.EndsWith(places, StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(9, 9000, 0, 0)]
    [InlineData(8, 9000, 0, 8)]
    [InlineData(7, 9000, 3, 5)]
    [InlineData(7, 2, 1, 0)] // only the first has flown today
    public void Group_promises_no_rank_above_the_highest_either(int rank, int best, int two, int one)
    {
        ZClient.Account!.PVPRank = rank;
        IEnumerable<SPVPInfo> group = Enumerable.Range(1, 20).Select(place =>
            new SPVPInfo(place == 12 ? ZClient.Account.ID.ID : -place, "Moss", Math.Max(best - place, 0), place, 50500001, 3, false));
        Open(RESULT.SUCCEED, group: [.. group]);
        List<ZPVPRankingGridItemData> lines = _game.Find("GroupPage").GetBelow<UIPVPRankingTesselGridAdapter>()!.Data;
        Assert.Equal((20, two, one),
            (lines.Count, lines.Count(line => line.IsPromotionLevel2), lines.Count(line => line.IsPromotionLevel1)));
        // A line explains the arrows.
        Assert.Equal(rank < 9, _game.Find("GroupPage").AllBelow<UIText>().Any(text => text.Text == LocalizationManager.Get(810009629)));
    }

    [Theory]
    [InlineData(9, false)]
    [InlineData(1, true)] // a season has begun meanwhile
    public void A_worse_place_in_the_world_is_a_joy_only_after_another_climb(int rankBetween, bool isJoy)
    {
        Visit(rank: 9, place: 10);
        Visit(rankBetween, place: 0);
        Visit(rank: 9, place: 50);
        Assert.Equal(isJoy, _game.Windows.TopWindow!.Object.AllBelow<UIImage>(includeInactive: false)
            .Any(image => image.Object.Parent!.Name == "worldPaint"));

        void Visit(int rank, int place)
        {
            foreach (UIPVPRankingUpWindow told in _game.Windows.Object.AllBelow<UIPVPRankingUpWindow>())
                _game.Close(told);
            ZClient.Account!.PVPRank = rank;
            ZUtility.SetPVPWorldPerformanceData(place);
            UIPVPWindow window = Open(RESULT.SUCCEED);
            _game.Run(() => window.MoveToPage(UIPVPWindow.UIPageType.WorldRanking));
            if (place > 0)
                _game.Run(() => Wait.Until(() => _game.Windows.TopWindow is UIPVPRankingUpWindow));
        }
    }

    [Fact]
    public void Half_a_pair_is_told_before_the_race()
    {
        UIPVPWindow window = Open(RESULT.SUCCEED);
        ZFleetData fleet = ZUtility.GetLatestMainFleetData()!;
        fleet.PilotList[0] = 0;
        _game.Run(() => ZUtility.ServerPVPFleetChange(fleet, 0));
        _game.Run(() => window.MoveToPage(UIPVPWindow.UIPageType.GroupRanking));
        _game.Run(() => Wait.While(() => _game.IsBlocked));
        Assert.True(_game.Shows("Crews incomplete"));
        _game.TapText(LocalizationManager.Get(Fly));
        _game.Run(() => Wait.Until(() => _game.Windows.TopWindow is UIFloatingWindow));
        Assert.True(_game.Shows(LocalizationManager.Get(ZDefine.LOCALIZATION_FORMATION_ILLEGAL_FLEET)));
    }

    [Fact]
    public void Refused_race_costs_nothing_and_leaves_the_lobby_free()
    {
        int energy = GameTools.GetCurrentAP();
        SceneObject icon = _game.Open<UISampleWindow>().Object;
        Task<bool> first = _game.Start(() => UIPVPGroupingWindow.Enter(1, 5, icon, [])),
            second = _game.Start(() => UIPVPGroupingWindow.Enter(1, 5, icon, []));
        Assert.False(_game.Run(() => second)); // a second tap sends no request
        Assert.False(first.IsCompleted);
        _game.Run(() => Wait.Until(() => MessageBox.Instance!.Object.ActiveSelf)); // the servers say why
        _game.Run(MessageBox.Instance!.ButtonConfirmOnClick);
        Assert.False(_game.Run(() => first));
        Assert.Equal((energy, false), (GameTools.GetCurrentAP(), _game.IsBlocked));
    }

    [Theory]
    [InlineData(0)] // made up by the game
    [InlineData(3)]
    [InlineData(9)] // more than there are places
    public void Eight_pilots_come_together_whoever_the_servers_name(int named)
    {
        SPVPGameData[] rivals = [.. Enumerable.Range(1, named).Select(i => new SPVPGameData(i, $"Rival {i}", 50500001, 3, "no trace"))];
        UIPVPGroupingWindow window = _game.Open<UIPVPGroupingWindow>(opened =>
            opened.Assign(new NetPVPStageEnterAck { OpponentList = rivals }).Forget());
        _game.Step(10);
        string[] names = [.. window.Object.AllBelow<UIPVPGroupingCompetitor>(includeInactive: true).Select(slot => slot.PlayerName)];
        Assert.Equal((8, 8), (names.Length, names.Distinct().Count(name => name.Length > 0)));
        Assert.Equal(Math.Min(named, 7), names.Count(name => name.StartsWith("Rival", StringComparison.Ordinal)));
    }

    [Fact]
    public void Team_that_cant_be_read_becomes_the_usual_one()
    {
        var player = new UIPVPWindow.PlayerData(7, 100, 3, 4, 50500001, "Saltwind", false);
        _game.Open<UIPVPPlayerDetailWindow>(window => window.Show(player, "no fleet"));
        Assert.True(_game.Shows("Saltwind") && _game.Shows("Corvid"));
        Assert.Single(_game.Errors);
    }

    [Fact]
    public void A_teams_might_is_that_of_the_aircraft_that_are_shown()
    {
        var team = new PVPPlayerView { Leader = 210100, LPower = 1000 };
        team.Wingmans.Add(Enumerable.Repeat(new PVPWingmanGroup { Power = 200 }, 3)); // there are two places
        _game.Open<UIPVPPlayerDetailWindow>(window =>
            window.Show(new UIPVPWindow.PlayerData(7, 100, 3, 4, 50500001, "Saltwind", false), Convert.ToBase64String(team.ToByteArray())));
        _game.Wait(1);
        Assert.True(_game.Shows("1,400"));
    }

    [Fact]
    public void Others_see_a_fleet_as_strong_and_fast_as_it_is()
    {
        ZFleetData fleet = ZUtility.GetPVPFleetToFly()!;
        Assert.True(_game.Run(() => ZUtility.ServerPVPFleetChange(fleet, 0)));
        _game.Run(() => UIPVPPlayerDetailWindow.Open(
            new UIPVPWindow.PlayerData(ZClient.Account!.ID.ID, 100, 3, 4, 50500001, "Saltwind", false), isMaster: false));
        _game.Wait(1);
        string[] shown = [.. new[] { "uiTotalMight", "uiTotalSpeed" }.Select(figure => _game.Find(figure).GetBelow<UIText>()!.Text)];
        Assert.Equal([NumberTexts.Grouped[fleet.Might], NumberTexts.Grouped[fleet.Speed]], shown);
    }

    [Theory]
    [InlineData("[]", true)]
    [InlineData("[50500004]", false)]
    public void A_chest_promises_no_helmet_that_the_player_has(string helmets, bool isPromised)
    {
        ZClient.Account!.HelmetsJData = helmets;
        _game.Open<UIPVPRewardPreviewWindow>(window => window.Assign(33760060, UIPVPRewardPreviewWindow.RewardType.Ranking, 6));
        Assert.Equal(isPromised, _game.Shows("Signal Orange"));
    }

    private static NetPVPInfoAck Answer(RESULT state, int today) =>
        new()
        {
            responseResult = new NetResult { ResponseCode = (RESULT)(-(int)state) },
            PVP_id = 1,
            PVP_Day = 3,
            LeftTime_Today = today,
            LeftTime = 90_000,
            LeftTime_TeaTime = 200,
        };

    private UIPVPWindow Open(RESULT state, int left = 90_000, SPVPInfo[]? masters = null, SPVPInfo[]? group = null)
    {
        UIPVPWindow window = _game.Open<UIPVPWindow>(opened =>
            opened.Assign(Answer(state, 5000) with { LeftTime = left, GrandMaster = masters!, Current = group! }));
        _game.Run(() => window.MoveToPage(UIPVPWindow.UIPageType.GroupRanking));
        _game.Run(() => Wait.While(() => _game.IsBlocked));
        return window;
    }
}
