/*
 * The first Assign fixes the shield's size from the owner's maximum HP and the class cap. Later
 * ones leave Value alone, so a shield that has been worn down isn't refilled, and only set the
 * flag and register the buff again.
 */
using LimitCase = Zentor.Design.BuffLimitType.CatOneofCase;

namespace Zentor.Battle;

/// <summary>Takes hits until it is spent.</summary>
public sealed class ZEnergyShieldBuff : ZBuff
{
    public new Design.BuffData Data = null!;
    public ZLevel Level;

    /// <summary>Damage that the shield can still take.</summary>
    public Fixed64 Value;

    public override void Assign()
    {
        ZEntityAttr attributes = Owner.Attributes!;
        if (InitialAssignment())
        {
            Value = ZBuffUtil.GetValue(Data, Level, attributes.HP.Max, true);
            if (AccLimit.Case is LimitCase.PLimit or LimitCase.VLimit)
            {
                // With a maximum HP of 1000, a PLimit of 0.3 lets the class hold 300 in all; a
                // VLimit is used as it is.
                Fixed64 cap = AccLimit.Case == LimitCase.PLimit ? AccLimit.LimitedValue * attributes.HP.Max : AccLimit.LimitedValue;
                Value = ZBuffAccumLimit.Share(Value, cap, attributes.BuffedShieldValueWithClass(ClassID, SubClassID));
            }

            // The phase bit marks a refresh as already requested, so several shields don't queue
            // the same event again.
            if (!Owner.Phases.AnyAndSet(ZEntityPhases.RefreshHUD))
                Owner.World!.Commands.EntityEvents.Add(new ZEntityEventArg(Owner, ZEntityEvents.RefreshHUD));
            RaiseHint(Value);
        }

        attributes.Buffs = attributes.Buffs.Set(ZEntityBuffs.EnergyShield);
        attributes.AddShieldBuff(this);
    }

    public static ZEnergyShieldBuff FromDesign(Design.BuffData data, ZLevel level)
    {
        var buff = Rent<ZEnergyShieldBuff>();
        buff.Data = data;
        buff.Level = level;
        return buff;
    }

    public override void Renew()
    {
        base.Renew();
        Data = null!;
        Level = default;
        Value = default;
    }
}
