/*
 * Fills the endless stage's panel each time it is enabled. Refresh finds the stage, draws ranking
 * and rewards from what is at hand, then loads the leaderboards and draws the ranking again. The
 * buttons hand the stage or the boards on to other windows, reading the fields at the time of the
 * click. While the panel is enabled it also holds a forced setting in the lobby module, which
 * OnDisabled takes back.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The endless stage: the player's best distance, its rewards, and the start.</summary>
public sealed class UILobbyMissionEndlessSubPage : Component
{
    private const string Unknown = "--";
    private const long Share = 841000509;

    [FromTemplate] private readonly UIText _textWeekRanking = null!;

    /// <summary>Beside the place: the share of all players who are as good or better.</summary>
    [FromTemplate] private readonly UIText _textWeekRankingPercentage = null!;

    [FromTemplate] private readonly UIText _textBestToday = null!;
    [FromTemplate] private readonly UIStageReward _stageRewards = null!;
    [FromTemplate] private readonly UIStageReward _extraRewards = null!;
    [FromTemplate] private readonly UIButton _btnRanking = null!;
    [FromTemplate] private readonly UIButton _btnReward = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;
    [FromTemplate] private readonly UIButton _btnClose = null!;

    /// <summary>
    /// 0 until GetStageInfo has run, and also if the sheets have no endless stage. Without an event
    /// it is the lowest ID of that kind.
    /// </summary>
    private long _stageID;
    /// <summary>
    /// In the order of the design sheet; RefreshRanking takes the last one as the week's.
    /// </summary>
    private IReadOnlyList<long> _boards = [];
    private Dictionary<long, UIActivityDetailWindow_SimpleLeaderBoard.SyncedLeaderBoardInfo> _boardInfo = [];

    public async Task Refresh()
    {
        // Must come first, as today's record and the rewards are looked up by the stage's ID.
        await GetStageInfo();
        RefreshRanking();
        RefreshRewardInfo();
        await LoadBoards();
        // The panel may be gone by the time the boards arrive.
        if (IsRunning)
            RefreshRanking();
    }

    protected override void OnCreated()
    {
        _btnRanking.Click.Add(() => ZUtility.Open<UILeaderBoardRankingWindow>(window => window.Init(_boards, _boardInfo)));
        _btnReward.Click.Add(() => ZUtility.Open<UILeaderBoardRewardWindow>(window => window.Init(_boards, _boardInfo)));
        _btnConfirm.Click.Add(ButtonConfirmOnClick);
        _btnClose.Click.Add(() => Object.GetInParents<UILobbyMissionPage>()!.EnterMenu(UILobbyMissionPage.UISubPageType.Menu));
    }

    protected override void OnEnabled()
    {
        ZLobbyModule.Instance?.SetMoveToPageForcibly(this, true);
        Refresh().Forget();
    }

    protected override void OnDisabled() => ZLobbyModule.Instance?.SetMoveToPageForcibly(this, false);

    /// <summary>Loads the stage of the open event. Between two events the usual stage is used.</summary>
    private async Task GetStageInfo() =>
        _stageID = (await ZUtility.GetActivities(StageSubType.Unlimited)).FirstOrDefault()?.Design?.ActivityType.StageEnable.ID[0]
            ?? ZentorDocument.Instance!.Stages.Where(stage => stage.Value.SubType == StageSubType.Unlimited)
                .Select(stage => stage.Key).Order().FirstOrDefault();

    /// <summary>Loads the day's and the week's leaderboard of the event, if it has some.</summary>
    private async Task LoadBoards()
    {
        // Without an event the lookup uses 0; a missing row or list gives an empty list, which
        // hides both leaderboard buttons.
        long races = (await ZUtility.GetActivities(StageSubType.Unlimited)).FirstOrDefault()?.LBActivityDesignID ?? 0;
        _boards = ZentorDocument.Instance!.Activity.GetValueOrDefault(races)?.ActivityType?.LeaderboardEnable?.ID
            ?? (IReadOnlyList<long>)[];
        _boardInfo = await UILeaderBoardWindow.Load(_boards);
    }

    private void RefreshRanking()
    {
        _btnRanking.Object.SetActive(_boards.Count > 0);
        _btnReward.Object.SetActive(_boards.Count > 0);
        // Without boards or a loaded entry this is the default value, which leads to place 0 and
        // so to the text for unknown.
        NetLeaderboardGetAck week = _boards.Count > 0 ? _boardInfo.GetValueOrDefault(_boards[^1]).Info : default;
        int place = week.self_LB_Info is { rank: > 0, score: > 0 } own ? own.rank : 0;
        int players = week.totalPlayerCount;
        _textWeekRanking.Text = place > 0 ? NumberTexts.Grouped[place] : Unknown;
        // Rounded up to whole percent: place 3 of 200 gives (300 + 199) / 200 = 2, and the first
        // place never shows 0. The check against players also rules out a division by zero, and
        // 100L keeps a large place from overflowing.
        _textWeekRankingPercentage.Text = place > 0 && place <= players
            ? LocalizationManager.Format(Share, ((100L * place) + players - 1) / players) : "";
        _textBestToday.Text = EndlessCourse.Figure(ZUtility.GetTodayBestRecord(_stageID));
    }

    private void RefreshRewardInfo()
    {
        if (!ZentorDocument.Instance!.Stages.TryGetValue(_stageID, out Stage? stage))
        {
            Log.Error($"Invalid stage ID {_stageID} for endless mode");
            return;
        }

        _stageRewards.Assign(stage.StageReward, clear: false).Forget();
        _extraRewards.Assign(stage.ExtraReward, clear: false).Forget();
    }

    private Task ButtonConfirmOnClick()
    {
        // The stage and the kind of fleet are handed over before the formation window opens.
        ZUtility.HandOverFlight(_stageID, EFleetType.EFleetType_FleetInfinity);
        GameData.SetData(ZDefine.KEY_SHORTCUT_MISSION_PAGE_CACHE, (int)UILobbyMissionPage.UISubPageType.Endless);
        return UIWindowManager.Instance!.OpenWindow(ZDefine.WINDOW_FORMATION);
    }
}
