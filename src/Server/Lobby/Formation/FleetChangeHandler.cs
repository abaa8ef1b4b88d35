/*
 * Stores a new set of formations for one fleet type. The type and the number of fleets are checked
 * first, then Fleets confirms the members of each, and Change gets the whole list.
 */
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Replaces all formations of one purpose.</summary>
public sealed class FleetChangeHandler(Fleets fleets) : IPlayerHandler<NetFleetChange, NetFleetChangeAck>
{
    public RESULT Handle(Player player, NetFleetChange request, ref NetFleetChangeAck ack)
    {
        if (request.FleetType is < 0 or >= EFleetType.EFleetTypeMax || request.FleetList.Length is 0 or > Fleets.Most)
            return RESULT.ERROR_OUT_OF_RANGE;
        // One fleet that fails refuses the whole request, so no part of it is stored.
        if (!request.FleetList.All(fleet => fleets.IsOwn(player, fleet.Leader, fleet.LeaderEquipment,
            fleet.LeaderS1, fleet.LeaderS2, fleet.AirplaneList, fleet.WingmanList)))
        {
            return RESULT.ERROR_INVALID_ENTITY;
        }

        fleets.Change(player, request.FleetType, request.FleetList);
        return RESULT.SUCCEED;
    }
}
