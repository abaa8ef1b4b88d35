using Zentor.Design;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>A pilot's effect on an aircraft's weapons.</summary>
    public readonly record struct PilotAbility(double ShootingDamage, double CriticalProb, double CriticalMutiplier)
    {
        /// <summary>Combat power that the pilot's hits add to this value.</summary>
        internal double Scale(double might)
        {
            double hits = ShootingDamage * might;
            return (1 - CriticalProb) * hits + CriticalMutiplier * (CriticalProb * hits);
        }
    }

    /// <param name="ID">Row of the sheet Upgrades.</param>
    public readonly record struct UpgradeParam(long ID, int Star = 1);

    public static double GetPlayerShootingTechnique() => Config.PlayerMinST + Config.PlayerSTGrowing * Account.Property1;

    public static double GetPlayerShootingDamage() => ZPilotData.DamageOf(GetPlayerShootingTechnique());

    public static double GetPlayerCriticalProb() => Config.PlayerMinCP + Config.PlayerCPGrowing * Account.Property2;

    public static double GetPlayerCriticalMutiplier() => Config.PlayerMinCM + Config.PlayerCMGrowing * Account.Property3;

    internal static PilotAbility GetPlayerAbility() =>
        new(GetPlayerShootingDamage(), GetPlayerCriticalProb(), GetPlayerCriticalMutiplier());

    /// <summary>The entry with the most stars up to this number; null for none.</summary>
    public static PowerValueType? GetUpgradePowerValueType(long upgradeID, int star) =>
        Sheets.Upgrades.TryGetValue(upgradeID, out Upgrade? upgrade) ? GetUpgradePowerValueType(upgrade.PowerValue, star) : null;

    /// <inheritdoc cref="GetUpgradePowerValueType(long, int)"/>
    public static PowerValueType? GetUpgradePowerValueType(IList<PowerValueType> list, int star) =>
        list.Where(entry => entry.Star <= star).MaxBy(entry => entry.Star);

    /// <inheritdoc cref="GetUpgradePowerValueType(long, int)"/>
    public static StarPowerAdditionType? GetUpgradePowerAddition(long upgradeID, int star) =>
        Sheets.Upgrades.TryGetValue(upgradeID, out Upgrade? upgrade) ? GetUpgradePowerAddition(upgrade.PowerAddition, star) : null;

    /// <inheritdoc cref="GetUpgradePowerValueType(long, int)"/>
    public static StarPowerAdditionType? GetUpgradePowerAddition(IList<StarPowerAdditionType> list, int star) =>
        list.Where(entry => entry.Star <= star).MaxBy(entry => entry.Star);

    /// <summary>
    /// An upgrade's power, divided among the parts that it improves: the engine's share counts as speed, the others as combat power.
    /// </summary>
    public static void GetMightAndSpeedFromUpgrade(UpgradeParam upgrade, out double might, out double speed)
    {
        might = 0;
        speed = 0;
        if (GetUpgradePowerValueType(upgrade.ID, upgrade.Star) is not { } power
            || GetUpgradePowerAddition(upgrade.ID, upgrade.Star) is not { } addition)
        {
            return;
        }

        int engines = addition.P.Any(entry => entry.Part == WeaponCategory.Engine) ? 1 : 0;
        int others = (addition.P.Any(entry => entry.Part == WeaponCategory.Armor) ? 1 : 0)
            + (addition.P.Any(entry => entry.Part is WeaponCategory.Gun or WeaponCategory.Rocket or WeaponCategory.Missile) ? 1 : 0);
        if (others > 0)
            might = (double)(power.V * others) / (engines + others);
        if (engines > 0)
            speed = Config.SpeedSkillCoefficient * ((double)(power.V * engines) / (engines + others));
    }

    /// <summary>What an upgrade adds to the parts of this aircraft.</summary>
    public static void GetExtraMightAndSpeedFromAircraftAndUpgrade(
        ZAircraftData? aircraft, UpgradeParam upgrade, out double might, out double speed)
    {
        might = 0;
        speed = 0;
        if (aircraft?.Entity == null || GetUpgradePowerAddition(upgrade.ID, upgrade.Star) is not { } addition)
            return;
        foreach (PowerAdditionType entry in addition.P)
            if (entry.Part == WeaponCategory.Engine)
                speed += entry.Num * aircraft.MightEngine;
            else if (entry.Part is >= WeaponCategory.Armor and <= WeaponCategory.Missile)
                might += entry.Num * aircraft.GetEquipMight((Networking.EAirplaneEquipmentType)((int)entry.Part - 1));
    }

    public static double GetExtraMightFromPilotAbility(
        double baseMight, double shootingDamage, double criticalProb, double criticalMutiplier) =>
        new PilotAbility(shootingDamage, criticalProb, criticalMutiplier).Scale(baseMight);

    /// <summary>Rounds to a whole number, halves away from zero.</summary>
    internal static int Whole(double value) => (int)Math.Round(value, MidpointRounding.AwayFromZero);
}
