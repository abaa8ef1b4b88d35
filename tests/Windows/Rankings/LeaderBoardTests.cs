using Zentor.Design;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Networking;
using SyncedLeaderBoardInfo = Zentor.Game.Windows.UIActivityDetailWindow_SimpleLeaderBoard.SyncedLeaderBoardInfo;

namespace Zentor.Windows.Tests.Rankings;

public sealed class LeaderBoardTests : IDisposable
{
    private const long Reputation = 46000001, Day = 46000002, Week = 46000003;

    private readonly HeadlessGame _game = new();
    private readonly MovedClock _clock = MovedClock.On(DayOfWeek.Wednesday);

    public LeaderBoardTests() => _game.SignIn(_clock);

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(20, 50, "2 - 20")]
    [InlineData(50, 50, "21 - 100")]
    [InlineData(0, -1, null)] // without a place no share is marked
    [InlineData(99, 50, null)] // a place that the board doesn't have
    public void Only_a_place_on_the_board_has_a_share(int rank, int score, string? share)
    {
        var own = new SLeaderboardInfo(ZClient.Account!.ID.ID, rank, 50500001, "Skylark", 0, "", score, 1, false, "", "");
        var answers = new Dictionary<long, SyncedLeaderBoardInfo>
        {
            [Day] = new(0, new NetLeaderboardGetAck { self_LB_Info = own, totalPlayerCount = 50 }),
        };
        UILeaderBoardRewardWindow window = _game.Open<UILeaderBoardRewardWindow>(window => window.Init([Day, Week], answers));
        _game.Wait(0.5);
        UIStageReward mine = window.Object.AllBelow<UIStageReward>(includeInactive: true)[0];
        Assert.Equal(share != null, mine.Object.ActiveSelf);
        if (share != null)
            Assert.Equal(share, mine.Object.GetBelow<UIText>()!.Text);
        _game.TapText("Weekly"); // without an answer no share is marked
        _game.Wait(0.5);
        Assert.False(mine.Object.ActiveSelf);
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void Reward_without_a_row_is_left_out_and_named()
    {
        LeaderboardSetting row = ZentorDocument.Instance!.LeaderboardSetting[Day];
        row.LeaderboardRewardID.Add(7);
        _game.Open<UILeaderBoardRewardWindow>(window => window.Init([Day], new Dictionary<long, SyncedLeaderBoardInfo>()));
        row.LeaderboardRewardID.Remove(7); // the next test reads the same document
        Assert.Equal([$"Invalid leader board reward ID 7 in leader board setting ID {Day}"], _game.Errors);
    }

    [Theory]
    [InlineData("Coast", "Place 3 on the coast")]
    [InlineData("World", "Place 3 in the world")]
    public void Profile_speaks_of_the_board_that_led_there(string board, string says)
    {
        _game.Open<UIRankingWindow>();
        _game.Run(() => Wait.Until(() => _game.Shows("Reputation") && !_game.IsBlocked));
        _game.Wait(0.5);
        Close<UIRankingNewSeasonWindow>();
        _game.Tap(board);
        _game.Wait(0.5);
        Look(says);
    }

    [Fact]
    public void Profile_speaks_of_the_endless_run()
    {
        SLeaderboardInfo[] places =
            _game.Run(() => ZClient.Instance!.GetLeaderBoard(ELeaderboardType.Leaderboard_Personal_Local, Reputation)).current[..3];
        _game.Open<UILeaderBoardRankingWindow>(window => window.Init([Day],
            new Dictionary<long, SyncedLeaderBoardInfo> { [Day] = new(0, new NetLeaderboardGetAck { current = places }) }));
        _game.Wait(0.5);
        Look("Place 3 on the Endless Run");
    }

    [Fact]
    public void A_name_that_is_changed_above_the_board_stands_there_at_once()
    {
        var own = new SLeaderboardInfo(ZClient.Account!.ID.ID, 3, 50500001, "Skylark", 0, "", 900, 1, false, "", "");
        var answers = new Dictionary<long, SyncedLeaderBoardInfo>
        {
            [Day] = new(0, new NetLeaderboardGetAck { self_LB_Info = own, current = [own] }),
        };
        UILeaderBoardRankingWindow window = _game.Open<UILeaderBoardRankingWindow>(window => window.Init([Day], answers));
        _game.Wait(0.5);
        _game.Run(() => ZClient.Instance!.PlayerChangeName("Moss Green"));
        // In the list and below it.
        Assert.Equal(2, window.Object.AllBelow<UIText>(includeInactive: false).Count(text => text.Text == "Moss Green"));
    }

    [Fact]
    public void Each_board_begins_at_its_top_however_far_the_player_read_the_last_one()
    {
        var board = new SyncedLeaderBoardInfo(0,
            _game.Run(() => ZClient.Instance!.GetLeaderBoard(ELeaderboardType.Leaderboard_Personal_Local, Reputation)));
        UILeaderBoardRankingTesselGridAdapter list = Open();
        _game.Do(() => list.Offset = 1000);
        _game.TapText("Weekly");
        Assert.Equal((0, true), (list.Offset, list.FindVisible(0) != null));
        _game.Do(() => list.Offset = 1000);
        _game.Close(_game.Windows.TopWindow!);
        Assert.Equal((0, true), (Open().Offset, list.FindVisible(0) != null));

        UILeaderBoardRankingTesselGridAdapter Open()
        {
            UILeaderBoardRankingWindow window = _game.Open<UILeaderBoardRankingWindow>(window =>
                window.Init([Day, Week], new Dictionary<long, SyncedLeaderBoardInfo> { [Day] = board, [Week] = board }));
            _game.Wait(0.5);
            return window.Object.GetBelow<UILeaderBoardRankingTesselGridAdapter>()!;
        }
    }

    [Fact]
    public void Board_without_the_world_opens_and_keeps_that_tab_shut()
    {
        LeaderboardSetting row = ZentorDocument.Instance!.LeaderboardSetting[Reputation]; // the servers read the same document
        row.AreaBoard = false;
        try
        {
            UIRankingWindow window = _game.Open<UIRankingWindow>();
            _game.Run(() => Wait.Until(() =>
                window.Object.AllBelow<UIImage>().Exists(image => image.Object is { Name: "goGlobalLock", ActiveInHierarchy: true })));
            _game.Wait(0.5);
            Assert.False(MessageBox.Instance!.Object.ActiveSelf);
        }
        finally
        {
            row.AreaBoard = true;
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)] // the computer's clock was set back
    public void Nobody_reads_the_boards_of_another_season_or_day(int direction)
    {
        UIRankingWindow contest = _game.Open<UIRankingWindow>();
        _game.Run(() => Wait.Until(() => contest.SecondsLeft > 0 && !_game.IsBlocked));
        _game.Wait(0.5);
        Close<UIRankingNewSeasonWindow>();
        _game.Open<UILeaderBoardRankingWindow>(window => window.Init([Day], new Dictionary<long, SyncedLeaderBoardInfo>()));
        _clock.Pass(TimeSpan.FromSeconds(direction * (contest.SecondsLeft + 1)));
        _game.Run(() => ZClient.Instance!.GetPlayerUpdate()); // brings the new time
        Assert.False(IsOfNow());
        _game.BeginDay();
        _game.Run(() => Wait.Until(() => IsOfNow() && _game.Windows.TopWindow == contest));
        Assert.Empty(_game.Errors);

        bool IsOfNow() => contest.SecondsLeft is > 0 and <= 7 * GameDays.DaySeconds;
    }

    [Fact]
    public void Range_shows_an_icon_for_each_thing_that_it_earns()
    {
        long pair = ZentorDocument.Instance!.Give.Keys.First(id => ZContentManager.Assets.GetGive(id).rewardItemIDs.Length == 2);
        var line = _game.Start(() => new Template("t", """<Panel><Use template="widget/LeaderBoardRewardItem"/></Panel>""")
            .Instantiate().GetBelow<UILeaderBoardRewardItem>()!);
        _game.Do(() => line.SetRangeDesc("4 - 10"));
        _game.Run(() => line.SetRewardID(pair));
        Assert.Equal("4 - 10", line.Object.GetBelow<UIText>()!.Text);
        Assert.Equal(2, line.Object.AllBelow<UIImage>().Count(icon => icon.OverrideSprite != null));
    }

    private void Look(string says)
    {
        _game.Tap("Item_2");
        _game.Run(() => Wait.Until(() => _game.Windows.TopWindow is UIPlayerInfoWithTitleBar));
        _game.Run(() => Wait.Until(() => _game.Shows(says)));
    }

    private void Close<T>() where T : UIGenericWindow
    {
        if (_game.Windows.TopWindow is T window)
            _game.Close(window);
    }
}
