/*
 * Pays out an errand whose time is up and puts the next one in its place. The reward row and the
 * luck drawn at the start are read first, then Trades hands out the goods, and Errands.Renew
 * overwrites the mission under the same serial number.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Welcomes a team back. Another errand takes the place of theirs.</summary>
public sealed class GetDispatchRewardHandler(AllDataSheet design, Errands errands, Trades trades, Deeds deeds)
    : IPlayerHandler<NetDispatchReward, NetDispatchRewardAck>
{
    public RESULT Handle(Player player, NetDispatchReward request, ref NetDispatchRewardAck ack)
    {
        if (player.All<DispatchEntity>(player.Account.DispatchBackpack)
            .FirstOrDefault(one => one.SerialNumber == request.DispatchID) is not { } mission)
        {
            return RESULT.ERROR_DATA_NOT_EXIST;
        }

        if (errands.StatusOf(mission) != eDispatchStatus.eDispatchStatus_CanReport)
            return RESULT.ERROR_STILL_CD;

        // Must be read before Renew, which changes the template and clears ExtraReward.
        Dispatch errand = design.Dispatch[mission.Template];
        // Luck counts only if the row has an extra reward to give.
        bool hasExtra = mission.ExtraReward && errand.SuperRewardID != 0;
        ack = ack with
        {
            Rewards = [.. trades.Give(player, errand.RewardID), .. hasExtra ? trades.Give(player, errand.SuperRewardID) : []],
            HasExtraReward = hasExtra,
        };
        // The next swap costs the initial price again.
        mission.RefreshCount = 0;
        errands.Renew(player, mission);
        deeds.Add(player, UnlockType.CatOneofCase.DispatchNumber, 1);
        deeds.Add(player, MissisonConditionType.Mdispatch, 1);
        return RESULT.SUCCEED;
    }
}
