using Google.Protobuf;
using Zentor.Design;
using Zentor.Networking;

namespace Zentor.Server.Lobby;

/// <summary>Conditions for the next level of an aircraft's parts, and the components in their slots.</summary>
public sealed class Parts(AllDataSheet design)
{
    public Airplane RowOf(AirplaneEntity aircraft) => design.Airplanes[aircraft.Template];

    /// <summary>
    /// Whether the part may get its next level. Some levels need another part to have reached one of the listed levels.
    /// </summary>
    public bool IsNextOpen(AirplaneEntity aircraft, EquipmentLV present) =>
        design.Equipments.GetValueOrDefault(present.Equipment) is not { UpgradePrecondition: { Count: > 0 } needed }
        || AirplaneParts.All.Any(part =>
            RowOf(aircraft).TrackOf(part).Take(aircraft.LevelOf(part)).Any(reached => needed.Contains(reached.Equipment)));

    public static AirplaneSlots SlotsOf(AirplaneEntity aircraft) =>
        AirplaneSlots.Parser.ParseFrom(Convert.FromBase64String(aircraft.SlotPData));

    public static void SetSlots(AirplaneEntity aircraft, AirplaneSlots slots) =>
        aircraft.SlotPData = Convert.ToBase64String(slots.ToByteArray());

    /// <summary>The components at one level of a part, by rarity; the list is created if it is missing.</summary>
    public static IList<long> Installed(AirplaneSlots slots, EAirplaneEquipmentType part, int level, Rarity rarity)
    {
        IList<LevelSlot> levels = slots.SlotsOf(part);
        while (levels.Count < level)
            levels.Add(new LevelSlot());
        LevelSlot slot = levels[level - 1];
        return rarity switch { Rarity.Common => slot.Common, Rarity.Rare => slot.Rare, _ => slot.Epic };
    }

    /// <summary>All components of the aircraft.</summary>
    public static IEnumerable<long> AllInstalled(AirplaneEntity aircraft)
    {
        AirplaneSlots slots = SlotsOf(aircraft);
        return AirplaneParts.All.SelectMany(slots.SlotsOf)
            .SelectMany(level => level.Common.Concat(level.Rare).Concat(level.Epic)).Where(id => id != 0);
    }

    /// <summary>Equal items that fill one slot together.</summary>
    public int ItemsPerSlot(Airplane row)
    {
        GameConfig config = design.GameConfigs;
        return (int)Math.Max(1, row.Tier switch
        {
            Tier.Tier1 => config.T1ComponentsRatio,
            Tier.Tier2 => config.T2ComponentsRatio,
            Tier.Tier3 => config.T3ComponentsRatio,
            Tier.Tier4 => config.T4ComponentsRatio,
            _ => 1,
        });
    }
}
