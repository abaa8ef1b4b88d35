namespace Zentor.Battle;

/// <summary>One of an aircraft's three kinds of weapon.</summary>
public struct ZEntityGroupWeapon
{
    public Fixed64 Damage;
    public ZSkillShotTiming? Timing;
    public ZEntitySharedAttribute? SharedAttr;

    public static ZEntityGroupWeapon FromDesign(Design.Weapon? weapon) => new() { Damage = weapon?.Damage ?? 0 };
}
