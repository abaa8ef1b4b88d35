/*
 * Lists the player's errands with time left, status, labels and tiers. Errands.Of fills up missing
 * ones first, so asking can add missions to the account.
 */
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class GetDispatchMissionHandler(Errands errands, GameClock clock) : IPlayerHandler<NetDispatchMission, NetDispatchMissionAck>
{
    public RESULT Handle(Player player, NetDispatchMission request, ref NetDispatchMissionAck ack)
    {
        // A standby errand has a finish time of 0, so Max turns its negative rest into 0.
        ack = ack with
        {
            Infos = [.. errands.Of(player).Select(mission => new sDispatchMissionInfo(
                mission.SerialNumber, Math.Max(0, mission.Finish_TS - clock.Now), errands.StatusOf(mission),
                Errands.Numbers(mission.Labels), Errands.Numbers(mission.Tiers)))],
        };
        return RESULT.SUCCEED;
    }
}
