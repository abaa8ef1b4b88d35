/*
 * Opens one of the day's star chests in the player's current rank, if the stars suffice, and
 * writes the opened ones back to the account as text.
 */
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Opens a chest for the stars of a day. The account lists opened chests as "1,0,1".</summary>
public sealed class PVPStarRewardHandler(Arena arena, Trades trades) : IPlayerHandler<NetPVPStarReward, NetPVPStarRewardAck>
{
    public void Prepare(Player player) => arena.Enter(player);

    public RESULT Handle(Player player, NetPVPStarReward request, ref NetPVPStarRewardAck ack)
    {
        Account account = player.Account;
        if (arena.Current() is not { } term || arena.RankOf(term.Row, account.PVPRank) is not { } rank)
            return RESULT.ERROR_PVP_RANK_ID_NOT_FOUND;
        // Here RewardIDX counts from 0, unlike the chests for ranks. Too few stars give the same
        // error as an unknown chest.
        if (request.RewardIDX < 0 || request.RewardIDX >= rank.StarReward.Count
            || account.PVPStar < rank.StarReward[request.RewardIDX].Star)
        {
            return RESULT.ERROR_PVP_REWARD_ID_NOT_FOUND;
        }

        // The stored list may be shorter than the chests; a missing entry counts as not opened.
        int[] taken = Errands.Numbers(account.PVPStarReceive);
        if (taken.ElementAtOrDefault(request.RewardIDX) == 1)
            return RESULT.ERROR_PVP_PLAYER_HAS_REWARD;

        // Lengthened first so that the index fits: "1" with three chests becomes 1,0,0, and
        // opening index 2 stores "1,0,1". Math.Max keeps entries beyond this rank's chests.
        Array.Resize(ref taken, Math.Max(taken.Length, rank.StarReward.Count));
        taken[request.RewardIDX] = 1;
        account.PVPStarReceive = string.Join(',', taken);
        ack = ack with { Reward = trades.Give(player, rank.StarReward[request.RewardIDX].Reward) };
        return RESULT.SUCCEED;
    }
}
