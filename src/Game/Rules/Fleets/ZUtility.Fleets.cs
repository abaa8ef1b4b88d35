using System.Globalization;
using Zentor.Networking;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>The account's fleets of a type; null for none.</summary>
    public static IReadOnlyList<CoreID>? GetFleetData(EFleetType type) => type switch
    {
        EFleetType.EFleetType_FleetMain => Account.FleetMain,
        EFleetType.EFleetType_FleetInfinity => Account.FleetInfinity,
        EFleetType.EFleetType_FleetTotalAttack1 => Account.FleetTotalAttack1,
        EFleetType.EFleetType_FleetTotalAttack2 => Account.FleetTotalAttack2,
        EFleetType.EFleetType_FleetActivity => Account.FleetActivity,
        _ => null,
    };

    public static Fleet? GetFleetEntity(EFleetType type, int index) =>
        GetFleetData(type) is { } fleets && index >= 0 && index < fleets.Count ? Fleet.Resolve(fleets[index].ID) : null;

    public static FleetPVP? GetPVPFleetEntity(int index) =>
        Account.FleetPVP is { } fleets && index >= 0 && index < fleets.Count ? FleetPVP.Resolve(fleets[index].ID) : null;

    /// <summary>A copy of a fleet, to edit.</summary>
    public static ZFleetData? GetFleetData(EFleetType type, int index) => CopyOf(GetFleetEntity(type, index));

    public static ZFleetData? GetLatestMainFleetData() =>
        CopyOf(GetFleetEntity(EFleetType.EFleetType_FleetMain, (Account.FleetMain?.Count ?? 0) - 1));

    /// <summary>
    /// The fleet for the next flight: the saved one for this purpose, or the campaign's latest, without aircraft that can't fly the
    /// chapter. Its values are updated.
    /// </summary>
    public static ZFleetData? GetFleetToFly(EFleetType type, int index)
    {
        if (GetFleetData(type, index) is { } own && !IsEmpty(own))
            return Refreshed(own);
        ZFleetData? latest = GetLatestMainFleetData();
        if (type == EFleetType.EFleetType_FleetMain)
            latest?.KeepForChapter(index + 1);
        return Refreshed(latest);
    }

    /// <inheritdoc cref="GetFleetToFly"/>
    public static ZFleetData? GetPVPFleetToFly() => Refreshed(GetPVPFleetData(0) ?? GetLatestMainFleetData());

    /// <summary>A copy of an arena fleet, with combat power and speed as they were saved.</summary>
    public static ZFleetData? GetPVPFleetData(int index)
    {
        if (GetPVPFleetEntity(index) is not { } fleet)
            return null;
        ZFleetData copy = CopyOf(fleet);
        copy.LeaderMight = fleet.LPower;
        copy.LeaderSpeed = fleet.LSpeed;
        copy.WingmanMightList.AddRange(Numbers(fleet.PowerList).Select(number => (int)number));
        copy.WingmanSpeedList.AddRange(Numbers(fleet.SpeedList).Select(number => (int)number));
        return copy;
    }

    /// <summary>
    /// A fleet without aircraft and pilots. Saving a fleet for a later chapter stores such ones for the chapters that were skipped.
    /// </summary>
    private static bool IsEmpty(ZFleetData fleet) =>
        fleet.LeaderAircraft == 0
        && fleet.AircraftsList.TrueForAll(aircraft => aircraft == 0) && fleet.PilotList.TrueForAll(pilot => pilot == 0);

    private static ZFleetData? Refreshed(ZFleetData? fleet)
    {
        fleet?.Refresh();
        return fleet;
    }

    private static ZFleetData? CopyOf(Fleet? fleet) =>
        fleet == null ? null
            : CopyOf(fleet.Leader, fleet.LeaderEquipment, fleet.LeaderS1, fleet.LeaderS2, fleet.AirplaneList, fleet.WingmanList);

    private static ZFleetData CopyOf(FleetPVP fleet) =>
        CopyOf(fleet.Leader, fleet.LeaderEquipment, fleet.LeaderS1, fleet.LeaderS2, fleet.AirplaneList, fleet.WingmanList);

    private static ZFleetData CopyOf(IReadOnlyList<CoreID>? leader, long equipment, long skillA, long skillB,
        IReadOnlyList<CoreID>? aircraft, IReadOnlyList<CoreID>? pilots)
    {
        var copy = new ZFleetData { LeaderAircraft = FirstOf(leader), LeaderEquipment = equipment, LeaderS1 = skillA, LeaderS2 = skillB };
        for (int i = 0; i < (aircraft?.Count ?? 0); i++)
        {
            copy.AircraftsList.Add(aircraft![i].ID);
            copy.PilotList.Add(i < (pilots?.Count ?? 0) ? pilots![i].ID : 0);
        }

        return copy;
    }

    private static long FirstOf(IReadOnlyList<CoreID>? ids) => ids is { Count: > 0 } ? ids[0].ID : 0;

    /// <summary>Numbers in a text like "120,80,0,0".</summary>
    private static IEnumerable<long> Numbers(string? text) =>
        string.IsNullOrEmpty(text) ? []
            : text.Split(',').Select(part => long.TryParse(part, CultureInfo.InvariantCulture, out long number) ? number : 0);
}
