using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Shows the leaderboards of an event.</summary>
public sealed class UILeaderBoardRankingWindow : UILeaderBoardWindow
{
    private const long OnTheEndlessRun = 810009716;

    [FromTemplate] private readonly SceneObject _goNoPlayerRanking = null!;
    [FromTemplate] private readonly UILeaderBoardLine _uiPlayerRankingItem = null!;
    [FromTemplate] private readonly SceneObject _goNoAllRanking = null!;
    [FromTemplate] private readonly UILeaderBoardRankingTesselGridAdapter _uiRankingAdapter = null!;

    protected override void ShowContent(long board, NetLeaderboardGetAck info)
    {
        string words = ZentorDocument.Instance!.LeaderboardSetting.GetValueOrDefault(board)?.Type == LeaderboardType.Unlimited
            ? LocalizationManager.Get(OnTheEndlessRun) : "";
        UILeaderBoardRankingTesselGridAdapter.ShowOwn(info.self_LB_Info, words, _uiPlayerRankingItem, _goNoPlayerRanking);
        _goNoAllRanking.SetActive(info.current is not [_, ..]);
        _uiRankingAdapter.Show(info.current, words);
    }
}
