/*
 * Pays the reward for the player's place in a finished term. TakeReward marks that term as
 * rewarded, so that DuePlace returns null for it afterwards and a second request is refused.
 */
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class LeaderboardGetRewardHandler(Leaderboards boards) : IPlayerHandler<NetLeaderboardGetReward, NetLeaderboardGetRewardAck>
{
    public RESULT Handle(Player player, NetLeaderboardGetReward request, ref NetLeaderboardGetRewardAck ack)
    {
        if (boards.DuePlace(player, request.LB_ID, request.type) is not var (place, reward, term))
            return RESULT.ERROR_NOT_QUALIFIED;
        ack = ack with
        {
            rank = place.Rank,
            score = place.Score,
            LBR_ID = reward,
            Rewards = boards.TakeReward(player, request.LB_ID, request.type, reward, term),
        };
        return RESULT.SUCCEED;
    }
}
