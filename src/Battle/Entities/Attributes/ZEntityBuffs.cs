namespace Zentor.Battle;

/// <summary>Bits of <see cref="ZEntityAttr.Buffs"/>.</summary>
public static class ZEntityBuffs
{
    public const int ImmunityDamage = 1;
    public const int ImmunityDebuff = 2;
    public const int ImmunityBuff = 4;

    /// <summary>Against damage and debuffs; buffs still take.</summary>
    public const int ImmunityAll = ImmunityDamage | ImmunityDebuff;

    public const int Taunt = 4; // the same bit as ImmunityBuff; nothing asks for it
    public const int EnergyShield = 8;
    public const int HealthOfTime = 16;
    public const int Damage = 32;
    public const int NoCollision = 64;
    public const int Invisible = 128;
    public const int UnTargetable = 256;
    public const int MoveSpeed = 512;
}
