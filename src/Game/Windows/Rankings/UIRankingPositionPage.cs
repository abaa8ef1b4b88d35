/*
 * Shows the ranking of the board that is selected in UIRankingWindow, with the player's own line,
 * the time left and the ways to the other pages. The window calls Refresh after it has loaded the
 * data and whenever it moves to this page, also for a change between local and world. The data
 * stays in the window and is read anew each time. Refresh ends by starting CheckSystemLocker,
 * which runs on by itself and may unlock the hall of past winners.
 */
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;
using static Zentor.Game.Windows.UIRankingWindow;

namespace Zentor.Game.Windows;

/// <summary>The ranking of the season. The player's own place is always visible.</summary>
public sealed class UIRankingPositionPage : Component
{
    /// <summary>Unlocked with the second season, because there are no winners before.</summary>
    private const long _SYSTEM_UNLOCK_ID_HALL_OF_FAME = ZDefine.SYSTEM_UNLOCK_ID_HALL_OF_FAME;

    private const long InTheWorld = 810009715;

    [FromTemplate] private readonly UIRankingWindow _uiRankingWindow = null!;
    [FromTemplate] private readonly UISystemLocker _uiSystemLocker = null!;
    [FromTemplate] private readonly UIImage _imageSeason = null!;
    [FromTemplate] private readonly UIText _textSeason = null!;
    [FromTemplate] private readonly Countdown _textCountDown = null!;
    [FromTemplate] private readonly SceneObject _goNoPlayerRanking = null!;
    [FromTemplate] private readonly UILeaderBoardLine _uiPlayerRankingItem = null!;
    [FromTemplate] private readonly SceneObject _goNoAllRanking = null!;
    [FromTemplate] private readonly UILeaderBoardRankingTesselGridAdapter _uiRankingAdapter = null!;
    [FromTemplate] private readonly UIButton _btnReward = null!;
    [FromTemplate] private readonly SceneObject _goRewardButtonEffect = null!;
    [FromTemplate] private readonly UIButton _btnHall = null!;

    public void Refresh()
    {
        NetLeaderboardGetAck info = _uiRankingWindow.LeaderBoardInfo;
        _textSeason.Text = _uiRankingWindow.Title;
        ZUtility.SetCachedSprite(_imageSeason, _uiRankingWindow.Season.ImageAddr, false).Forget();
        _textCountDown.Begin(_uiRankingWindow.SecondsLeft, LocalizationManager.Get(ZDefine.LOCALIZATION_COUNT_DOWN_END));

        // The same words go to the player's own line and to the list, so both describe a place
        // alike.
        string words = LocalizationManager.Get(_uiRankingWindow.IsLocalType ? ZDefine.LOCALIZATION_PLACE_ON_COAST : InTheWorld);
        UILeaderBoardRankingTesselGridAdapter.ShowOwn(info.self_LB_Info, words, _uiPlayerRankingItem, _goNoPlayerRanking);
        // True for a missing list as well as for an empty one.
        _goNoAllRanking.SetActive(info.current is not [_, ..]);
        _uiRankingAdapter.Show(info.current, words);

        // Local and world boards have separate rewards. The button works only if the shown board
        // has at least one; without a design the list is null and the button is off.
        _btnReward.Interactable = (_uiRankingWindow.IsLocalType
            ? _uiRankingWindow.LeaderBoardDesign?.LeaderboardRewardID
            : _uiRankingWindow.LeaderBoardDesign?.GlobalRewardID) is { Count: > 0 };
        _goRewardButtonEffect.SetActive(_btnReward.Interactable);
        CheckSystemLocker().Forget();
    }

    protected override void OnCreated()
    {
        // The board is read at the time of the click, so the reward page opens for the one that is
        // shown then.
        _btnReward.Click.Add(() => _uiRankingWindow.MoveToPage(UIPageType.Reward, _uiRankingWindow.InfoType, false));
        _btnHall.Click.Add(() => _uiRankingWindow.MoveToPage(UIPageType.Hall, _uiRankingWindow.InfoType, false));
    }

    /// <summary>
    /// The order matters: the lock is assigned first, then the system is unlocked on the server,
    /// then the unlock window is played, and the lock's own animation comes last.
    /// </summary>
    private async Task CheckSystemLocker()
    {
        _uiSystemLocker.Assign(_SYSTEM_UNLOCK_ID_HALL_OF_FAME);
        // In the first season, or without a design, the lock is left as assigned.
        if (_uiRankingWindow.LeaderBoardDesign is not { Term: > 1 })
            return;
        if (!ZUtility.IsSystemUnlocked(_SYSTEM_UNLOCK_ID_HALL_OF_FAME))
            await ZClient.Instance!.SetSystemUnlocked(_SYSTEM_UNLOCK_ID_HALL_OF_FAME);
        // Checked apart from the unlocking, so the window still comes if the system was unlocked
        // earlier but the window hasn't been played.
        if (!ZUtility.SystemUnlockPlayed(_SYSTEM_UNLOCK_ID_HALL_OF_FAME, ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_WINDOW))
            await ZUtility.TryPlaySystemUnlockWindow(_SYSTEM_UNLOCK_ID_HALL_OF_FAME, true);
        // The page may have been closed during the waits above.
        if (IsRunning)
            await _uiSystemLocker.TryPlayUnlock();
    }
}
