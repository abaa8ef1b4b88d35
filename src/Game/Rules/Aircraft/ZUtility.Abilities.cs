/*
 * Supplies the bounds of the parts' bars from Config and computes part values straight from the
 * design tables, so no owned aircraft is needed. GetAircraftAbility yields one part and rates a
 * weapon by GetEquipmentDamageExtend over GetEquipmentDamageCD. GetAircraftAbilityValue yields all
 * six together and rates weapons by GetEquipmentDamage. Both find a part's row through Part, with
 * levels counted from 0, and nothing is cached between calls.
 */
using Zentor.Design;
using Zentor.Networking;
using Kind = Zentor.Networking.EAirplaneEquipmentType;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>The value at which a part's bar is full.</summary>
    public static double GetAircraftEquipmentLimitValue(Kind kind) => kind switch
    {
        Kind.EAirplaneEquipmentType_Engine => Config.MaxNudge,
        Kind.EAirplaneEquipmentType_Armor => Config.MaxHP,
        Kind.EAirplaneEquipmentType_FireControl => Config.MaxHitSpeedUP,
        Kind.EAirplaneEquipmentType_Gun => Config.MaxGun,
        Kind.EAirplaneEquipmentType_Rocket => Config.MaxRocket,
        Kind.EAirplaneEquipmentType_Missile => Config.MaxMissile,
        _ => 0,
    };

    /// <summary>The value at which a part's bar is empty.</summary>
    public static double GetAircraftEquipmentMinimumLimitValue(Kind kind) => kind switch
    {
        Kind.EAirplaneEquipmentType_Engine => Config.MinNudge,
        Kind.EAirplaneEquipmentType_Armor => Config.MinHP,
        Kind.EAirplaneEquipmentType_FireControl => Config.MinHitSpeedUP,
        Kind.EAirplaneEquipmentType_Gun => Config.MinGun,
        Kind.EAirplaneEquipmentType_Rocket => Config.MinRocket,
        Kind.EAirplaneEquipmentType_Missile => Config.MinMissile,
        _ => 0,
    };

    /// <summary>The damage a second at which a weapon's bar is full.</summary>
    public static double GetAircraftEquipmentLimitDPS(Kind kind) => kind switch
    {
        Kind.EAirplaneEquipmentType_Gun => Config.MaxTotalGun,
        Kind.EAirplaneEquipmentType_Rocket => Config.MaxTotalRocket,
        Kind.EAirplaneEquipmentType_Missile => Config.MaxTotalMissile,
        _ => 0,
    };

    /// <summary>Value of an aircraft's part at this level, without components.</summary>
    /// <param name="levelIndex">From 0.</param>
    public static double GetAircraftAbility(long aircraftDesignID, int levelIndex, int kind, double FireControlSlotSpeed)
    {
        Airplane design = Row(Sheets.Airplanes, aircraftDesignID, "Airplane");
        // Only the chosen part's row is read. A number outside the six parts gives 0, but the
        // aircraft's row is still looked up first.
        return (Kind)kind switch
        {
            Kind.EAirplaneEquipmentType_Engine => Part(design, (Kind)kind, levelIndex).Nudge,
            Kind.EAirplaneEquipmentType_Armor => Part(design, (Kind)kind, levelIndex).HP,
            Kind.EAirplaneEquipmentType_FireControl => Part(design, (Kind)kind, levelIndex).HitSpeedUP * FireControlSlotSpeed,
            Kind.EAirplaneEquipmentType_Gun => Damage(design.Gun),
            Kind.EAirplaneEquipmentType_Rocket => Damage(design.Rocket),
            Kind.EAirplaneEquipmentType_Missile => Damage(design.Missile),
            _ => 0,
        };

        // FireControlSlotSpeed is used directly as the rate of fire and shortens only the Common
        // time. With damage 30, Coef 1.2, Common 2, Continuous 0.1, three shots and speed 1.25,
        // this is 36 / (1.6 + 0.2) = 20.
        double Damage(Weapon weapon) =>
            GetEquipmentDamageExtend(weapon, Part(design, (Kind)kind, levelIndex)) / GetEquipmentDamageCD(weapon, FireControlSlotSpeed);
    }

    /// <inheritdoc cref="GetAircraftAbility"/>
    public static AbilityValue GetAircraftAbilityValue(long aircraftDesignID, int levelIndex, double FireControlSlotSpeed)
    {
        Airplane design = Row(Sheets.Airplanes, aircraftDesignID, "Airplane");
        // The fixed indexes below rely on Parts being in the order engine, armor, fire control,
        // gun, rocket, missile; another order would mix up the values without an error.
        Equipment[] parts = [.. ZAircraftData.Parts.Select(kind => Part(design, kind, levelIndex))];
        // Needed before the weapons: it is both the fire control's own value and the rate at which
        // all three fire.
        double pace = parts[2].HitSpeedUP * FireControlSlotSpeed;
        // Weapon damage here counts shots and the sum of the mounts' D, but neither Coef nor
        // Continuous. With damage 10, three shots, Common 2, pace 1.25 and D adding up to 2, it is
        // 30 / 1.6 * 2 = 37.5.
        return new AbilityValue(parts[0].Nudge, parts[1].HP, pace,
            GetEquipmentDamage(design.Gun, parts[3], pace), GetEquipmentDamage(design.Rocket, parts[4], pace),
            GetEquipmentDamage(design.Missile, parts[5], pace));
    }

    /// <summary>
    /// Number of shots and mounts don't enter; the level acts through Coef alone.
    /// </summary>
    public static double GetEquipmentDamageExtend(Weapon weapon, Equipment level) => weapon.Damage * level.PS.Coef;

    /// <summary>Seconds from volley to volley.</summary>
    public static double GetEquipmentDamageCD(Weapon weapon, double fireControlValue) =>
        weapon.HitSpeed.Common / fireControlValue + weapon.HitSpeed.Continuous * (weapon.HitSpeed.Number - 1);

    /// <summary>Damage per second.</summary>
    public static double GetEquipmentDamage(Weapon weapon, Equipment level, double FireControlSpeed) =>
        weapon.Damage * weapon.HitSpeed.Number / (weapon.HitSpeed.Common / FireControlSpeed) * level.PS.Def.Sum(slot => slot.D);

    /// <summary>
    /// Index 0 is level 1. An index outside the track becomes id 0, so it is Row that deals with a
    /// missing level, not the list's own range check.
    /// </summary>
    private static Equipment Part(Airplane design, Kind kind, int levelIndex)
    {
        IList<EquipmentLV> track = design.TrackOf(kind);
        return Row(Sheets.Equipments, levelIndex >= 0 && levelIndex < track.Count ? track[levelIndex].Equipment : 0, "Equipments");
    }
}
