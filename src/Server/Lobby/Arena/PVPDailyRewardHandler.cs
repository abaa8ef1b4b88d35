using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>What the last day in the arena brought.</summary>
public sealed class PVPDailyRewardHandler(AllDataSheet design, Arena arena, Trades trades) : IPlayerHandler<NetPVPDailyReward, NetPVPDailyRewardAck>
{
    public void Prepare(Player player) => arena.Enter(player);

    public RESULT Handle(Player player, NetPVPDailyReward request, ref NetPVPDailyRewardAck ack)
    {
        if (arena.Current() is not { } term)
            return RESULT.ERROR_PVP_ID_NOT_FOUND;
        if (arena.TakeOutcome(player) is not { } day)
            return RESULT.ERROR_PVP_HAS_DAILY_REWARD;
        PVPRankSetting? rank = arena.RankOf(term.Row, day.RankFrom);
        long reward = day.Rise switch { 2 => rank?.DailyRankingReward2LV, 1 => rank?.DailyRankingReward1LV, _ => rank?.DailyRankingReward } ?? 0;
        LeaderboardReward? master = day.MasterPlace == 0 ? null
            : term.Row.PVPMasterRewardID.Select(id => design.LeaderboardReward.GetValueOrDefault(id)).FirstOrDefault(row => row?.RangeType?.Ranking >= day.MasterPlace);
        ack = new NetPVPDailyRewardAck(default, day.RankFrom, day.RankTo, day.MasterPlace, day.Rise, trades.Give(player, reward), trades.Give(player, master?.RewardID ?? 0), default);
        return RESULT.SUCCEED;
    }
}
