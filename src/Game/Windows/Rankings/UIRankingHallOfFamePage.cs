using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The wall behind the bar: last season's first three in front, below them the winner of each season.</summary>
public sealed class UIRankingHallOfFamePage : Component
{
    [FromTemplate] private readonly UIRankingWindow _uiRankingWindow = null!;
    [FromTemplate] private readonly UIImage _imagePreviousSeason = null!;
    [FromTemplate] private readonly SceneObject _goNoTopThreeRanking = null!;
    [FromTemplate] private readonly UILeaderBoardRankingTesselItem[] _uiTopThreeRankingItem = null!;
    [FromTemplate] private readonly SceneObject _goNoAllRanking = null!;
    [FromTemplate] private readonly UILeaderBoardRankingTesselGridAdapter _uiRankingAdapter = null!;

    protected override void OnEnabled()
    {
        if (_uiRankingWindow.LeaderBoardDesign == null)
            return;
        ZUtility.SetCachedSprite(_imagePreviousSeason, UIRankingWindow.ContentOf(_uiRankingWindow.SeasonNumber - 1).ImageAddr, false).Forget();
        NetLeaderboardGetAck info = _uiRankingWindow.LeaderBoardInfo;
        SLeaderboardInfo[] previous = info.previous ?? [], winners = info.HOF ?? [];
        _goNoTopThreeRanking.SetActive(previous.Length == 0);
        for (int i = 0; i < _uiTopThreeRankingItem.Length; i++)
        {
            _uiTopThreeRankingItem[i].Object.SetActive(i < previous.Length);
            if (i < previous.Length)
                _uiTopThreeRankingItem[i].Assign(new ZLeaderBoardRankingGridItemData { Info = previous[i], IsGoldBG = i == 0 });
        }

        _goNoAllRanking.SetActive(winners.Length == 0);
        int first = info.totalHOFCount - winners.Length + 1;
        _uiRankingAdapter.SetNewData([.. winners.Select((winner, i) => new ZLeaderBoardRankingGridItemData { Info = winner, IsGoldBG = true, SeasonStr = $"S{first + i}" })]);
        _uiRankingAdapter.ResetItems();
    }
}
