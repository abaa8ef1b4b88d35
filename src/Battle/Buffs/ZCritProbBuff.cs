/*
 * Each Assign starts again from the row, so a share trimmed earlier does not carry over into the
 * next one. The result goes to the shared attributes of the weapon that TryGetSource selects, or
 * nowhere if the owner lacks it.
 */
using LimitCase = Zentor.Design.BuffLimitType.CatOneofCase;

namespace Zentor.Battle;

/// <summary>Raises or lowers the chance of a critical hit.</summary>
public sealed class ZCritProbBuff : ZWeaponBuff
{
    public override void Assign()
    {
        if (!TryGetSource(out _, out ZEntitySharedAttribute shared))
            return;
        Value = ZBuffUtil.GetValue(BWData.Data, Level, Fixed.One, false);
        // Only a PLimit trims the value; under another limit case it is added whole.
        if (AccLimit.Case == LimitCase.PLimit)
            Value = ZBuffAccumLimit.Share(Value, AccLimit.LimitedValue, shared.BuffedCritProbWithClass(ClassID, SubClassID));
        if (InitialAssignment())
            RaiseValueHint(Value);
        shared.AddCritProbBuff(this);
    }

    public static ZCritProbBuff FromDesign(Design.BuffWeaponData data, ZLevel level)
    {
        var buff = Rent<ZCritProbBuff>();
        buff.BWData = data;
        buff.Level = level;
        return buff;
    }
}
