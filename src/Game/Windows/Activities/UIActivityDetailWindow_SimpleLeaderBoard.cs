/*
 * Adds the player's standing to the event window. OnInit takes the leaderboard IDs from the
 * activity named by LBActivityDesignID, loads their boards and calls ShowRanking, which picks one
 * board and fills the texts. The IDs and the loaded table are kept in fields, because the ranking
 * and reward windows opened by the buttons get the same two.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;
using Period = Zentor.Design.LeaderboardPeriod.CatOneofCase;

namespace Zentor.Game.Windows;

/// <summary>An event with a leaderboard: the player's place, and the time until it ends.</summary>
public sealed class UIActivityDetailWindow_SimpleLeaderBoard : UIActivityDetailWindow
{
    /// <param name="SyncedTimeStamp">Time of the answer, in server seconds.</param>
    public readonly record struct SyncedLeaderBoardInfo(long SyncedTimeStamp, NetLeaderboardGetAck Info);

    public readonly record struct LeaderboardRewardEx(long DesignID, LeaderboardReward DesignData);

    private const string Unknown = "--";

    /// <summary>Texts for place and best score by period. The leaderboard with the shortest period is shown.</summary>
    private static readonly (Period Period, long Rank, long Best)[] _periods =
    [
        (Period.Day, ZDefine.LOCALIZATION_LEADERBOARD_RANKING_DAY, ZDefine.LOCALIZATION_LEADERBOARD_BEST_SCORE_DAY),
        (Period.Week, ZDefine.LOCALIZATION_LEADERBOARD_RANKING_WEEK, ZDefine.LOCALIZATION_LEADERBOARD_BEST_SCORE_WEEK),
        (Period.Month, ZDefine.LOCALIZATION_LEADERBOARD_RANKING_MONTH, ZDefine.LOCALIZATION_LEADERBOARD_BEST_SCORE_MONTH),
        (Period.Specify, ZDefine.LOCALIZATION_LEADERBOARD_RANKING_SPECIFY, ZDefine.LOCALIZATION_LEADERBOARD_BEST_SCORE_SPECIFY),
    ];

    [FromTemplate] private readonly UIText _currentRanking = null!;
    [FromTemplate] private readonly UIText _currentRankingPosition = null!;
    [FromTemplate] private readonly UIText _currentBest = null!;
    [FromTemplate] private readonly UIText _historyBest = null!;
    [FromTemplate] private readonly Countdown _timeRemaining = null!;

    /// <summary>Today's best score. Hidden when the leaderboard is for one day, which shows the same.</summary>
    [FromTemplate] private readonly SceneObject _todayScoreRoot = null!;

    [FromTemplate] private readonly UIText _currentRankingDesc = null!;
    [FromTemplate] private readonly UIText _historyBestDesc = null!;

    private Dictionary<long, SyncedLeaderBoardInfo> _syncedLeaderBoardInfoTable = [];
    private IReadOnlyList<long> _lbSettingIDList = [];

    /// <summary>Text for the places that get a reward: "1", "2 - 3", "10%".</summary>
    /// <param name="before">The previous reward; null for the first.</param>
    public static string GetRangeDesc(LeaderboardReward row, LeaderboardReward? before)
    {
        // A reward stores only the last place it covers, so the range starts one after the
        // previous reward's end. With ends 1, 3 and 4 the texts are "1", "2 - 3" and "4"; the last
        // has equal start and end and is written once.
        string current = EndOf(row, 0), previous = before == null ? "" : EndOf(before, 1);
        return previous.Length == 0 || previous == current ? current : $"{previous} - {current}";
    }

    protected override async Task OnInit(ZActivityContent content)
    {
        _lbSettingIDList =
            ZentorDocument.Instance!.Activity.GetValueOrDefault(ActivityData.LBActivityDesignID)?.ActivityType?.LeaderboardEnable?.ID
            ?? (IReadOnlyList<long>)[];
        // Goes on with an empty list after the log; ShowRanking then finds no setting and keeps
        // its placeholders.
        if (_lbSettingIDList.Count == 0)
            Log.Error($"Invalid activity ID {ActivityData.LBActivityDesignID} for endless mdoe, abort parsing");
        // Must be complete before ShowRanking, which looks up the chosen board in this table.
        _syncedLeaderBoardInfoTable = await UILeaderBoardWindow.Load(_lbSettingIDList);
        ShowRanking();
    }

    [BoundInTemplate]
    public void ButtonRankingOnClick() =>
        ZUtility.Open<UILeaderBoardRankingWindow>(window => window.Init(_lbSettingIDList, _syncedLeaderBoardInfoTable));

    [BoundInTemplate]
    public void ButtonRewardOnClick() =>
        ZUtility.Open<UILeaderBoardRewardWindow>(window => window.Init(_lbSettingIDList, _syncedLeaderBoardInfoTable));

    /// <summary>
    /// The extra place is added to rankings only. A percentage has no next place, so 10% followed
    /// by 20% reads "10% - 20%"; P is a fraction, 0.1 for 10%. A missing or other type gives an
    /// empty text, which GetRangeDesc treats as no previous end.
    /// </summary>
    private static string EndOf(LeaderboardReward row, int more) => row.RangeType?.CatCase switch
    {
        RangeType.CatOneofCase.Ranking => NumberTexts.Grouped[row.RangeType.Ranking + more],
        RangeType.CatOneofCase.RP => $"{row.RangeType.RP.P * 100:G15}%",
        _ => "",
    };

    private void ShowRanking()
    {
        // Set first, so that each early return below leaves dashes and not the figures of an
        // earlier Init.
        _currentRanking.Text = _historyBest.Text = Unknown;
        _currentRankingPosition.Text = $"({Unknown})";
        // Needs a chosen stage, which the base class sees to before it calls OnInit.
        _currentBest.Text = EndlessCourse.Figure(ZUtility.GetTodayBestRecord(SelectedStageID));
        (long id, LeaderboardSetting? setting, (Period Period, long Rank, long Best) words) = (
            from period in _periods
            from one in _lbSettingIDList
            let row = ZentorDocument.Instance!.LeaderboardSetting.GetValueOrDefault(one)
            where row?.Period?.CatCase == period.Period
            select (one, row, period)).FirstOrDefault();
        if (setting == null)
            return;
        _todayScoreRoot.SetActive(words.Period != Period.Day);
        _currentRankingDesc.Text = LocalizationManager.Get(words.Rank);
        _historyBestDesc.Text = LocalizationManager.Get(words.Best);
        if (!_syncedLeaderBoardInfoTable.TryGetValue(id, out SyncedLeaderBoardInfo board))
        {
            Log.Error("[SimpleLeaderBoard] Error, info not found!");
            return;
        }

        _timeRemaining.Begin(board.Info.LeftTime, LocalizationManager.Get(ZDefine.LOCALIZATION_COUNT_DOWN_RESULT));
        // A missing entry or a score of 0 means no place yet: the dashes stay, but the countdown
        // above already runs.
        if (board.Info.self_LB_Info is not { score: > 0 } me)
            return;
        _currentRanking.Text = NumberTexts.Grouped[me.rank];
        _historyBest.Text = EndlessCourse.Figure(me.score);
        // IndexOf gives -1 when the rank earns none of this board's rewards, and the range then
        // stays "(--)".
        int place = setting.LeaderboardRewardID.IndexOf(
            ZUtility.GetLeaderBoardRewardIDByRank(id, me.rank, board.Info.totalPlayerCount, isLocal: true));
        if (place >= 0)
            _currentRankingPosition.Text = $"({GetRangeDesc(RewardAt(place)!, place > 0 ? RewardAt(place - 1) : null)})";

        LeaderboardReward? RewardAt(int index) =>
            ZentorDocument.Instance!.LeaderboardReward.GetValueOrDefault(setting.LeaderboardRewardID[index]);
    }
}
