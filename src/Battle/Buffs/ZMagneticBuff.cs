/*
 * Adds a fixed amount to BuffedForce on every Assign, so several buffs sum up. An owner without a
 * force is skipped before DefaultAssignment, and the level plays no part in the amount.
 */
namespace Zentor.Battle;

/// <summary>Widens the reach of its owner's force.</summary>
public sealed class ZMagneticBuff : ZBuff
{
    public Fixed Value;

    public override void Assign()
    {
        if (Owner.Force == null)
            return;
        Owner.Force.BuffedForce += Value;
        DefaultAssignment();
    }

    public static ZMagneticBuff FromDesign(Fixed value, ZLevel level)
    {
        var buff = Rent<ZMagneticBuff>();
        buff.Value = value;
        return buff;
    }

    public override void Renew()
    {
        base.Renew();
        Value = default;
    }
}
