/*
 * Settles a finished term in one request, working from the PVPEx fields of the account. An unpaid
 * last day is paid through DayPay, then come the chests of the ranks reached but not opened.
 * Clearing the three fields at the end closes the term.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Gives the rewards left from a finished term: for its last day, and the chests of the ranks reached.</summary>
public sealed class PVPExpiredRewardHandler(AllDataSheet design, Arena arena, DayPay pay, Trades trades)
    : IPlayerHandler<NetPVPExpiredReward, NetPVPExpiredRewardAck>
{
    public void Prepare(Player player) => arena.Enter(player);

    public RESULT Handle(Player player, NetPVPExpiredReward request, ref NetPVPExpiredRewardAck ack)
    {
        Account account = player.Account;
        if (account.PVPExJoin == 0 || design.PVPSetting.GetValueOrDefault(account.PVPExJoin) is not { } term)
            return RESULT.ERROR_PVP_NO_EXPIRED_REWARD;

        // Without an unpaid day the rank is shown as unchanged; otherwise the block below puts in
        // the day's own figures.
        ack = ack with { PVP_id = account.PVPExJoin, RankFrom = account.PVPExRank, RankTo = account.PVPExRank };
        if (Arena.OutcomeOf(player) is { } day && Arena.IsOfPastTerm(player, day))
        {
            (RewardItem[] group, RewardItem[] world) = pay.Take(player, day);
            ack = ack with
            {
                RankFrom = day.RankFrom,
                RankTo = day.RankTo,
                MasterRank = day.MasterPlace,
                RewardDiff = day.Rise,
                DailyRankRewards = group,
                MasterRewards = world,
            };
        }

        var chests = new List<IDtoRewardItems>();
        // Bit rank - 1 marks an opened chest. With PVPExRank 3 and PVPExReceiveRank 1, rank 1 is
        // skipped and ranks 2 and 3 are paid.
        for (int rank = 1; rank <= Math.Min(account.PVPExRank, term.RankID.Count); rank++)
            if ((account.PVPExReceiveRank & 1L << rank - 1) == 0 && arena.RankOf(term, rank) is { } row)
                chests.Add(new IDtoRewardItems(rank, trades.Give(player, row.RankReward)));
        ack = ack with { RankRewards = [.. chests] };
        // With PVPExJoin at 0 a repeated request fails the first check, so nothing is paid twice.
        account.PVPExJoin = 0;
        account.PVPExRank = 0;
        account.PVPExReceiveRank = 0;
        return RESULT.SUCCEED;
    }
}
