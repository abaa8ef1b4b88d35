/*
 * Carries a hit's amount and flags by value, so adding a flag yields a new value and leaves the
 * shared constants below untouched.
 */
namespace Zentor.Battle;

/// <summary>One hit.</summary>
/// <param name="Modifier">Bits of <see cref="DamageModifiers"/>.</param>
public record struct ZDamage(Fixed64 Value, Int32Flags Modifier)
{
    public static readonly ZDamage Immunity = new(Fixed64.Zero, DamageModifiers.Immunity);
    public static readonly ZDamage Shield = new(Fixed64.Zero, DamageModifiers.Shield);
    public static readonly ZDamage Kill = new(Fixed64.Zero, DamageModifiers.Kill);
}
