/*
 * Works out hits and takes them from this entity's hit points. Each TakeDamage method runs on the
 * receiver: immunity ends it before anything is drawn or any shield is used; otherwise a static
 * Calculate method builds the raw hit from the attacker's side. Take then sends it through
 * ResistDamage and subtracts what is left. The receiver's death isn't handled here: ZEffectHit
 * compares HP with zero after the call.
 */
namespace Zentor.Battle;

/// <summary>The three ways to calculate a hit's damage, and how armour and shields reduce it.</summary>
public sealed partial class ZEntityAttr
{
    /// <summary>An ordinary hit: the attacker's damage, its pilot's skill, perhaps critical.</summary>
    public ZDamage TakeDamageFrom(ZEntity fromEntity) =>
        Buffs.Any(ZEntityBuffs.ImmunityDamage)
            ? ZDamage.Immunity
            : Take(CalculateDamageFrom(fromEntity.World!.ValueSelector, fromEntity.Attributes!, fromEntity.World));

    /// <summary>A hit that the skill reckons from two values of its own choice.</summary>
    public ZDamage TakeDamageFromByNumbericalType(ZSkill fromSkill, ZEntity toEntity, Design.ByNumericalType dBNT) =>
        Buffs.Any(ZEntityBuffs.ImmunityDamage)
            ? ZDamage.Immunity
            : Take(CalculateDamageFromByNumbericalType(fromSkill.Owner.World!.ValueSelector, fromSkill, toEntity, dBNT));

    /// <summary>The attacker's plain damage, grown with the skill's level.</summary>
    public ZDamage TakeDamageFromDirectDamageType(ZEntity fromEntity, ZLevel lv, Design.DirectDamageType dDDT) =>
        Buffs.Any(ZEntityBuffs.ImmunityDamage)
            ? ZDamage.Immunity
            : Take(CalculateDamageFromDirectDamageType(fromEntity.Attributes!, lv, dDDT.Growing));

    /// <summary>
    /// The attacker's TotalDamage is scaled by its technique first, and the critical draw then
    /// multiplies that result.
    /// </summary>
    public static ZDamage CalculateDamageFrom(VarientValueSelector selector, ZEntityAttr attr, ZWorld world) =>
        Critical(selector, attr, attr.TotalDamage * CalculateBasicCoefficient(attr, world));

    public static Fixed64 CalculateBasicCoefficient(ZEntityAttr attr, ZWorld world)
    {
        ref readonly ZWorldConfig config = ref world.Config;
        // Technique equal to SC gives exactly 1, and less gives a penalty. With SC 100, RC 2 and
        // GC 50, a technique of 150 gives 1 + 50 * 2 / 200 = 1.5.
        return Fixed.One + (attr.ShootingTechnique - config.SC) * config.RC / (attr.ShootingTechnique + config.GC);
    }

    /// <summary>In ten-thousandths.</summary>
    public static uint CalculateCriticalProb(ZEntityAttr attr)
    {
        // Debuffs can outweigh the base. Below zero is never, not the huge number that it looks like without a sign.
        long chance = attr.TotalCriticalProbValue * (Fixed64)(long)VarientValueSelector.ProbMaxValue;
        // A total chance of -0.1 becomes 0 here; a cast without the clamp would wrap to a huge
        // number and make the hit critical.
        return (uint)Math.Clamp(chance, 0, uint.MaxValue);
    }

    /// <summary>
    /// A multiplier, not a chance: a bonus of 0.5 gives 1.5, which turns a hit of 200 into 300.
    /// </summary>
    public static Fixed64 CalculateCriticalRate(ZEntityAttr attr) => Fixed64.One + attr.TotalCriticalDamageValue;

    public static ZDamage CalculateDamageFromByNumbericalType(
        VarientValueSelector selector, ZSkill fromSkill, ZEntity toEntity, Design.ByNumericalType dBNT)
    {
        Fixed64 value = CalculateBasicByNumbericalType(fromSkill, toEntity, dBNT);
        // NonCrit skips the draw altogether. Otherwise the chance and the rate come from the
        // skill's owner, even when the value was read from the target.
        return dBNT.NonCrit ? new(value, DamageModifiers.None) : Critical(selector, fromSkill.Owner.Attributes!, value);
    }

    /// <summary>
    /// Multiplies two values of the same subject by a factor for the skill's level. With LossHp and
    /// NoData, a subject at 300 of 1000 and a level factor of 0.2, this is 700 * 1 * 0.2 = 140.
    /// </summary>
    public static Fixed64 CalculateBasicByNumbericalType(ZSkill fromSkill, ZEntity toEntity, Design.ByNumericalType dBNT)
    {
        ZEntity subject = dBNT.OT == Design.ObjectType.Self ? fromSkill.Owner : toEntity;
        return getValueByNumbericalType(subject, dBNT.NT1)
            * getValueByNumbericalType(subject, dBNT.NT2)
            * fromSkill.Level.GetPositiveGrowingResult((Fixed64)dBNT.MinN, (Fixed64)dBNT.Growing);
    }

    /// <summary>
    /// Hit points and technique are read from the aircraft of the entity's group, and weapon damage
    /// from the group's attributes, so those cases need a group. Cri, Cridmg and Dmg read the
    /// entity's own attributes.
    /// </summary>
    public static Fixed64 getValueByNumbericalType(ZEntity e, Design.NumericalType dNT)
    {
        switch (dNT)
        {
            // These count as 1, which leaves the other factor of the product unchanged.
            case Design.NumericalType.NoData:
            case Design.NumericalType.DroneDmg:
                return Fixed64.One;
            case Design.NumericalType.MaxHp:
                return Aircraft().HP.Max;
            case Design.NumericalType.RemainingHp:
                return Aircraft().HP.Value;
            case Design.NumericalType.LossHp:
                return Aircraft().HP.Max - Aircraft().HP.Value;
            case Design.NumericalType.GunDmg:
                return e.Group!.Attributes!.MachineGun.Damage;
            case Design.NumericalType.RocketDmg:
                return e.Group!.Attributes!.Rocket.Damage;
            case Design.NumericalType.MissileDmg:
                return e.Group!.Attributes!.Missile.Damage;
            case Design.NumericalType.Shooting:
                return Aircraft().ShootingTechnique;
            case Design.NumericalType.Cri:
                return CalculateCriticalRate(e.Attributes!);
            case Design.NumericalType.Cridmg:
                // The critical rate is applied in full as part of the value, without a draw;
                // unless the row is NonCrit, Critical can multiply it once more.
                return e.Attributes!.TotalDamage * CalculateCriticalRate(e.Attributes);
            case Design.NumericalType.Dmg:
                return e.Attributes!.TotalDamage * CalculateBasicCoefficient(e.Attributes, e.World!);
            default:
                // A type without a case fails when the skill hits, not when its row is loaded.
                throw new NotImplementedException($"Effect case of {dNT} is not implemented");
        }

        ZEntityAttr Aircraft() => e.Group!.Aircraft.Attributes!;
    }

    public static ZDamage CalculateDamageFromDirectDamageType(ZEntityAttr attr, ZLevel lv, double Growing) =>
        new(CalculateBasicDirectDamageType(attr, lv, Growing), DamageModifiers.None);

    /// <summary>
    /// Grows Damage, not the TotalDamage that an ordinary hit uses, and leaves out the technique
    /// coefficient.
    /// </summary>
    public static Fixed64 CalculateBasicDirectDamageType(ZEntityAttr attr, ZLevel lv, double dbGrowing) =>
        lv.GetPositiveGrowingResult(attr.Damage, (Fixed64)dbGrowing);

    /// <summary>First the reduction, then the shields, oldest first.</summary>
    public ZDamage ResistDamage(ZDamage dmg)
    {
        Fixed64 value = dmg.Value;
        Int32Flags modifier = dmg.Modifier;
        if (BuffedReduceDamageValue != Fixed64.Zero)
        {
            // A reduction of 0.3 turns 100 into 70. One above 1 stops at zero, so that it can't
            // heal, and a negative one raises the damage; Defense is set in each case.
            value = Fixed64.Max(Fixed64.Zero, value * (Fixed64.One - BuffedReduceDamageValue));
            modifier = modifier.Set(DamageModifiers.Defense);
        }

        if (!Buffs.Any(ZEntityBuffs.EnergyShield) || BuffedShieldValue <= Fixed64.Zero)
            return new(value, modifier);

        Fixed64 remaining = value;
        // With 70 left after the reduction and shields of 50 and 40, the first gives 50 and runs
        // out, the second gives 20 and keeps 20, and nothing remains.
        foreach (ZEnergyShieldBuff shield in ShieldBuff!)
        {
            if (remaining <= Fixed64.Zero)
                break;
            // A used-up shield that is still in the list has nothing to give, so the hit passes on
            // to the next one.
            Fixed64 taken = Fixed64.Min(remaining, shield.Value);
            shield.Value -= taken;
            remaining -= taken;
            if (shield.Value <= Fixed64.Zero)
                ZBuffHandler.Remove(shield); // ends at the next buff update and stays in this list until then
        }

        // Lowers the total by what the shields absorbed, 70 in the example, so that the check
        // above sees the current amount on the next hit, before the buffs are updated.
        BuffedShieldValue -= value - remaining;
        return new(remaining, modifier.Set(DamageModifiers.Shield));
    }

    /// <summary>
    /// The result is the damage after reduction and shields, with their flags added to those of the
    /// hit. That is what ZEffectHit reports, not the raw amount.
    /// </summary>
    private ZDamage Take(ZDamage hit)
    {
        ZDamage dmg = ResistDamage(hit);
        HP.Value -= dmg.Value;
        return dmg;
    }

    /// <summary>
    /// Makes one draw for each hit. Resistance comes later, so shields have to absorb the
    /// multiplied amount.
    /// </summary>
    private static ZDamage Critical(VarientValueSelector selector, ZEntityAttr attr, Fixed64 value) =>
        selector.SelectProb(CalculateCriticalProb(attr))
            ? new(value * CalculateCriticalRate(attr), DamageModifiers.Critical)
            : new(value, DamageModifiers.None);
}
