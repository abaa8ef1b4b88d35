/*
 * Works out the two figures that rate a team, combat power and speed. The leader's and wingman's
 * methods turn equipment, skills or a pilot into a pilot's ability and a list of upgrades, and
 * GetTeamMightAndSpeed does the sums for both. The overloads with entity numbers only look up the
 * data and pass it on. Fleets go another way: their totals are read from the refreshed fleet data
 * and not added up here.
 */
using Zentor.Networking;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>Combat power and speed of an aircraft with its pilot. The engine counts only as speed.</summary>
    public static void GetTeamMightAndSpeed(
        ZAircraftData? aircraft, PilotAbility pilot, IReadOnlyList<UpgradeParam>? upgrades, out int might, out int speed)
    {
        // Both sums stay fractional until the end, since rounding each part would lose power:
        // 100.4 and 0.4 make 101 together, but 100 when rounded one by one.
        double power = 0, pace = 0;
        if (aircraft?.Entity != null)
        {
            double weapons = aircraft.MightFireControl + aircraft.MightGun + aircraft.MightRocket + aircraft.MightMissile;
            // The pilot's hits come on top of the weapons and leave the armor out. With armor 40,
            // weapons 100 and an ability of 0.5, 0.2 and 2, Scale gives 0.8 * 50 + 2 * 10 = 60, so
            // power is 200.
            power = aircraft.MightArmor + weapons + pilot.Scale(weapons);
            pace = aircraft.MightEngine;
        }

        // Upgrades count even without an aircraft: their own power is still added, and only the
        // extra is 0.
        foreach (UpgradeParam upgrade in upgrades ?? [])
        {
            GetMightAndSpeedFromUpgrade(upgrade, out double own, out double ownSpeed);
            GetExtraMightAndSpeedFromAircraftAndUpgrade(aircraft, upgrade, out double extra, out double extraSpeed);
            // The pilot scales the upgrade's own power, but not the extra that it gives to the
            // aircraft's parts.
            power += own + extra + pilot.Scale(own);
            pace += ownSpeed + extraSpeed;
        }

        might = Whole(power);
        speed = Whole(pace);
    }

    /// <summary>Combat power and speed of the leader's aircraft with equipment and skills. Each can be null.</summary>
    public static void GetLeaderTeamMightAndSpeed(
        ZAircraftData? aircraft, ZSpEquipData? equipment, ZSkillData? skillA, ZSkillData? skillB, out int might, out int speed)
    {
        var upgrades = new List<UpgradeParam>();
        // The level selects the upgrade's ID here, so Star keeps its default of 1.
        if (equipment?.Entity is { } piece)
            upgrades.Add(new UpgradeParam(equipment.GetUpgradeDesignID(piece.Lv)));
        foreach (ZSkillData? skill in (ZSkillData?[])[skillA, skillB])
            if (skill?.Entity is { } learnt)
                upgrades.Add(new UpgradeParam(skill.GetUpgradeDesignID(learnt.Lv)));
        GetTeamMightAndSpeed(aircraft, GetPlayerAbility(), upgrades, out might, out speed);
    }

    /// <summary>The same by entity numbers; 0 for none.</summary>
    public static void GetLeaderTeamMightAndSpeed(
        long aircraftID, long equipmentID, long skillA, long skillB, out int might, out int speed) =>
        GetLeaderTeamMightAndSpeed(GetAircraftData(aircraftID), GetSpEquipData(equipmentID),
            GetSkillData(skillA), GetSkillData(skillB), out might, out speed);

    /// <summary>A wingman's aircraft with the pilot; each may be null.</summary>
    public static void GetWingmanTeamMightAndSpeed(ZAircraftData? aircraft, ZPilotData? pilot, out int might, out int speed)
    {
        // A default ability is all zeros, so Scale returns 0 and the aircraft counts alone.
        if (pilot?.Entity == null)
            GetTeamMightAndSpeed(aircraft, default, null, out might, out speed);
        else
            GetTeamMightAndSpeed(aircraft, pilot.Ability,
                [new UpgradeParam(pilot.UpgradeIDOf(0)), new UpgradeParam(pilot.UpgradeIDOf(1))], out might, out speed);
    }

    /// <inheritdoc cref="GetLeaderTeamMightAndSpeed(long, long, long, long, out int, out int)"/>
    public static void GetWingmanTeamMightAndSpeed(long aircraftID, long pilotID, out int might, out int speed) =>
        GetWingmanTeamMightAndSpeed(GetAircraftData(aircraftID), GetPilotData(pilotID), out might, out speed);

    /// <summary>Sum of all teams of a fleet.</summary>
    public static void GetFleetMightAndSpeed(Fleet? fleet, out int might, out int speed) => Sum(CopyOf(fleet), out might, out speed);

    /// <inheritdoc cref="GetFleetMightAndSpeed"/>
    public static void GetPVPFleetMightAndSpeed(FleetPVP? fleet, out int might, out int speed) =>
        Sum(fleet == null ? null : CopyOf(fleet), out might, out speed);

    /// <summary>
    /// Both results are 0 when Refreshed returns nothing.
    /// </summary>
    private static void Sum(ZFleetData? fleet, out int might, out int speed) =>
        (might, speed) = Refreshed(fleet) is { } today ? (today.Might, today.Speed) : (0, 0);
}
