/*
 * The engine addition is made only on the initial assignment, so repeated Assign calls don't stack
 * it.
 */
namespace Zentor.Battle;

/// <summary>Adds to the team's engines, once in a battle.</summary>
public sealed class ZNudgeBuff : ZBuff
{
    public new Design.BuffData Data = null!;
    public ZLevel Level;

    public override void Assign()
    {
        // InitialAssignment is asked first, so it runs even when the owner has no world.
        if (!InitialAssignment() || Owner.World == null)
            return;
        // A share is taken of one and so passes through unchanged.
        Fixed64 addition = ZBuffUtil.GetValue(Data, Level, Fixed64.One, true);
        Owner.World.UpdateAircraftEngine(addition, true);
        RaiseHint(addition);
    }

    public static ZNudgeBuff FromDesign(Design.BuffData data, ZLevel level)
    {
        var buff = Rent<ZNudgeBuff>();
        buff.Data = data;
        buff.Level = level;
        return buff;
    }

    public override void Renew()
    {
        base.Renew();
        Data = null!;
        Level = default;
    }
}
