/*
 * Bits that steer ZMoveModifierHandler; WorldSpaceArg counts only together with AffectsByArg.
 */
namespace Zentor.Battle;

/// <summary>Bits of <see cref="ZMoveModifier.Attribute"/>.</summary>
public static class ZMoveModifierAttributes
{
    public const int None = 0;
    public const int AffectsByForce = 1;
    public const int AffectsByArg = 2;
    public const int WorldSpaceArg = 4;
}
