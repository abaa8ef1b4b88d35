/*
 * Gives the next login reward from one of two tracks, for newcomers or repeating, as the request
 * chooses. Each track has its own first row, length, count and received flag in the config and the
 * account. Handle reads the chosen track into common variables, and has to write the result back
 * to the same track.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class GetLoginRewardHandler(AllDataSheet design, Items items) : IPlayerHandler<NetGetLoginReward, NetGetLoginRewardAck>
{
    public RESULT Handle(Player player, NetGetLoginReward request, ref NetGetLoginRewardAck ack)
    {
        Account account = player.Account;
        GameConfig config = design.GameConfigs;
        (long first, long days, int taken, bool isTaken) = request.IsGetNewbieReward
            ? (config.LoginRewardNewbie, config.LoginRewardNewbieCount, account.LoginRewardCount_newbie, account.LoginRewardReceived_newbie)
            : (config.LoginRewardRepeat, config.LoginRewardRepeatCount, account.LoginRewardCount, account.LoginRewardReceived);
        // The count taken is also the offset of the next row: with first row 1001 and 2 taken,
        // today's is 1003. A missing row is answered like a finished track.
        if (isTaken || taken >= days || design.LoginRewards.GetValueOrDefault(first + taken) is not { } today)
            return RESULT.ERROR_ALREADY_GOT_LOGINREWARD;

        items.Give(player, today.Item, (int)today.ItemCount);
        if (request.IsGetNewbieReward)
        {
            account.LoginRewardCount_newbie = taken + 1;
            account.LoginRewardReceived_newbie = true;
        }
        else
        {
            account.LoginRewardCount = taken + 1;
            account.LoginRewardReceived = true;
        }

        return RESULT.SUCCEED;
    }
}
