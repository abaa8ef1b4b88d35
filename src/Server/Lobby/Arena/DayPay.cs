using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>
/// Rewards for a finished day in the arena: by the place in the group, and for the top rank also by the place in the world.
/// </summary>
public sealed class DayPay(AllDataSheet design, Arena arena, Trades trades)
{
    public (RewardItem[] Group, RewardItem[] World) Take(Player player, Arena.Outcome day)
    {
        player.Records[Record.ArenaRankFrom] = 0;
        if (design.PVPSetting.GetValueOrDefault(day.Term) is not { } term)
            return ([], []);
        PVPRankSetting? rank = arena.RankOf(term, day.RankFrom);
        long group =
            day.Rise switch { 2 => rank?.DailyRankingReward2LV, 1 => rank?.DailyRankingReward1LV, _ => rank?.DailyRankingReward } ?? 0;
        long world = day.MasterPlace == 0 ? 0
            : term.PVPMasterRewardID.Select(id => design.LeaderboardReward.GetValueOrDefault(id))
                .FirstOrDefault(row => row?.RangeType?.Ranking >= day.MasterPlace)?.RewardID ?? 0;
        return (trades.Give(player, group), trades.Give(player, world));
    }
}
