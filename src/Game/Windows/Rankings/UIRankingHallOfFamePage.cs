/*
 * Fills the page of past winners from the answer that UIRankingWindow has already loaded; it
 * requests nothing itself. The work is done each time the page is enabled, and the window sets the
 * board before it activates the page. The first three come from the answer's previous list, the
 * others from its HOF list, whose season numbers are counted back from the total.
 */
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Winners of past seasons: the first three of the last season, then the winner of each earlier one.</summary>
public sealed class UIRankingHallOfFamePage : Component
{
    private const long PlaceInSeason = 810009717;

    [FromTemplate] private readonly UIRankingWindow _uiRankingWindow = null!;
    [FromTemplate] private readonly UIImage _imagePreviousSeason = null!;
    [FromTemplate] private readonly SceneObject _goNoTopThreeRanking = null!;
    [FromTemplate] private readonly UILeaderBoardPhotograph[] _uiTopThreeRankingItem = null!;
    [FromTemplate] private readonly SceneObject _goNoAllRanking = null!;
    [FromTemplate] private readonly UILeaderBoardRankingTesselGridAdapter _uiRankingAdapter = null!;

    protected override void OnEnabled()
    {
        // Without a loaded season there is nothing to show, and the page stays as it is.
        if (_uiRankingWindow.LeaderBoardDesign == null)
            return;
        ZUtility.SetCachedSprite(_imagePreviousSeason, UIRankingWindow.ContentOf(_uiRankingWindow.SeasonNumber - 1).ImageAddr, false)
            .Forget();
        NetLeaderboardGetAck info = _uiRankingWindow.LeaderBoardInfo;
        SLeaderboardInfo[] previous = info.previous ?? [], winners = info.HOF ?? [];
        _goNoTopThreeRanking.SetActive(previous.Length == 0);
        // The template fixes the number of places. Those without a winner are hidden, and winners
        // beyond them are left out.
        for (int i = 0; i < _uiTopThreeRankingItem.Length; i++)
        {
            _uiTopThreeRankingItem[i].Object.SetActive(i < previous.Length);
            if (i < previous.Length)
                _uiTopThreeRankingItem[i].Assign(new ZLeaderBoardRankingGridItemData
                {
                    Info = previous[i],
                    Place = PlaceIn(_uiRankingWindow.SeasonNumber - 1, previous[i].rank),
                });
        }

        _goNoAllRanking.SetActive(winners.Length == 0);
        // The list holds the latest seasons in ascending order. With 12 seasons in total and 5
        // winners, the first entry is season 12 - 5 + 1 = 8 and the last is 12.
        int first = info.totalHOFCount - winners.Length + 1;
        _uiRankingAdapter.Show([.. winners.Select((winner, i) => new ZLeaderBoardRankingGridItemData
        {
            Info = winner,
            SeasonStr = UIRankingWindow.TitleOf(first + i),
            Place = PlaceIn(first + i, winner.rank),
        })]);
    }

    private static string PlaceIn(long season, int rank) => LocalizationManager.Format(PlaceInSeason, rank, season);
}
