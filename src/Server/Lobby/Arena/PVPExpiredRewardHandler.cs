using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>The rank chests that were left in a term that is over.</summary>
public sealed class PVPExpiredRewardHandler(AllDataSheet design, Arena arena, Trades trades) : IPlayerHandler<NetPVPExpiredReward, NetPVPExpiredRewardAck>
{
    public void Prepare(Player player) => arena.Enter(player);

    public RESULT Handle(Player player, NetPVPExpiredReward request, ref NetPVPExpiredRewardAck ack)
    {
        Account account = player.Account;
        if (account.PVPExJoin == 0 || design.PVPSetting.GetValueOrDefault(account.PVPExJoin) is not { } term)
            return RESULT.ERROR_PVP_NO_EXPIRED_REWARD;

        var chests = new List<IDtoRewardItems>();
        for (int rank = 1; rank <= Math.Min(account.PVPExRank, term.RankID.Count); rank++)
            if ((account.PVPExReceiveRank & 1L << rank - 1) == 0 && arena.RankOf(term, rank) is { } row)
                chests.Add(new IDtoRewardItems(term.RankID[rank - 1], trades.Give(player, row.RankReward)));
        ack = ack with { PVP_id = account.PVPExJoin, RankFrom = account.PVPExRank, RankTo = account.PVPExRank, RankRewards = [.. chests] };
        (account.PVPExJoin, account.PVPExRank, account.PVPExReceiveRank) = (0, 0, 0);
        return RESULT.SUCCEED;
    }
}
