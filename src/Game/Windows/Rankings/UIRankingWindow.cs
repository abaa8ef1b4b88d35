using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The season's ranking by score, local and worldwide, with pages for the rewards and for past winners.</summary>
public sealed class UIRankingWindow : UIGenericWindow
{
    public enum UIPageType
    {
        Position = 0,
        Reward = 1,
        Hall = 2,
    }

    public enum UIInfoType
    {
        Local = 0,
        Global = 1,
    }

    /// <summary>Keys of the board and season whose beginning was shown last.</summary>
    private const string AnnouncedKey = ZDefine.KEY_LAST_SEASON_LEADER_BOARD, AnnouncedSeasonKey = "Last.Season.Leader.Board.Season";

    private const long NumberedContest = 810009711;

    [FromTemplate] private readonly UITabButton _uiTabBtnLocal = null!;
    [FromTemplate] private readonly UITabButton _uiTabBtnGlobal = null!;
    [FromTemplate] private readonly SceneObject _goGlobalLock = null!;
    [FromTemplate] private readonly UIRankingPositionPage _uiPositionPage = null!;
    [FromTemplate] private readonly UIRankingRewardPage _goPageReward = null!;
    [FromTemplate] private readonly UIRankingHallOfFamePage _goPageHall = null!;

    private readonly (NetLeaderboardGetAck Ack, long Synced)[] _boards = new (NetLeaderboardGetAck, long)[2];
    private UIPageType _uiPageType;

    /// <summary>Row of the sheet LeaderboardSetting; 0 when there is no season.</summary>
    public long LeaderBoardID { get; private set; }

    public LeaderboardSetting? LeaderBoardDesign { get; private set; }

    public UIInfoType InfoType { get; private set; }

    public bool IsLocalType => InfoType == UIInfoType.Local;

    /// <summary>The servers' answer for the board that is shown; empty when there was none.</summary>
    public NetLeaderboardGetAck LeaderBoardInfo => _boards[(int)InfoType].Ack;

    public int SecondsLeft =>
        (int)Math.Max(_boards[(int)InfoType].Synced + LeaderBoardInfo.LeftTime - ZDayChangedNotifier.GetCurrentServerTimeStamp(), 0);

    /// <summary>Number of the season. Boards can start again with the same number, so the past winners are counted.</summary>
    public long SeasonNumber => Math.Max(_boards[(int)UIInfoType.Local].Ack.totalHOFCount + 1, LeaderBoardDesign?.Term ?? 0);

    /// <summary>Its number: seasons of the pass have the names that belong to the pictures, and end on other days.</summary>
    public string Title => TitleOf(SeasonNumber);

    public ZRankingSeasonContent Season => ContentOf(SeasonNumber);

    public static string TitleOf(long season) => LocalizationManager.Format(NumberedContest, season);

    /// <param name="season">Number of the season, from 1.</param>
    public static ZRankingSeasonContent ContentOf(long season) => ZUtility.GetSeasonContent(first: 1, season - 1);

    /// <param name="forcibly">True to open the page again if it is already shown.</param>
    public void MoveToPage(UIPageType page, UIInfoType board, bool forcibly)
    {
        if (!forcibly && (page, board) == (_uiPageType, InfoType))
            return;
        _uiPageType = page;
        InfoType = board;
        _uiTabBtnLocal.SetTabActive(IsLocalType);
        _uiTabBtnGlobal.SetTabActive(!IsLocalType);
        _goGlobalLock.SetActive(LeaderBoardDesign?.AreaBoard != true);
        _uiPositionPage.Object.SetActive(page == UIPageType.Position);
        _goPageReward.Object.SetActive(page == UIPageType.Reward);
        _goPageHall.Object.SetActive(page == UIPageType.Hall);
        if (page == UIPageType.Position)
            _uiPositionPage.Refresh();
    }

    [BoundInTemplate]
    public override Task GoBack()
    {
        if (_uiPageType == UIPageType.Position)
            return base.GoBack();
        MoveToPage(UIPageType.Position, InfoType, false);
        return Stepped;
    }

    protected override void OnWindowAwake()
    {
        _uiTabBtnLocal.SetOnClickAction(() => MoveToPage(UIPageType.Position, UIInfoType.Local, false));
        _uiTabBtnGlobal.SetOnClickAction(() =>
        {
            if (LeaderBoardDesign?.AreaBoard == true)
                MoveToPage(UIPageType.Position, UIInfoType.Global, false);
        });
        this.Listen(EGameEvent.DAY_CHANGED, () =>
        {
            // The season is over, or the clock was set back.
            if (IsRunning && (SecondsLeft == 0 || ZDayChangedNotifier.GetCurrentServerTimeStamp() < _boards[(int)InfoType].Synced))
                Load().Forget();
        });
    }

    protected override void OnOpening()
    {
        _uiPositionPage.Object.SetActive(false);
        _goPageReward.Object.SetActive(false);
        _goPageHall.Object.SetActive(false);
        Load().Forget();
    }

    private async Task Load()
    {
        ZLobbyModule.Instance?.ActivateLoadingMask(true);
        try
        {
            await GetLeaderBoardInfo();
        }
        finally
        {
            ZLobbyModule.Instance?.ActivateLoadingMask(false);
        }

        if (!IsRunning)
            return;
        MoveToPage(UIPageType.Position, UIInfoType.Local, true);
        await Wait.While(() => Performing, Disabled);
        await Wait.Frames(2, Disabled);
        bool isAnnounced = (SaveManager.GetInt64(AnnouncedKey), SaveManager.GetInt64(AnnouncedSeasonKey)) == (LeaderBoardID, SeasonNumber);
        if (LeaderBoardDesign == null || _boards[(int)UIInfoType.Local].Synced == 0
            || isAnnounced || UIWindowManager.Instance?.TopWindow != this || Closing)
        {
            return; // already shown, or another window is open: then it is shown the next time
        }

        SaveManager.SetInt64(AnnouncedKey, LeaderBoardID);
        SaveManager.SetInt64(AnnouncedSeasonKey, SeasonNumber);
        ZUtility.Open<UIRankingNewSeasonWindow>(window => window.PlayNewSeason(LeaderBoardID, SeasonNumber));
    }

    private async Task GetLeaderBoardInfo()
    {
        LeaderBoardID = 0;
        LeaderBoardDesign = null;
        Array.Clear(_boards);
        if ((await ZUtility.GetActivities(LeaderboardType.TotalReputation))
            .FirstOrDefault()?.LBActivityDesign?.ActivityType.LeaderboardEnable.ID is not [var id, ..])
        {
            return;
        }

        LeaderBoardID = id;
        LeaderBoardDesign = ZentorDocument.Instance!.LeaderboardSetting.GetValueOrDefault(id);
        if (LeaderBoardDesign == null)
            Log.Error($"Invalid leader board setting ID {id}");
        foreach (ELeaderboardType type in
            new[] { ELeaderboardType.Leaderboard_Personal_Local, ELeaderboardType.Leaderboard_Personal_Global })
        {
            if (type == ELeaderboardType.Leaderboard_Personal_Global && LeaderBoardDesign?.AreaBoard != true)
                continue; // the servers have no such board
            NetLeaderboardGetAck ack = await ZClient.Instance!.GetLeaderBoard(type, id);
            if (ack.Succeed())
                _boards[(int)type] = (ack, ZDayChangedNotifier.GetCurrentServerTimeStamp());
        }
    }
}
