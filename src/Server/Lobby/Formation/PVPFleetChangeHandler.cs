using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Replaces the arena's formations.</summary>
public sealed class PVPFleetChangeHandler(Fleets fleets) : IPlayerHandler<NetPVPFleetChange, NetPVPFleetChangeAck>
{
    public RESULT Handle(Player player, NetPVPFleetChange request, ref NetPVPFleetChangeAck ack)
    {
        if (request.FleetList.Length is 0 or > Fleets.Most || request.FleetList.Any(fleet => fleet.PowerList.Length > Fleets.Places || fleet.SpeedList.Length > Fleets.Places))
            return RESULT.ERROR_OUT_OF_RANGE;
        if (!request.FleetList.All(fleet => fleets.IsOwn(player, fleet.Leader, fleet.LeaderEquipment, fleet.LeaderS1, fleet.LeaderS2, fleet.AirplaneList, fleet.WingmanList)))
            return RESULT.ERROR_INVALID_ENTITY;
        fleets.Change(player, request.FleetList);
        return RESULT.SUCCEED;
    }
}
