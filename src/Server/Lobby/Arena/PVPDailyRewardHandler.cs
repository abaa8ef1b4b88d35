/*
 * Pays the outcome of the player's last arena day through DayPay and reports the change of rank
 * with it.
 */
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Gives the reward for the last day in the arena.</summary>
public sealed class PVPDailyRewardHandler(Arena arena, DayPay pay) : IPlayerHandler<NetPVPDailyReward, NetPVPDailyRewardAck>
{
    public void Prepare(Player player) => arena.Enter(player);

    public RESULT Handle(Player player, NetPVPDailyReward request, ref NetPVPDailyRewardAck ack)
    {
        // An outcome of a past term is refused here because PVPExpiredRewardHandler pays it,
        // together with that term's chests.
        if (Arena.OutcomeOf(player) is not { } day || Arena.IsOfPastTerm(player, day))
            return RESULT.ERROR_PVP_HAS_DAILY_REWARD;
        (RewardItem[] group, RewardItem[] world) = pay.Take(player, day);
        ack = new NetPVPDailyRewardAck(default, day.RankFrom, day.RankTo, day.MasterPlace, day.Rise, group, world, default);
        return RESULT.SUCCEED;
    }
}
