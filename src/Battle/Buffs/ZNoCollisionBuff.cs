namespace Zentor.Battle;

/// <summary>The owner can't collide with other entities.</summary>
public sealed class ZNoCollisionBuff : ZBuff
{
    public override void Assign() => Owner.Attributes!.Buffs = Owner.Attributes.Buffs.Set(ZEntityBuffs.NoCollision);
}
