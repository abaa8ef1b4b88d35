using Zentor.Core;

namespace Zentor.Battle;

/// <summary>
/// The clock of one weapon, shared by all its skills: bursts of <see cref="Count"/> shots, all times in seconds.
/// </summary>
public sealed class ZSkillShotTiming : SharedObject<ZSkillShotTiming>, IDisposable, IReusable
{
    /// <summary>The world will reset this clock at the end of the frame.</summary>
    public const int FLAG_RESET = 1;

    /// <summary>The wait in progress is the one before the first burst.</summary>
    public const int FLAG_START = 2;

    public ZEntity Owner = null!;

    /// <summary>When the next shot is due; 0 while the clock hasn't started.</summary>
    public Fixed Timestamp;

    public Fixed StartTime;
    public Fixed ContinuousSpeed;
    public Fixed CommonSpeed;
    public int Count;
    public int Remain;
    public Int32Flags Flags;

    /// <summary>The weapon's equipment tag, 0 for the weapon of a unit.</summary>
    public Int32Flags Tags;

    public List<ZCommonHitSpeedBuff>? HitSpeedBuffs;

    /// <summary>Sum of the buffs since the last reset; 1 doubles the rate.</summary>
    public Fixed BuffedHitSpeed;

    public static ZSkillShotTiming FromDesign(ZEntity owner, Design.HitSpeedType? dHitSpd, Fixed fireControlRate, int tags)
    {
        dHitSpd ??= new Design.HitSpeedType();
        ZSkillShotTiming timing = Reused<ZSkillShotTiming>.Rent();
        timing.Owner = owner;
        timing.StartTime = dHitSpd.ST;
        timing.ContinuousSpeed = dHitSpd.Continuous;
        timing.CommonSpeed = (Fixed)dHitSpd.Common / fireControlRate;
        timing.Count = (int)dHitSpd.Number;
        timing.Flags = FLAG_START;
        timing.Tags = tags;
        return timing;
    }

    private Fixed Now => Owner.World!.Timer.Now;

    /// <summary>
    /// From when the next shot counts. For an aircraft that's when this one was due, between two frames: counted in whole frames,
    /// many levels of its fire control would bring its gun nothing.
    /// </summary>
    private Fixed Fired => Tags.Value != 0 && Now - Timestamp < FixedTime.FrameDuration ? Timestamp : Now;

    public Fixed NextBuffedHitSpeed =>
        Flags.Any(FLAG_START) ? GetBuffedHitSpeed(StartTime, false)
        : Remain == Count ? GetBuffedHitSpeed(CommonSpeed, true)
        : ContinuousSpeed;

    public Fixed GetBuffedHitSpeed(Fixed spd, bool limitWithConfig)
    {
        ref readonly ZWorldConfig config = ref Owner.World!.Config;
        Fixed buffed = spd / Fixed.Max(Fixed.One + BuffedHitSpeed, config.HitSpeedDivisionLimit);
        return limitWithConfig ? Fixed.Max(buffed, config.HitSpeedLimit) : buffed;
    }

    /// <summary>Is a shot due? The first question starts the clock.</summary>
    public bool Check(Fixed now)
    {
        if (Timestamp == Fixed.Zero)
        {
            Remain = Count;
            Timestamp = now + GetBuffedHitSpeed(StartTime, false);
        }

        return now >= Timestamp;
    }

    /// <summary>Once for each shot, however many skills fired with it.</summary>
    public void Reset()
    {
        Flags = Flags.Reset(FLAG_START);
        if (Remain > 1)
        {
            Remain--;
            Timestamp = Fired + ContinuousSpeed;
        }
        else
        {
            Remain = Count;
            Timestamp = Fired + GetBuffedHitSpeed(CommonSpeed, true);
        }
    }

    public void BuffHitSpeed(ZCommonHitSpeedBuff b)
    {
        (HitSpeedBuffs ??= PoolFactory.RentList<ZCommonHitSpeedBuff>()).Add(b);
        BuffedHitSpeed += b.CurrentValue;
        BringForward();
    }

    public Fixed BuffedHitSpeedWithClass(int classId, int subClassId)
    {
        Fixed sum = Fixed.Zero;
        if (HitSpeedBuffs != null)
        {
            foreach (ZCommonHitSpeedBuff buff in HitSpeedBuffs)
            {
                if (buff.ClassID == classId && buff.SubClassID == subClassId)
                    sum += buff.CurrentValue;
            }
        }

        return sum;
    }

    public void ResetBuffedHitSpeed()
    {
        HitSpeedBuffs?.Clear();
        if (BuffedHitSpeed == Fixed.Zero)
            return;
        BuffedHitSpeed = Fixed.Zero;
        BringForward();
    }

    public void ResetBuff() => ResetBuffedHitSpeed();

    /// <summary>Starts over with the wait before the first burst.</summary>
    public void Reactive()
    {
        Flags = Flags.Set(FLAG_START);
        Timestamp = Fixed.Zero;
    }

    public void Dispose()
    {
        PoolFactory.Return(HitSpeedBuffs);
        HitSpeedBuffs = null;
    }

    /// <summary>
    /// Clears the flags, too: the world may still have this object in its list of timings to reset, and then ignores it.
    /// </summary>
    void IReusable.Renew()
    {
        Dispose();
        _Identifier = default;
        Owner = null!;
        Timestamp = StartTime = ContinuousSpeed = CommonSpeed = BuffedHitSpeed = Fixed.Zero;
        Count = Remain = 0;
        Flags = Tags = 0;
    }

    /// <summary>A change of rate may bring the shot that is due forward, never push it back.</summary>
    private void BringForward() => Timestamp = Fixed.Min(Now + NextBuffedHitSpeed, Timestamp);
}
