using Zentor.Engine;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Shows the rewards for the places of an event.</summary>
public sealed class UILeaderBoardRewardWindow : UILeaderBoardWindow
{
    [FromTemplate] private readonly UILeaderBoardRewards _rewards = null!;

    protected override void ShowContent(long board, NetLeaderboardGetAck info) => _rewards.Show(board, info, isLocal: true);
}
