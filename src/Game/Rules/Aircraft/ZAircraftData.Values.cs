using System.Globalization;
using Zentor.Design;
using Zentor.Game.Ui;
using Kind = Zentor.Networking.EAirplaneEquipmentType;

namespace Zentor.Game.Rules;

// Values of the parts: speed, hit points, damage per second.
public sealed partial class ZAircraftData
{
    private const int FireText = 810210023;

    // Cached, because grids compare them many times while they sort. 0 until the first use.
    private double _speedValue, _armorValue, _totalDPS;

    public double SpeedValue =>
        Entity == null ? 0 : _speedValue != 0 ? _speedValue : _speedValue = ValueOf(Kind.EAirplaneEquipmentType_Engine, 0);

    public double ArmorValue =>
        Entity == null ? 0 : _armorValue != 0 ? _armorValue : _armorValue = ValueOf(Kind.EAirplaneEquipmentType_Armor, 0);

    public double TotalDPS => Entity == null ? 0 : _totalDPS != 0 ? _totalDPS : _totalDPS =
        ValueOf(Kind.EAirplaneEquipmentType_Gun, Entity.FireControlLv) + ValueOf(Kind.EAirplaneEquipmentType_Rocket, Entity.FireControlLv)
        + ValueOf(Kind.EAirplaneEquipmentType_Missile, Entity.FireControlLv);

    /// <summary>The part's value: speed, hit points, rate of fire or damage per second.</summary>
    /// <param name="fireControlLv">Level of the fire control; 0 for the weapon alone.</param>
    /// <param name="useMaxSlotBoost">True to calculate as if all slots were filled.</param>
    /// <param name="dpsDesc">Description of a weapon's damage; empty for other parts.</param>
    public double GetEquipmentValueOrDPS(Kind kind, int equipLv, int fireControlLv, bool useMaxSlotBoost, out string dpsDesc) =>
        ValueOf(kind, equipLv, fireControlLv,
            useMaxSlotBoost ? GetEnhancementSlotMaxBoostValue(kind) : GetEnhancementSlotCurrentBoostValue(kind), out dpsDesc);

    /// <summary>The same at the part's current level with one more or one less component.</summary>
    /// <param name="bonus">Bonus of the component; negative for one less.</param>
    public double GetEquipmentValueWith(Kind kind, int fireControlLv, double bonus) =>
        ValueOf(kind, GetEquipmentLevel(kind), fireControlLv, GetEnhancementSlotCurrentBoostValue(kind) + bonus, out _);

    /// <summary>Description of a weapon's damage, as "18.7 shots a second, 6 damage each". Empty for other parts.</summary>
    public string DescribeFire(Kind kind, int equipLv, int fireControlLv)
    {
        if (WeaponOf(kind) == null || GetEquipmentDesignData(kind, equipLv) is not { } now
            || GetEquipmentDesignData(kind, 1) is not { } first)
        {
            return "";
        }

        (double damage, int mounts, long shots, double cycle) =
            FireOf(kind, first, now, fireControlLv, GetEnhancementSlotCurrentBoostValue(kind));
        int projectiles = CountProjectiles(now.PS);
        return LocalizationManager.Format(FireText, projectiles * shots / cycle, damage * mounts / projectiles);
    }

    /// <summary>Number of shots that a weapon fires at a time; 0 for other parts and below the first level.</summary>
    public long CountShots(Kind kind, int equipLv) =>
        equipLv > 0 && WeaponOf(kind) is { } weapon && GetEquipmentDesignData(kind, equipLv) is { } level
            ? CountProjectiles(level.PS) * weapon.HitSpeed.Number : 0;

    /// <summary>Factor of the value in the six-sided graph.</summary>
    public double GetEquipmentValueOrDPSForSixGraph(Kind kind) => WeaponOf(kind) is { SixGraph: > 0 } weapon ? weapon.SixGraph : 1;

    /// <summary>Number of projectiles that leave all mounts at once. A mount can fire several, which share its damage.</summary>
    private static int CountProjectiles(PlaneSlot slot)
    {
        AllDataSheet sheets = ZentorDocument.Instance!;
        return slot.Def.Sum(mount => Math.Max(mount.SKILL.Sum(Fired), 1));

        int Fired(long skill) => sheets.Skills.GetValueOrDefault(skill)?.EffectGroup.SelectMany(group => group.EID)
            .Sum(effect => sheets.Effects.GetValueOrDefault(effect)?.Project?.Data.Count ?? 0) ?? 0;
    }

    /// <summary>Mean damage of one shot, number of mounts, number of shots in a burst, and seconds from one burst to the next.</summary>
    private (double Damage, int Mounts, long Shots, double Cycle) FireOf(
        Kind kind, Equipment first, Equipment now, int fireControlLv, double boost)
    {
        Weapon weapon = WeaponOf(kind)!;
        double pace =
            fireControlLv == 0 ? 1 : GetEquipmentValueOrDPS(Kind.EAirplaneEquipmentType_FireControl, fireControlLv, 0, false, out _);
        long shots = weapon.HitSpeed.Number;
        double share = now.PS.Def.Average(mount => mount.D); // not every mount fires with the weapon's whole damage
        return (weapon.Damage * (now.PS.Coef + boost * first.PS.Coef) * share, now.PS.Def.Count, shots,
            weapon.HitSpeed.Common / pace + weapon.HitSpeed.Continuous * (shots - 1));
    }

    private Weapon? WeaponOf(Kind kind) => kind switch
    {
        Kind.EAirplaneEquipmentType_Gun => Design.Gun,
        Kind.EAirplaneEquipmentType_Rocket => Design.Rocket,
        Kind.EAirplaneEquipmentType_Missile => Design.Missile,
        _ => null,
    };

    private double ValueOf(Kind kind, int equipLv, int fireControlLv, double boost, out string dpsDesc)
    {
        dpsDesc = "";
        if (GetEquipmentDesignData(kind, equipLv) is not { } now || GetEquipmentDesignData(kind, 1) is not { } first)
            return 0;
        switch (kind)
        {
            case Kind.EAirplaneEquipmentType_Engine:
                return boost * first.Nudge + now.Nudge;
            case Kind.EAirplaneEquipmentType_Armor:
                return boost * first.HP + now.HP;
            case Kind.EAirplaneEquipmentType_FireControl:
                return now.HitSpeedUP + boost * first.HitSpeedUP;
        }

        (double damage, int mounts, long shots, double cycle) = FireOf(kind, first, now, fireControlLv, boost);
        dpsDesc = string.Format(CultureInfo.CurrentCulture, "{0:N0} x {1} x {2} / {3:N2}S", damage, mounts, shots, cycle);
        return damage * mounts * shots / cycle;
    }

    private double ValueOf(Kind kind, int fireControlLv) =>
        GetEquipmentValueOrDPS(kind, GetEquipmentLevel(kind), fireControlLv, false, out _);
}
