namespace Zentor.Battle;

/// <summary>Counts the distance flown and sets the scrolling speed.</summary>
public sealed class ZMileageController : SharedObject<ZMileageController>
{
    /// <summary>Seconds of play, without pauses.</summary>
    public Fixed ElapsedTime;

    public Fixed MoveRate = Fixed.One;

    /// <summary>From time alone.</summary>
    public Fixed64 _CurrentMileage;

    /// <summary>From rushing.</summary>
    public Fixed64 _IncreasedMileage;

    /// <summary>How much faster a rush is.</summary>
    public ZFixedSmoothDamp _Modifier = new()
    {
        CurValue = Fixed.One,
        TarValue = Fixed.One,
        SmoothTime = Fixed.FromRaw(26214), // 0.4 s
        MaxSpeed = Fixed.MaxValue,
    };

    /// <summary>How much faster the map scrolls than the stage says; map and AI actions set its target.</summary>
    public ZFixedSmoothDamp _Modifier2 = new()
    {
        CurValue = Fixed.One,
        TarValue = Fixed.One,
        SmoothTime = Fixed.One,
        MaxSpeed = Fixed.FromRaw(6554), // 0.1
    };

    public Int32Flags Flags;
    public List<ZRushBuff> RushBuffs = [];

    /// <summary>The product of both speed modifiers at the start of the frame.</summary>
    public Fixed MapRate = Fixed.One;

    private static readonly Predicate<ZRushBuff> _hasEnded = buff => buff.Flags.Any(ZBuffFlags.Removed);

    public Fixed64 CurrentMileage => _CurrentMileage + _IncreasedMileage;
    public Fixed BuffedMoveRate => MoveRate * _Modifier.CurValue;
    public Fixed MoveRateModifier => _Modifier.CurValue;

    public static ZMileageController Create(bool isPause)
    {
        var mileage = new ZMileageController();
        mileage.Pause(isPause);
        return mileage;
    }

    public void Pause(bool isPause) => Flags = isPause ? Flags.Set(OpFlags.Paused) : Flags.Reset(OpFlags.Paused);

    public void RefreshMapRate() => MapRate = _Modifier.CurValue * _Modifier2.CurValue;

    public void NextFrame(ZWorld world)
    {
        UpdateBuff(world);
        _Modifier2.Update(FixedTime.FrameDuration);
        ZStage stage = world.Stage!;
        if (Flags.Any(OpFlags.Paused) || stage.GetState(world) != ZStageState.Playing)
            return;

        ElapsedTime += FixedTime.FrameDuration;
        Fixed64 total = CalculateFixedAccumlates(world, stage.MileageReduction, ElapsedTime);
        _IncreasedMileage += (total - _CurrentMileage) * (Fixed64)(_Modifier.CurValue - Fixed.One);
        _CurrentMileage = total;
        MoveRate = CalculateFixedLerp(world, stage.MovRate, ElapsedTime);
    }

    /// <summary>Of several rushes the fastest counts.</summary>
    public void JoinBuff(ZRushBuff rushBuff)
    {
        if (RushBuffs.Contains(rushBuff))
            return;
        _Modifier.TarValue = RushBuffs.Count == 0 ? rushBuff.Value : Fixed.Max(_Modifier.TarValue, rushBuff.Value);
        RushBuffs.Add(rushBuff);
    }

    public void UpdateBuff(ZWorld world)
    {
        if (RushBuffs.RemoveAll(_hasEnded) > 0)
        {
            Fixed fastest = RushBuffs.Count == 0 ? Fixed.One : Fixed.Zero;
            foreach (ZRushBuff buff in RushBuffs)
                fastest = Fixed.Max(fastest, buff.Value);
            _Modifier.TarValue = fastest;
        }

        _Modifier.Update(FixedTime.FrameDuration);
    }

    /// <summary>The way covered by time t: the speed rises evenly to its highest value and stays there.</summary>
    public static Fixed64 CalculateFixedAccumlates(ZWorld world, MinMax<Fixed64> spd, Fixed t)
    {
        Fixed rise = world.Stage!.SpdLerpDuration;
        Fixed rising = Fixed.Min(t, rise), steady = Fixed.Max(t - rise, Fixed.Zero);
        Fixed64 reached = Fixed64.Lerp(spd.Min, spd.Max, Fixed.Clamp01(rising / rise));
        return (spd.Min + reached) * (Fixed64)rising * Fixed64.Half + spd.Max * (Fixed64)steady;
    }

    public static Fixed CalculateFixedLerp(ZWorld world, MinMax<Fixed> spd, Fixed t) =>
        Fixed.Lerp(spd.Min, spd.Max, Fixed.Clamp01(t / world.Stage!.SpdLerpDuration));

    public static class OpFlags
    {
        public const int Paused = 1;
    }
}
