/*
 * Works by a single bit in the owner's attributes, so hiding twice equals hiding once; neither
 * argument of FromDesign affects it.
 */
namespace Zentor.Battle;

/// <summary>Hides its owner.</summary>
public sealed class ZInvisibleBuff : ZBuff
{
    public ZInvisibleBuff() => Flags = ZBuffFlags.VisibilityControl;

    public override void Assign() => Owner.Attributes!.Buffs = Owner.Attributes.Buffs.Set(ZEntityBuffs.Invisible);

    public static ZInvisibleBuff FromDesign(Design.InvisibleType data, ZLevel level) => Rent<ZInvisibleBuff>();

    public override void Renew()
    {
        base.Renew();
        // Set again after the base reset, because a reused object doesn't pass through the
        // constructor.
        Flags = ZBuffFlags.VisibilityControl;
    }
}
