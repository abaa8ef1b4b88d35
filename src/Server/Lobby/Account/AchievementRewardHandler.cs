/*
 * Hands out the reward of a medal's current level and moves the medal on. Handle looks the medal
 * up among the player's own objects, gives the phase's reward through Trades and adds to the
 * account's medal totals. It then closes the medal or raises its level, and only after that lets
 * Deeds look at it again.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class AchievementRewardHandler(AllDataSheet design, Trades trades, Deeds deeds)
    : IPlayerHandler<NetAchievementReceiveReward, NetAchievementReceiveRewardAck>
{
    public RESULT Handle(Player player, NetAchievementReceiveReward request, ref NetAchievementReceiveRewardAck ack)
    {
        if (player.Find<AchievementEntity>(request.achievementID) is not { } medal
            || design.Achievement.GetValueOrDefault(medal.Template)?.Phase?.PD is not { } phases)
        {
            return RESULT.ERROR_ACHIEVEMENT_NOT_FOUND;
        }

        if (!medal.HasReward || medal.Done || medal.Level > phases.Count)
            return RESULT.ERROR_ACHIEVEMENT_REWARD_NOT_FOUND;

        ack = ack with { Reward = trades.Give(player, phases[medal.Level - 1].RID) };
        Account account = player.Account;
        switch (medal.Level)
        {
            case 1: account.MedalCopper++; break;
            case 2: account.MedalSilver++; break;
            default: account.MedalGold++; break;
        }

        medal.HasReward = false;
        Notices.Clear(player, News.Medals);
        // Level counts from 1. With 3 phases, the claim at level 3 sets Done and leaves Level at
        // 3, so Level - 1 remains a valid index.
        if (medal.Level == phases.Count)
            medal.Done = true;
        else
            medal.Level++;
        deeds.Update(player, medal); // the progress may already be enough for the next level
        return RESULT.SUCCEED;
    }
}
