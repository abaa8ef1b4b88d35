/*
 * Puts a waiting errand under way. The team is looked up among the player's own entities, its size
 * is compared with the errand's row, and members who are already out are refused. Only then are
 * crew, luck and finish time written to the mission, which GetDispatchRewardHandler reads when the
 * team is back.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Sends a team on an errand. Aircraft and pilots can be on only one at once.</summary>
public sealed class AcceptDispatchMissionHandler(AllDataSheet design, Errands errands, GameClock clock)
    : IPlayerHandler<NetAcceptDispatchMission, NetAcceptDispatchMissionAck>
{
    public RESULT Handle(Player player, NetAcceptDispatchMission request, ref NetAcceptDispatchMissionAck ack)
    {
        DispatchEntity[] missions = [.. player.All<DispatchEntity>(player.Account.DispatchBackpack)];
        if (missions.FirstOrDefault(one => one.SerialNumber == request.DispatchID) is not { } mission)
            return RESULT.ERROR_DATA_NOT_EXIST;
        if (errands.StatusOf(mission) != eDispatchStatus.eDispatchStatus_Standby)
            return RESULT.ERROR_PROCEDURE;
        // Repeated ids and those not found drop out here, so the comparison of lengths below
        // uncovers them. A pilot without a star counts as not found.
        AirplaneEntity[] aircraft = [.. request.AirplaneList.Distinct().Select(player.Find<AirplaneEntity>).OfType<AirplaneEntity>()];
        WingmanEntity[] pilots = [.. request.WingmanList.Distinct()
            .Select(player.Find<WingmanEntity>).OfType<WingmanEntity>().Where(pilot => pilot.Star > 0)];
        Dispatch errand = design.Dispatch[mission.Template];
        // For an errand of 3, the ids 7, 7, 8 leave two aircraft and are refused. The raw lists
        // must have 3 entries too, or 7, 7, 8, 9 would pass.
        if (aircraft.Length != errand.Number || pilots.Length != errand.Number
            || request.AirplaneList.Length != errand.Number || request.WingmanList.Length != errand.Number)
        {
            return RESULT.ERROR_INVALID_ENTITY;
        }

        HashSet<long> busy = Errands.Crews(player);
        if (busy.Overlaps(request.AirplaneList) || busy.Overlaps(request.WingmanList))
            return RESULT.ERROR_UNAVAILABLE;

        mission.OnDutyAirplane = [.. aircraft.Select(member => member.ID)];
        mission.OnDutyWingman = [.. pilots.Select(member => member.ID)];
        // Drawn once, at the start, and kept. The order of the lists matters, since each aircraft
        // is scored with the pilot at the same place.
        mission.ExtraReward = errands.HasLuck(mission, aircraft, pilots);
        // A finish time other than 0 is what takes the errand out of standby.
        mission.Finish_TS = clock.Now + errand.Time;
        return RESULT.SUCCEED;
    }
}
