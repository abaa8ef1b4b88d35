/*
 * Gives each flag its own bit, so that one hit can combine them: critical, reduced and shielded is
 * 1 + 2 + 32 = 35.
 */
namespace Zentor.Battle;

/// <summary>Bits of <see cref="ZDamage.Modifier"/>.</summary>
public static class DamageModifiers
{
    public const int None = 0;
    public const int Critical = 1;
    public const int Defense = 2;
    public const int Dodge = 4;
    public const int Immunity = 8;
    public const int Kill = 16;
    public const int Shield = 32;

    /// <summary>Healing, not damage.</summary>
    public const int Health = 64;
}
