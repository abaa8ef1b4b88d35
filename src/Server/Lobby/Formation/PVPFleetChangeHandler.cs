/*
 * Stores the formations for the arena, together with the power and speed the client states for
 * them. The numbers are checked for range, not recalculated; ownership is checked after that, and
 * Fleets.Change without a fleet type takes the list.
 */
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Replaces the arena's formations.</summary>
public sealed class PVPFleetChangeHandler(Fleets fleets) : IPlayerHandler<NetPVPFleetChange, NetPVPFleetChangeAck>
{
    public RESULT Handle(Player player, NetPVPFleetChange request, ref NetPVPFleetChangeAck ack)
    {
        // Each number and each total must fit an int: a leader of 2,000,000,000 with one place of
        // 200,000,000 is refused, though both fit alone.
        if (request.FleetList.Length is 0 or > Fleets.Most || !request.FleetList.All(fleet =>
            IsPossible(fleet.LeaderPower, fleet.PowerList) && IsPossible(fleet.LeaderSpeed, fleet.SpeedList)))
        {
            return RESULT.ERROR_OUT_OF_RANGE;
        }

        if (!request.FleetList.All(fleet => fleets.IsOwn(player, fleet.Leader, fleet.LeaderEquipment,
            fleet.LeaderS1, fleet.LeaderS2, fleet.AirplaneList, fleet.WingmanList)))
        {
            return RESULT.ERROR_INVALID_ENTITY;
        }

        fleets.Change(player, request.FleetList);
        return RESULT.SUCCEED;
    }

    /// <summary>Whether the games of all who look at the fleet can add the numbers up.</summary>
    private static bool IsPossible(long leader, long[] places) =>
        places.Length <= Fleets.Places && places.Append(leader).All(number => number is >= 0 and <= int.MaxValue)
        && leader + places.Sum() <= int.MaxValue;
}
