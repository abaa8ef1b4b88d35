/*
 * Value is resolved once in FromDesign and stays whole, while each Assign derives CurrentValue
 * from it, so the share can grow or shrink with what the class has already used.
 */
using LimitCase = Zentor.Design.BuffLimitType.CatOneofCase;

namespace Zentor.Battle;

/// <summary>Takes a share off every hit.</summary>
public sealed class ZReduceDamageBuff : ZBuff
{
    public Fixed64 Value;

    /// <summary>The part of <see cref="Value"/> that fits under the cap of the buff's class.</summary>
    public Fixed64 CurrentValue;

    public override void Assign()
    {
        ZEntityAttr attributes = Owner.Attributes!;
        // Only a PLimit trims the value. The class total is read here, before the buff is added
        // below.
        CurrentValue = AccLimit.Case == LimitCase.PLimit
            ? ZBuffAccumLimit.Share(Value, AccLimit.LimitedValue, attributes.BuffedReduceDamageValueWithClass(ClassID, SubClassID))
            : Value;
        // The hint shows the trimmed share.
        if (InitialAssignment())
            RaiseValueHint(CurrentValue);
        attributes.AddReduceDmgBuff(this);
    }

    public static ZReduceDamageBuff FromDesign(Design.BuffData data, ZLevel level)
    {
        var buff = Rent<ZReduceDamageBuff>();
        buff.Value = ZBuffUtil.GetValue(data, level, Fixed64.One, false);
        return buff;
    }

    public override void Renew()
    {
        base.Renew();
        Value = default;
        CurrentValue = default;
    }
}
