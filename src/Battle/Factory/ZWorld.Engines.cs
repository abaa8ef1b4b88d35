namespace Zentor.Battle;

/// <summary>How the team's engines shorten the way to the boss.</summary>
public sealed partial class ZWorld
{
    public static Fixed64 GetAircraftNudge(in AircraftInfo info)
    {
        var engines = info.Aircraft.Engine;
        Fixed64 nudge = GetDesignEquipment(engines, Design.Equipment.DataOneofCase.Nudge, info.EngineLevel).Nudge;
        if (info.EngineBoost != Fixed.Zero)
            nudge += (Fixed64)GetDesignEquipment(engines, Design.Equipment.DataOneofCase.Nudge, ZLevel.One).Nudge * info.EngineBoost;
        return nudge;
    }

    public Fixed64 CalculateTotalEngineLevel()
    {
        Fixed64 total = Config.Team.Leader.EngineLevel.Current > 0 ? GetAircraftNudge(Config.Team.Leader) : Fixed64.Zero;
        foreach (ref readonly AircraftInfo wingman in Config.Team.Wingmans.AsSpan())
            total += GetAircraftNudge(wingman);
        foreach (ref readonly AircraftInfo support in Config.Team.Supports.AsSpan())
            total += GetAircraftNudge(support);
        return total;
    }

    /// <summary>
    /// The range of scrolling speeds at which the team meets the boss after a whole number of seconds: the stage's own time,
    /// changed by how much the team's engines differ from what the stage expects.
    /// </summary>
    public MinMax<Fixed64> CalculateMileageReduction(Fixed64 addition)
    {
        ZStage stage = Stage!;
        Fixed bossTime = stage.DefaultBossTime;
        Fixed64 thrust = stage.DefaultThrust;
        Fixed64 missing = thrust - CalculateTotalEngineLevel() * (Fixed64.One + addition);
        bool strong = missing <= Fixed64.Zero;

        Fixed64 k = Fixed64.One + missing / (thrust * (strong ? stage.BossTimeRate.Max : stage.BossTimeRate.Min));
        Fixed64 time = WholeSeconds(k * bossTime);
        time = strong
            ? Fixed64.Max(WholeSeconds(stage.TimeRate.Min * bossTime), time)
            : Fixed64.Min(WholeSeconds(stage.TimeRate.Max * bossTime), time);

        Fixed rate = stage.MovRate.Max / stage.MovRate.Min;
        Fixed64 distance = time >= stage.SpdLerpDuration
            ? time * rate + bossTime * (Fixed.One - rate) / Fixed.Two
            : (Fixed.One + rate) * time / Fixed.Two;
        Fixed64 speed = stage.TotalMileage / distance;
        return new MinMax<Fixed64>(speed, speed * rate);

        static Fixed64 WholeSeconds(Fixed64 seconds) => (long)seconds;
    }

    /// <param name="addition">A share on top of the engines.</param>
    /// <param name="IsReset">Takes the addition for good; only the first reset of a battle counts.</param>
    public void UpdateAircraftEngine(Fixed64 addition, bool IsReset)
    {
        if (Flags.Any(ZWorldFlags.EngineUpdated))
            return;
        if (IsReset)
            Flags = Flags.Set(ZWorldFlags.EngineUpdated);
        Stage!.MileageReduction = CalculateMileageReduction(IsReset ? addition : Fixed64.Zero);
    }
}
