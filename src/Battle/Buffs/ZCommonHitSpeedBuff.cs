/*
 * FromDesign resolves the value and the weapon tag once, so Assign needs no design row. Assign
 * walks the shot timings of the owner's group and hands this same object to each one whose tags
 * match. CurrentValue is therefore rewritten before each hand-over and belongs to one timing at a
 * time.
 */
using LimitCase = Zentor.Design.BuffLimitType.CatOneofCase;

namespace Zentor.Battle;

/// <summary>Changes the rate of fire of an aircraft's weapons.</summary>
public sealed class ZCommonHitSpeedBuff : ZBuff
{
    /// <summary>Tags that a weapon must have; 0 for every weapon.</summary>
    public int TagsAll;

    public Fixed Value;

    /// <summary>The part of <see cref="Value"/> that the present weapon gets under the cap of the buff's class.</summary>
    public Fixed CurrentValue;

    public override void Assign()
    {
        if (!Owner.Tags.Any(ZTags.AIRCRAFT) || Owner.Group?.ShotTimings is not { } timings)
            return;
        foreach (ZSkillShotTiming timing in timings)
        {
            if (!timing.Tags.All(TagsAll))
                continue;
            CurrentValue = Value;
            if (AccLimit.Case == LimitCase.PLimit)
            {
                // With a cap of 0.5 and 0.4 already given by the class, 0.1 is left, so a Value of
                // 0.3 is cut to 0.1. A class at or over its cap leaves zero, and a negative Value
                // passes unchanged.
                Fixed left = Fixed.Max(Fixed.Zero, (Fixed)AccLimit.LimitedValue - timing.BuffedHitSpeedWithClass(ClassID, SubClassID));
                CurrentValue = Fixed.Min(Value, left);
            }

            timing.BuffHitSpeed(this);
        }

        // Stands outside the loop, so one Assign raises at most one hint however many timings
        // matched, and it shows the uncapped Value.
        if (InitialAssignment())
            RaiseValueHint(Value);
    }

    public static int GetTags(Design.WeaponCategory weapon) => weapon switch
    {
        Design.WeaponCategory.NotUse => ZTags.NONE,
        Design.WeaponCategory.Gun => ZTags.EQUIP_MACHINEGUN,
        Design.WeaponCategory.Rocket => ZTags.EQUIP_ROCKET,
        Design.WeaponCategory.Missile => ZTags.EQUIP_MISSLE,
        _ => throw new ArgumentException("Invalid Weapon in BuffWeaponData"),
    };

    public static ZCommonHitSpeedBuff FromDesign(Design.BuffWeaponData data, ZLevel level)
    {
        var buff = Rent<ZCommonHitSpeedBuff>();
        buff.TagsAll = GetTags(data.Weapon);
        // With one as the reference, a share and a plain value of 0.2 both come out as 0.2.
        buff.Value = ZBuffUtil.GetValue(data.Data, level, Fixed.One, false);
        return buff;
    }

    public override void Renew()
    {
        base.Renew();
        TagsAll = default;
        Value = default;
        CurrentValue = default;
    }
}
