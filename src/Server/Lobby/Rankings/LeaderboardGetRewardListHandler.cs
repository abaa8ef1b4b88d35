/*
 * Lists the local and world boards that still owe the player a reward for a finished term; an
 * empty list also counts as success.
 */
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class LeaderboardGetRewardListHandler(Leaderboards boards)
    : IPlayerHandler<NetLeaderboardGetRewardList, NetLeaderboardGetRewardListAck>
{
    public RESULT Handle(Player player, NetLeaderboardGetRewardList request, ref NetLeaderboardGetRewardListAck ack)
    {
        ack = ack with { reward_info_list = [.. boards.Due(player).Select(due => new sACC_LB_REWARD_INFO(due.Board, due.Type))] };
        return RESULT.SUCCEED;
    }
}
