using Zentor.Design;

namespace Zentor.Networking;

/// <summary>The six parts of an aircraft, by their kind: level, end of the upgrade, steps of its row, slots for components.</summary>
public static class AirplaneParts
{
    public const int Kinds = (int)EAirplaneEquipmentType.EAirplaneEquipmentTypeMax;

    private static readonly string[] _names = ["Engine", "Armor", "FireControl", "Gun", "Rocket", "Missile"];

    public static IEnumerable<EAirplaneEquipmentType> All => Enumerable.Range(0, Kinds).Cast<EAirplaneEquipmentType>();

    /// <summary>From 1; 0 for a kind that is no part.</summary>
    public static int LevelOf(this AirplaneEntity aircraft, EAirplaneEquipmentType part) =>
        IsPart(part) ? aircraft.getAttribute(_names[(int)part] + "Lv").ToInt32() : 0;

    public static void SetLevel(this AirplaneEntity aircraft, EAirplaneEquipmentType part, int level) =>
        aircraft.setAttribute(_names[(int)part] + "Lv", level);

    /// <summary>When the running upgrade ends, in server seconds; -1 when none runs.</summary>
    public static int EndOf(this AirplaneEntity aircraft, EAirplaneEquipmentType part) =>
        IsPart(part) ? aircraft.getAttribute(_names[(int)part] + "UpCD").ToInt32() : -1;

    public static void SetEnd(this AirplaneEntity aircraft, EAirplaneEquipmentType part, int second) =>
        aircraft.setAttribute(_names[(int)part] + "UpCD", second);

    /// <summary>Entry L - 1 is level L; empty when the aircraft has no such part.</summary>
    public static IList<EquipmentLV> TrackOf(this Airplane row, EAirplaneEquipmentType part) => part switch
    {
        EAirplaneEquipmentType.EAirplaneEquipmentType_Engine => row.Engine,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Armor => row.Armor,
        EAirplaneEquipmentType.EAirplaneEquipmentType_FireControl => row.FireControl,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Gun => row.Gun?.LV ?? [],
        EAirplaneEquipmentType.EAirplaneEquipmentType_Rocket => row.Rocket?.LV ?? [],
        EAirplaneEquipmentType.EAirplaneEquipmentType_Missile => row.Missile?.LV ?? [],
        _ => [],
    };

    /// <summary>Level by level.</summary>
    public static IList<LevelSlot> SlotsOf(this AirplaneSlots slots, EAirplaneEquipmentType part) => part switch
    {
        EAirplaneEquipmentType.EAirplaneEquipmentType_Engine => slots.EngineSlots,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Armor => slots.ArmorSlots,
        EAirplaneEquipmentType.EAirplaneEquipmentType_FireControl => slots.FireControlSlots,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Gun => slots.GunSlots,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Rocket => slots.RocketSlots,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Missile => slots.MissileSlots,
        _ => [],
    };

    private static bool IsPart(EAirplaneEquipmentType part) => part is >= 0 and < EAirplaneEquipmentType.EAirplaneEquipmentTypeMax;
}
