/*
 * Bits with which ApplyDirectionalForce drops one axis of a push.
 */
namespace Zentor.Battle;

/// <summary>Bits of <see cref="ZForce.Mask"/>.</summary>
public static class ZForceMasks
{
    public const int None = 0;
    public const int DiscardComponentX = 1;
    public const int DiscardComponentY = 2;
}
