namespace Zentor.Battle;

/// <summary>A buff of one weapon of an aircraft, or of the owner's own attacks.</summary>
public abstract class ZWeaponBuff : ZBuff
{
    public Design.BuffWeaponData BWData = null!;
    public ZLevel Level;
    public Fixed64 Value;

    /// <summary>The damage and critical values that the buff changes; false when the owner has no such weapon.</summary>
    public bool TryGetSource(out Fixed64 damage, out ZEntitySharedAttribute shared)
    {
        damage = Fixed64.Zero;
        shared = null!;
        if (BWData.Weapon == Design.WeaponCategory.NotUse)
        {
            damage = Owner.Attributes!.Damage;
            shared = Owner.Attributes.Shared;
            return true;
        }

        if (!Owner.Tags.Any(ZTags.AIRCRAFT) || Owner.Group?.Attributes is not { } weapons)
            return false;
        ZEntityGroupWeapon weapon;
        switch (BWData.Weapon)
        {
            case Design.WeaponCategory.Gun:
                weapon = weapons.MachineGun;
                break;
            case Design.WeaponCategory.Rocket:
                weapon = weapons.Rocket;
                break;
            case Design.WeaponCategory.Missile:
                weapon = weapons.Missile;
                break;
            default:
                return false;
        }

        if (weapon.SharedAttr == null) // the aircraft was built without this weapon
            return false;
        damage = weapon.Damage;
        shared = weapon.SharedAttr;
        return true;
    }

    public override void Renew()
    {
        base.Renew();
        BWData = null!;
        Level = default;
        Value = default;
    }
}
