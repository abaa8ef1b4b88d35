namespace Zentor.Battle;

/// <summary>While it lasts, the battle can't be paused.</summary>
public sealed class ZAvoidPauseBuff : ZBuff
{
    public ZAvoidPauseBuff() => Kinds = ZBuffKinds.Global;

    public override void Assign() => Owner.World!.Buffs = Owner.World.Buffs.Set(ZWorldBuff.AvoidPause);

    public override void Renew()
    {
        base.Renew();
        Kinds = ZBuffKinds.Global;
    }
}
