using BuffCase = Zentor.Design.Buff.BuffEffectOneofCase;

namespace Zentor.Battle;

/// <summary>
/// A timed change of one entity. This class itself changes nothing and only marks or counts.
/// </summary>
public class ZBuff : SharedObject<ZBuff>, IReusable
{
    /// <summary>Returns the buff to its pool; null once that was done.</summary>
    private Action<ZBuff>? _home;

    public ZEntity Owner = null!;

    /// <summary>The entity that gave the buff; the owner itself for buffs from its design row.</summary>
    public ZEntity Caster = null!;

    public int ID;

    /// <summary>One number for all targets of one firing.</summary>
    public int InstanceID;

    /// <summary>Class and subclass decide which buffs replace, refuse, add up with or cap each other.</summary>
    public int ClassID;

    public int SubClassID;

    /// <summary>Bits of <see cref="ZBuffKinds"/>.</summary>
    public Int32Flags Kinds;

    public Fixed Duration;

    /// <summary>When it ends; 0 ends it at the next update.</summary>
    public Fixed Timestamp;

    /// <summary>Seconds between activations, 0 for none.</summary>
    public Fixed Interval;

    public Fixed NextActive;

    /// <summary>The skill that the owner fires when the buff's time is over; 0 for none.</summary>
    public int EndTriggeredSkill;

    /// <summary>Bits of <see cref="ZBuffFlags"/>.</summary>
    public Int32Flags Flags;

    public ZBuffAccumLimit AccLimit;
    public Fixed64 AccValue;
    public Design.Buff Data = null!;

    /// <summary>Belongs to the picture; the battle only stores it.</summary>
    public object? Behaviour;

    /// <summary>Adds the buff's part to its owner, after every change of the owner's buffs.</summary>
    public virtual void Assign() => DefaultAssignment();

    /// <summary>Called once for each <see cref="Interval"/>.</summary>
    public virtual void Activate()
    {
    }

    /// <summary>True the first time only.</summary>
    public bool InitialAssignment() => !Flags.AnyAndSet(ZBuffFlags.Assigned);

    /// <summary>Like <see cref="InitialAssignment"/>, and shows the buff's hint the first time.</summary>
    public bool DefaultAssignment()
    {
        if (!InitialAssignment())
            return false;
        RaiseHint(Fixed64.Zero);
        return true;
    }

    /// <summary>Adds the value that an older buff of the same class has accumulated, up to that buff's limit.</summary>
    public void Accumulate(ZBuff orgBuff)
    {
        AccValue = orgBuff.AccValue + AccLimit.AccBaseUnit;
        if (orgBuff.AccLimit.Case != Design.BuffLimitType.CatOneofCase.None)
            AccValue = Fixed64.Min(AccValue, orgBuff.AccLimit.LimitedValue);
    }

    protected void RaiseHint(Fixed64 value) => Owner.World!.Commands.BuffEvents.Add(ZBuffEventArg.Hint(this, value));

    /// <summary>Shows a hint with the size of the value, unless it is 0.</summary>
    protected void RaiseValueHint(Fixed64 value)
    {
        if (value != Fixed64.Zero)
            RaiseHint(Fixed64.Abs(value));
    }

    /// <summary>Owner, caster, numbers and times are the caller's to set.</summary>
    public static ZBuff FromDesign(Design.Buff dBuff, ZLevel level)
    {
        ZBuff buff = dBuff.BuffEffectCase switch
        {
            BuffCase.None or BuffCase.Accumulator => Rent<ZBuff>(),
            BuffCase.Immunity => ZImmunityBuff.FromDesign(dBuff.Immunity),
            BuffCase.Invisible => ZInvisibleBuff.FromDesign(dBuff.Invisible, level),
            BuffCase.NoCollision => Rent<ZNoCollisionBuff>(),
            BuffCase.DontPause => Rent<ZAvoidPauseBuff>(),
            BuffCase.Magnetic => ZMagneticBuff.FromDesign(dBuff.Magnetic, level),
            BuffCase.EnergyShield => ZEnergyShieldBuff.FromDesign(dBuff.EnergyShield, level),
            BuffCase.HOT => ZHealthOfTimeBuff.FromDesign(dBuff.HOT, level),
            BuffCase.BDamage => ZDamageBuff.FromDesign(dBuff.BDamage, level),
            BuffCase.BHS => ZCommonHitSpeedBuff.FromDesign(dBuff.BHS, level),
            BuffCase.RD => ZReduceDamageBuff.FromDesign(dBuff.RD, level),
            BuffCase.Rush => ZRushBuff.FromDesign(dBuff.Rush, level),
            BuffCase.Nudge => ZNudgeBuff.FromDesign(dBuff.Nudge, level),
            BuffCase.Crit => ZCritProbBuff.FromDesign(dBuff.Crit, level),
            BuffCase.CritD => ZCritDamageBuff.FromDesign(dBuff.CritD, level),
            BuffCase.MS => ZMoveSpeedBuff.FromDesign(dBuff.MS, level),
            _ => throw new NotImplementedException($"Buff effect case '{dBuff.BuffEffectCase}' not implemented"),
        };

        if (dBuff.BuffEffectCase == BuffCase.Accumulator
            || (dBuff.BuffEffectCase == BuffCase.None && dBuff.BuffRule == Design.BuffRuleType.Accumulate))
        {
            buff.AccValue = Fixed64.One;
        }

        buff.ClassID = (int)dBuff.BuffClass;
        buff.SubClassID = (int)dBuff.BuffSubClass;
        buff.Kinds = buff.Kinds.Set(dBuff.BuffType switch
        {
            Design.BuffType.Nrb or Design.BuffType.Eb => ZBuffKinds.Positive | ZBuffKinds.Immutable,
            Design.BuffType.Rb => ZBuffKinds.Positive,
            Design.BuffType.Nrdb or Design.BuffType.Edb => ZBuffKinds.Negative | ZBuffKinds.Immutable,
            Design.BuffType.Rdb => ZBuffKinds.Negative,
            _ => 0,
        });
        buff.Duration = level.GetPositiveGrowingResult((Fixed)dBuff.MinDT, (Fixed)dBuff.GrowingDT);
        buff.Interval = Fixed.Max(Fixed.Zero, dBuff.Interval); // a negative one would activate for ever
        buff.EndTriggeredSkill = (int)dBuff.EndTriggeredSkill;
        buff.AccLimit = ZBuffAccumLimit.FromDesign(dBuff.BuffLimit);
        buff.AccLimit.AccBaseUnit = ZBuffAccumLimit.getBaseUnitFromDesign(dBuff, level);
        buff.Data = dBuff;
        return buff;
    }

    /// <summary>Returns the buff to its pool at the battle's end. Until then the picture may still read it.</summary>
    public void GiveBack() => _home?.Invoke(this);

    public virtual void Renew()
    {
        _home = null;
        _Identifier = default;
        Owner = Caster = null!;
        Data = null!;
        Behaviour = null;
        ID = InstanceID = ClassID = SubClassID = EndTriggeredSkill = 0;
        Kinds = Flags = 0;
        AccLimit = default;
        AccValue = Fixed64.Zero;
        Duration = Timestamp = Interval = NextActive = Fixed.Zero;
    }

    protected static T Rent<T>()
        where T : ZBuff, new()
    {
        T buff = Reused<T>.Rent();
        buff._home = Home<T>.Return;
        return buff;
    }

    private static class Home<T>
        where T : ZBuff, new()
    {
        public static readonly Action<ZBuff> Return = static buff => Reused<T>.Return((T)buff);
    }
}
