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

    public static ZMoveSpeedBuff FromDesign(Design.BuffData data, ZLevel level) =>
        new() { Value = ZBuffUtil.GetValue(data, level, Fixed.One, false) };
}
