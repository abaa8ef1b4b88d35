/*
 * Shows the season's title, picture and time left, and passes the selected board on to
 * UILeaderBoardRewards, which builds the lines. It runs each time the page is enabled and relies
 * on UIRankingWindow having loaded the data and set the board before.
 */
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Rewards at the end of the contest.</summary>
public sealed class UIRankingRewardPage : Component
{
    [FromTemplate] private readonly UIRankingWindow _uiRankingWindow = null!;
    [FromTemplate] private readonly UIImage _imageSeason = null!;
    [FromTemplate] private readonly UIText _textSeason = null!;
    [FromTemplate] private readonly Countdown _textCountDown = null!;
    [FromTemplate] private readonly UILeaderBoardRewards _rewards = null!;

    protected override void OnEnabled()
    {
        // Without a season's design the texts and rewards are left untouched.
        if (_uiRankingWindow.LeaderBoardDesign == null)
            return;
        _textSeason.Text = _uiRankingWindow.Title;
        ZUtility.SetCachedSprite(_imageSeason, _uiRankingWindow.Season.ImageAddr, false).Forget();
        _textCountDown.Begin(_uiRankingWindow.SecondsLeft, LocalizationManager.Get(ZDefine.LOCALIZATION_COUNT_DOWN_END));
        _rewards.Show(_uiRankingWindow.LeaderBoardID, _uiRankingWindow.LeaderBoardInfo, _uiRankingWindow.IsLocalType);
    }
}
