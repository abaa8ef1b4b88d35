/*
 * Opens the chest of one rank in the running term, if the player has reached it, and remembers it
 * as a bit in PVPReceiveRank.
 */
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>A chest for a rank that was reached, once in each term.</summary>
public sealed class PVPRankRewardHandler(Arena arena, Trades trades) : IPlayerHandler<NetPVPRankReward, NetPVPRankRewardAck>
{
    public void Prepare(Player player) => arena.Enter(player);

    public RESULT Handle(Player player, NetPVPRankReward request, ref NetPVPRankRewardAck ack)
    {
        Account account = player.Account;
        // RewardIDX is a rank and counts from 1; the lower limit also keeps the shift below from
        // going negative.
        if (arena.Current() is not { } term || request.RewardIDX < 1 || request.RewardIDX > term.Row.RankID.Count
            || arena.RankOf(term.Row, request.RewardIDX) is not { } rank)
        {
            return RESULT.ERROR_PVP_RANK_ID_NOT_FOUND;
        }

        // Rank 1 is bit 0, so rank 3 gives 1L << 2 = 4. PVPExpiredRewardHandler reads its mask the
        // same way.
        long bit = 1L << request.RewardIDX - 1;
        if (account.PVPRank < request.RewardIDX)
            return RESULT.ERROR_NOT_QUALIFIED;
        if ((account.PVPReceiveRank & bit) != 0)
            return RESULT.ERROR_PVP_PLAYER_HAS_REWARD;
        account.PVPReceiveRank |= bit;
        ack = ack with { Reward = trades.Give(player, rank.RankReward) };
        return RESULT.SUCCEED;
    }
}
