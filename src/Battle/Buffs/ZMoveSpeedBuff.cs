/*
 * FromDesign resolves Value against one, so it is a fraction of speed, and Assign adds it to
 * BuffedSpeed: buffs of 0.2 and 0.1 add 0.3 together. An owner that can't move is skipped.
 */
namespace Zentor.Battle;

/// <summary>Multiplies its owner's speed; several of them add up.</summary>
public sealed class ZMoveSpeedBuff : ZBuff
{
    public Fixed Value;

    public override void Assign()
    {
        if (Owner.Move == null)
            return;
        Owner.Move.Buffs = Owner.Move.Buffs.Set(ZEntityBuffs.MoveSpeed);
        Owner.Move.BuffedSpeed += Value;
    }

    public static ZMoveSpeedBuff FromDesign(Design.BuffData data, ZLevel level)
    {
        var buff = Rent<ZMoveSpeedBuff>();
        buff.Value = ZBuffUtil.GetValue(data, level, Fixed.One, false);
        return buff;
    }

    public override void Renew()
    {
        base.Renew();
        Value = default;
    }
}
