namespace Zentor.Battle;

/// <summary>Hides its owner.</summary>
public sealed class ZInvisibleBuff : ZBuff
{
    public override void Assign() => Owner.Attributes!.Buffs = Owner.Attributes.Buffs.Set(ZEntityBuffs.Invisible);

    public static ZInvisibleBuff FromDesign(Design.InvisibleType type, ZLevel level) => new() { Flags = ZBuffFlags.VisibilityControl };
}
