/*
 * Value is an absolute amount of damage, since shares are taken of the damage that TryGetSource
 * returns. Assign derives it anew, fits it under the class cap and adds it to the shared
 * attributes.
 */
using LimitCase = Zentor.Design.BuffLimitType.CatOneofCase;

namespace Zentor.Battle;

/// <summary>Raises or lowers damage.</summary>
public sealed class ZDamageBuff : ZWeaponBuff
{
    public override void Assign()
    {
        if (!TryGetSource(out Fixed64 damage, out ZEntitySharedAttribute shared))
            return;
        Value = ZBuffUtil.GetValue(BWData.Data, Level, damage, false);
        if (AccLimit.Case is LimitCase.PLimit or LimitCase.VLimit)
        {
            // For a damage of 200, a PLimit of 0.5 caps the class at 100, while a VLimit of 30
            // caps it at 30.
            Fixed64 cap = AccLimit.Case == LimitCase.PLimit ? AccLimit.LimitedValue * damage : AccLimit.LimitedValue;
            Value = ZBuffAccumLimit.Share(Value, cap, shared.BuffedDamageWithClass(ClassID, SubClassID));
        }

        // A share is shown as the row's ratio, before any cap.
        if (InitialAssignment())
            RaiseValueHint(ZBuffUtil.TryGetGrowingRatio(BWData.Data, Level, false, out Fixed64 ratio) ? ratio : Value);
        shared.AddDamageBuff(this);
    }

    public static ZDamageBuff FromDesign(Design.BuffWeaponData data, ZLevel level)
    {
        var buff = Rent<ZDamageBuff>();
        buff.BWData = data;
        buff.Level = level;
        return buff;
    }
}
