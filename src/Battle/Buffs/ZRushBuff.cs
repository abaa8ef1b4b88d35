/*
 * Value is a fraction resolved against one when the buff is built; Assign only hands the buff to
 * the world's Mileage, so the owner must be in a world.
 */
namespace Zentor.Battle;

/// <summary>Speeds up the journey through the stage.</summary>
public sealed class ZRushBuff : ZBuff
{
    public Fixed Value;

    public override void Assign() => Owner.World!.Mileage.JoinBuff(this);

    public static ZRushBuff FromDesign(Design.BuffData data, ZLevel level)
    {
        var buff = Rent<ZRushBuff>();
        buff.Value = ZBuffUtil.GetValue(data, level, Fixed.One, true);
        return buff;
    }

    public override void Renew()
    {
        base.Renew();
        Value = default;
    }
}
