/*
 * Sends edited fleets to the server in the form that its calls take. Both saving methods build an
 * array with the edited copy in its place and the account's other fleets converted from their
 * entities, then wait for the answer and return whether it succeeded. Places brings the lists of
 * aircraft and pilots to a fixed length, so that a pilot keeps the index of its aircraft.
 */
using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    private const int Wingmen = 4;

    public static Fleet_t ConvertFleetToFleett(Fleet fleet) =>
        new(FirstOf(fleet.Leader), fleet.LeaderEquipment, fleet.LeaderS1, fleet.LeaderS2,
            Places(Ids(fleet.AirplaneList)), Places(Ids(fleet.WingmanList)));

    /// <summary>
    /// Power and speed are stored as comma-separated text, so Numbers parses them; they keep as
    /// many entries as the text has.
    /// </summary>
    public static FleetPVP_t ConvertFleetPVPToFleetPVPt(FleetPVP fleet) =>
        new(FirstOf(fleet.Leader), fleet.LeaderEquipment, fleet.LeaderS1, fleet.LeaderS2,
            Places(Ids(fleet.AirplaneList)), Places(Ids(fleet.WingmanList)),
            fleet.LPower, fleet.LSpeed, [.. Numbers(fleet.PowerList)], [.. Numbers(fleet.SpeedList)]);

    /// <summary>Saves a fleet. The server takes all fleets of a type at once, so the others are sent unchanged.</summary>
    /// <returns>False when the server has refused.</returns>
    public static async Task<bool> ServerNormalFleetChange(ZFleetData? fleet, EFleetType type, int index)
    {
        if (fleet == null)
            return false;
        var changed = new Fleet_t(fleet.LeaderAircraft, fleet.LeaderEquipment, fleet.LeaderS1, fleet.LeaderS2,
            Places(fleet.AircraftsList), Places(fleet.PilotList));
        int stored = GetFleetData(type)?.Count ?? 0;
        // With 2 stored fleets and index 4 this makes 5 entries; 2 and 3 are then sent as empty
        // fleets, which GetFleetToFly passes over.
        var all = new Fleet_t[Math.Max(stored, index + 1)];
        for (int i = 0; i < all.Length; i++)
            all[i] = i == index ? changed
                : GetFleetEntity(type, i) is { } other ? ConvertFleetToFleett(other)
                : new Fleet_t(0, 0, 0, 0, new long[Wingmen], new long[Wingmen]);
        return (await ZClient.Instance!.FleetChange(type, all)).Succeed();
    }

    /// <summary>Saves the arena's first fleet. The others are sent unchanged.</summary>
    /// <inheritdoc cref="ServerNormalFleetChange"/>
    public static async Task<bool> ServerPVPFleetChange(ZFleetData fleet, int index)
    {
        var all = new List<FleetPVP_t>
        {
            new(fleet.LeaderAircraft, fleet.LeaderEquipment, fleet.LeaderS1, fleet.LeaderS2,
                Places(fleet.AircraftsList), Places(fleet.PilotList), fleet.LeaderMight, fleet.LeaderSpeed,
                Places(fleet.WingmanMightList.Select(might => (long)might)),
                Places(fleet.WingmanSpeedList.Select(speed => (long)speed))),
        };
        // Starts at 1 because the edited fleet already holds place 0.
        for (int i = 1; i < (Account.FleetPVP?.Count ?? 0); i++)
            if (GetPVPFleetEntity(i) is { } other)
                all.Add(ConvertFleetPVPToFleetPVPt(other));
        return (await ZClient.Instance!.PVPFleetChange([.. all])).Succeed();
    }

    private static IEnumerable<long> Ids(IReadOnlyList<CoreID>? list) => list?.Select(id => id.ID) ?? [];

    /// <summary>Entity numbers for all places of wingmen, with 0 for empty ones.</summary>
    private static long[] Places(IEnumerable<long> numbers)
    {
        // A new array holds zeros, so 5 and 8 become 5, 8, 0, 0. Take stops a longer list from
        // running past the end.
        long[] places = new long[Wingmen];
        int i = 0;
        foreach (long number in numbers.Take(Wingmen))
            places[i++] = number;
        return places;
    }
}
