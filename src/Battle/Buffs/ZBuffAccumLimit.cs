using LimitCase = Zentor.Design.BuffLimitType.CatOneofCase;

namespace Zentor.Battle;

/// <summary>How much of a buff, or of a class of buffs, may add up.</summary>
public struct ZBuffAccumLimit
{
    public LimitCase Case;
    public Fixed64 LimitedValue;

    /// <summary>The value that each further buff adds to the accumulated one.</summary>
    public Fixed64 AccBaseUnit;

    public static ZBuffAccumLimit FromDesign(Design.BuffLimitType? limit) => limit == null ? default : new ZBuffAccumLimit
    {
        Case = limit.CatCase,
        LimitedValue = limit.CatCase switch
        {
            LimitCase.VLimit => limit.VLimit,
            LimitCase.PLimit => limit.PLimit,
            LimitCase.Num => limit.Num,
            _ => 0d,
        },
    };

    public static Fixed64 getBaseUnitFromDesign(Design.Buff dBuff, ZLevel level) => dBuff.BuffEffectCase switch
    {
        Design.Buff.BuffEffectOneofCase.EnergyShield => ZBuffUtil.GetValue(dBuff.EnergyShield, level, Fixed64.One, true),
        Design.Buff.BuffEffectOneofCase.HOT => ZBuffUtil.GetValue(dBuff.HOT, level, Fixed64.One, false),
        Design.Buff.BuffEffectOneofCase.RD => ZBuffUtil.GetValue(dBuff.RD, level, Fixed64.One, false),
        Design.Buff.BuffEffectOneofCase.BDamage => ZBuffUtil.GetValue(dBuff.BDamage.Data, level, Fixed64.One, false),
        Design.Buff.BuffEffectOneofCase.BHS => ZBuffUtil.GetValue(dBuff.BHS.Data, level, Fixed64.One, false),
        _ => Fixed64.One,
    };

    /// <summary>
    /// The part of <paramref name="value"/> that fits under the cap when other
    /// buffs of the class already add up to <paramref name="sum"/>.
    /// </summary>
    public static Fixed64 Share(Fixed64 value, Fixed64 cap, Fixed64 sum) => Fixed64.Min(value, Fixed64.Max(Fixed64.Zero, cap - sum));
}
