/*
 * FromDesign keeps only the row and the level; Assign works out Value from them each time, trims
 * it to the class cap under a PLimit and registers with the attributes that TryGetSource found. An
 * owner without the weapon is left untouched.
 */
using LimitCase = Zentor.Design.BuffLimitType.CatOneofCase;

namespace Zentor.Battle;

/// <summary>Changes the extra damage of critical hits.</summary>
public sealed class ZCritDamageBuff : ZWeaponBuff
{
    public override void Assign()
    {
        if (!TryGetSource(out _, out ZEntitySharedAttribute shared))
            return;
        Value = ZBuffUtil.GetValue(BWData.Data, Level, Fixed.One, false);
        if (AccLimit.Case == LimitCase.PLimit)
            Value = ZBuffAccumLimit.Share(Value, AccLimit.LimitedValue, shared.BuffedCritDamageWithClass(ClassID, SubClassID));
        if (InitialAssignment())
            RaiseValueHint(Value);
        // Comes last so that the class total above is read before this buff joins.
        shared.AddCritDamageBuff(this);
    }

    public static ZCritDamageBuff FromDesign(Design.BuffWeaponData data, ZLevel level)
    {
        var buff = Rent<ZCritDamageBuff>();
        buff.BWData = data;
        buff.Level = level;
        return buff;
    }
}
