using Zentor.Engine;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Who is ahead in an event.</summary>
public sealed class UILeaderBoardRankingWindow : UILeaderBoardWindow
{
    [FromTemplate] private readonly SceneObject _goNoPlayerRanking = null!;
    [FromTemplate] private readonly UILeaderBoardRankingTesselItem _uiPlayerRankingItem = null!;
    [FromTemplate] private readonly SceneObject _goNoAllRanking = null!;
    [FromTemplate] private readonly UILeaderBoardRankingTesselGridAdapter _uiRankingAdapter = null!;

    protected override void ShowContent(long board, NetLeaderboardGetAck info)
    {
        UIRankingPositionPage.ShowOwn(info.self_LB_Info, _uiPlayerRankingItem, _goNoPlayerRanking);
        _goNoAllRanking.SetActive(info.current is not [_, ..]);
        _uiRankingAdapter.Show(info.current);
    }
}
