namespace Zentor.Battle;

/// <summary>Nothing touches its owner.</summary>
public sealed class ZNoCollisionBuff : ZBuff
{
    public override void Assign() => Owner.Attributes!.Buffs = Owner.Attributes.Buffs.Set(ZEntityBuffs.NoCollision);
}
