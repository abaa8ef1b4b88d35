using Google.Protobuf;
using Google.Protobuf.Collections;
using Zentor.Design;
using Zentor.Networking;

namespace Zentor.Server.Lobby;

/// <summary>The six parts of an aircraft: their levels, the ends of their upgrades and the components in their slots.</summary>
public sealed class Parts(AllDataSheet design)
{
    public const int Kinds = (int)EAirplaneEquipmentType.EAirplaneEquipmentTypeMax;

    private static readonly string[] _names = ["Engine", "Armor", "FireControl", "Gun", "Rocket", "Missile"];

    public Airplane RowOf(AirplaneEntity aircraft) => design.Airplanes[aircraft.Template];

    /// <summary>Entry L - 1 is level L.</summary>
    public static IReadOnlyList<EquipmentLV> Track(Airplane row, EAirplaneEquipmentType part) => part switch
    {
        EAirplaneEquipmentType.EAirplaneEquipmentType_Engine => row.Engine,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Armor => row.Armor,
        EAirplaneEquipmentType.EAirplaneEquipmentType_FireControl => row.FireControl,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Gun => row.Gun?.LV ?? [],
        EAirplaneEquipmentType.EAirplaneEquipmentType_Rocket => row.Rocket?.LV ?? [],
        EAirplaneEquipmentType.EAirplaneEquipmentType_Missile => row.Missile?.LV ?? [],
        _ => [],
    };

    /// <summary>The level after some need another part at a certain one. Any of those that are listed will do.</summary>
    public bool IsNextOpen(AirplaneEntity aircraft, EquipmentLV present) =>
        design.Equipments.GetValueOrDefault(present.Equipment) is not { UpgradePrecondition: { Count: > 0 } needed }
        || Enumerable.Range(0, Kinds).Cast<EAirplaneEquipmentType>().Any(part => Track(RowOf(aircraft), part).Take(LevelOf(aircraft, part)).Any(reached => needed.Contains(reached.Equipment)));

    public static int LevelOf(AirplaneEntity aircraft, EAirplaneEquipmentType part) => aircraft.getAttribute(_names[(int)part] + "Lv").ToInt32();

    public static void SetLevel(AirplaneEntity aircraft, EAirplaneEquipmentType part, int level) => aircraft.setAttribute(_names[(int)part] + "Lv", level);

    /// <summary>When the running upgrade ends; -1 when none runs.</summary>
    public static int EndOf(AirplaneEntity aircraft, EAirplaneEquipmentType part) => aircraft.getAttribute(_names[(int)part] + "UpCD").ToInt32();

    public static void SetEnd(AirplaneEntity aircraft, EAirplaneEquipmentType part, int second) => aircraft.setAttribute(_names[(int)part] + "UpCD", second);

    public static AirplaneSlots SlotsOf(AirplaneEntity aircraft) => AirplaneSlots.Parser.ParseFrom(Convert.FromBase64String(aircraft.SlotPData));

    public static void SetSlots(AirplaneEntity aircraft, AirplaneSlots slots) => aircraft.SlotPData = Convert.ToBase64String(slots.ToByteArray());

    /// <summary>What is installed at one level of a part, by rarity; made when it isn't there.</summary>
    public static IList<long> Installed(AirplaneSlots slots, EAirplaneEquipmentType part, int level, Rarity rarity)
    {
        RepeatedField<LevelSlot> levels = ListOf(slots, part);
        while (levels.Count < level)
            levels.Add(new LevelSlot());
        LevelSlot slot = levels[level - 1];
        return rarity switch { Rarity.Common => slot.Common, Rarity.Rare => slot.Rare, _ => slot.Epic };
    }

    /// <summary>All components of the aircraft.</summary>
    public static IEnumerable<long> AllInstalled(AirplaneEntity aircraft)
    {
        AirplaneSlots slots = SlotsOf(aircraft);
        return Enumerable.Range(0, Kinds).SelectMany(part => ListOf(slots, (EAirplaneEquipmentType)part)).SelectMany(level => level.Common.Concat(level.Rare).Concat(level.Epic)).Where(id => id != 0);
    }

    /// <summary>So many equal items fill one slot.</summary>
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

    private static RepeatedField<LevelSlot> ListOf(AirplaneSlots slots, EAirplaneEquipmentType part) => part switch
    {
        EAirplaneEquipmentType.EAirplaneEquipmentType_Engine => slots.EngineSlots,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Armor => slots.ArmorSlots,
        EAirplaneEquipmentType.EAirplaneEquipmentType_FireControl => slots.FireControlSlots,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Gun => slots.GunSlots,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Rocket => slots.RocketSlots,
        _ => slots.MissileSlots,
    };
}
