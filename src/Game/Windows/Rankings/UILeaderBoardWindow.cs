/*
 * Shows one leaderboard at a time with its countdown, and leaves the content to the derived
 * window. The opener awaits Load and passes its table to Init, which builds the tabs and selects
 * the first board. Choose then serves both that first selection and the tabs: it marks the tab,
 * restarts the countdown and calls ShowContent. Nothing is requested again while the window is
 * open, so a change of board only reads the table from Init.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;
using Period = Zentor.Design.LeaderboardPeriod.CatOneofCase;
using SyncedLeaderBoardInfo = Zentor.Game.Windows.UIActivityDetailWindow_SimpleLeaderBoard.SyncedLeaderBoardInfo;

namespace Zentor.Game.Windows;

/// <summary>
/// Base of the windows for an event's leaderboards, of which one is shown at a time: day, week, event. The opener loads the data.
/// </summary>
public abstract class UILeaderBoardWindow : UIGenericWindow
{
    [FromTemplate] private readonly Countdown _textCountDown = null!;

    /// <summary>Buttons to change the board. Hidden when there is only one.</summary>
    [FromTemplate] private readonly SceneObject _goCategoryBtnRoot = null!;

    [FromTemplate] private readonly UITabButton _btnCategoryRes = null!;

    private readonly List<(long Board, UITabButton Tab)> _uiCategoryList = [];
    private IReadOnlyDictionary<long, SyncedLeaderBoardInfo> _table = new Dictionary<long, SyncedLeaderBoardInfo>();

    /// <summary>Row of the sheet LeaderboardSetting; 0 for none.</summary>
    protected long CurrentBoard { get; private set; }

    /// <summary>Loads several leaderboards. Those without an answer are left out.</summary>
    public static async Task<Dictionary<long, SyncedLeaderBoardInfo>> Load(IEnumerable<long> boards)
    {
        Dictionary<long, SyncedLeaderBoardInfo> table = [];
        foreach (long board in boards)
        {
            // The boards are requested one after another. Each answer is stored with the server
            // time at its arrival, because its LeftTime counts from then.
            NetLeaderboardGetAck ack = await ZClient.Instance!.GetLeaderBoard(ELeaderboardType.Leaderboard_Personal_Local, board);
            if (ack.Succeed())
                table[board] = new SyncedLeaderBoardInfo(ZDayChangedNotifier.GetCurrentServerTimeStamp(), ack);
        }

        return table;
    }

    public void Init(IReadOnlyList<long> boards, IReadOnlyDictionary<long, SyncedLeaderBoardInfo> table)
    {
        _table = table;
        // Init can be called again, so the tabs of the previous boards have to go first.
        foreach ((_, UITabButton tab) in _uiCategoryList)
            tab.Object.Destroy();
        _uiCategoryList.Clear();
        _goCategoryBtnRoot.SetActive(boards.Count > 1);
        // A single board gets no tab, but it is still selected below.
        foreach (long board in boards.Count > 1 ? boards : [])
        {
            UITabButton tab = _btnCategoryRes.Copy();
            tab.Object.SetActive(true);
            tab.SetTabName(NameOf(board));
            tab.SetOnClickAction(() => Choose(board));
            _uiCategoryList.Add((board, tab));
        }

        // No board may equal the current one here, or Choose would return at once. That would
        // happen with an empty list, whose first board is 0 like the initial value, and when the
        // same board is opened again.
        CurrentBoard = -1;
        Choose(boards.FirstOrDefault());
    }

    protected override void OnWindowAwake() => this.Listen(EGameEvent.DAY_CHANGED, () =>
    {
        if (IsRunning)
            Close().Forget(); // the event behind it loads the new day's boards
    });

    /// <param name="info">The servers' answer; empty when there was none.</param>
    protected abstract void ShowContent(long board, NetLeaderboardGetAck info);

    private static string NameOf(long board)
    {
        // An unknown board is logged and gets an empty name, as does one without a known period.
        if (!ZentorDocument.Instance!.LeaderboardSetting.TryGetValue(board, out LeaderboardSetting? setting))
            Log.Error($"Invalid leader board ID {board} to get reward type");
        return setting?.Period?.CatCase switch
        {
            Period.Day => LocalizationManager.Get(ZDefine.LOCALIZATION_ENDLESS_REWARD_RANKING_DAILY),
            Period.Week => LocalizationManager.Get(ZDefine.LOCALIZATION_ENDLESS_REWARD_RANKING_WEEKLY),
            Period.Month => LocalizationManager.Get(ZDefine.LOCALIZATION_ENDLESS_REWARD_RANKING_MONTHLY),
            Period.Specify => LocalizationManager.Get(ZDefine.LOCALIZATION_ENDLESS_REWARD_RANKING_SPECIFY),
            _ => "",
        };
    }

    private void Choose(long board)
    {
        // A tap on the active tab changes nothing and doesn't restart the countdown.
        if (board == CurrentBoard)
            return;
        CurrentBoard = board;
        foreach ((long other, UITabButton tab) in _uiCategoryList)
            tab.SetTabActive(other == board);
        // A board that Load left out yields the default value here, and ShowContent is still
        // called so that the content of the previous board doesn't stay.
        SyncedLeaderBoardInfo info = _table.GetValueOrDefault(board);
        // The time since the answer is taken off. An answer from second 1000 with 600 left, chosen
        // at 1200, gives 1000 + 600 - 1200 = 400; from 1600 on it gives 0.
        _textCountDown.Begin(Math.Max(info.SyncedTimeStamp + info.Info.LeftTime - ZDayChangedNotifier.GetCurrentServerTimeStamp(), 0),
            LocalizationManager.Get(ZDefine.LOCALIZATION_COUNT_DOWN_RESULT));
        ShowContent(board, info.Info);
    }
}
