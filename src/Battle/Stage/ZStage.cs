namespace Zentor.Battle;

/// <summary>The stage's rules, as its design row gives them.</summary>
public sealed class ZStage : SharedObject<ZStage>
{
    public long ID;
    public MinMax<Fixed> MapSpd;
    public MinMax<Fixed> MovRate;

    /// <summary>
    /// Distance per second. Calculated from the team's engines when the world is made; the row's own value isn't used.
    /// </summary>
    public MinMax<Fixed64> MileageReduction;

    public Fixed64 TotalMileage;
    public ZMileageMode MileageMode;
    public Design.GameMode ScoreCalculationMode;

    /// <summary>Seconds from the lowest speeds to the highest.</summary>
    public Fixed SpdLerpDuration;

    public ZTileMap DefaultMap = null!;
    public ZTileMap[] ReferenceMaps = [];
    public ZUnitLevel UnitLevel;
    public Fixed64 DefaultThrust;
    public Fixed DefaultBossTime;
    public MinMax<Fixed> TimeRate;
    public MinMax<Fixed> BossTimeRate;

    /// <summary>The flight's time is graded as a share of this.</summary>
    public Fixed StageTime;

    public Fixed64 MileageReputation;
    public Fixed64 BossReputation;
    public Fixed64 KillReputation;
    public Design.VictoryCondition VictoryCond;

    /// <summary>0 or less: none.</summary>
    public Fixed TimeLimited;

    /// <summary>Bits of <see cref="ZStageKinds"/>.</summary>
    public Int32Flags Kinds;

    public ZStageContinueInfo[]? Continues;

    /// <summary>Continues used so far; raised by the picture.</summary>
    public int ContinueCount;

    public ZTimeScoreBonus TimeBonus;
    public int CoinValue;
    public int CoinMax;

    public bool PVP => Kinds.Any(ZStageKinds.PVP);

    /// <summary>The coins that the player gets for those picked up.</summary>
    public int WorthOf(int found) => Design.Stage.WorthOf(found, CoinValue, CoinMax);

    /// <summary>Only while <see cref="IsAvailableToContinue"/>.</summary>
    public ZStageContinueInfo CurrentContinueInfo => Continues![ContinueCount];

    public int ContinuesRemaining => (Continues?.Length ?? 0) - ContinueCount;

    public static ZStage FromDesign(long id)
    {
        ZStage stage = FromDesign(DesignRows.Document.Stages.Row(id, "Stage reference"));
        stage.ID = id;
        return stage;
    }

    public static ZStage FromDesign(Design.Stage dStage)
    {
        ZTileMap defaultMap = ZTileMap.FromDesign(dStage.DefaultMap);
        return new ZStage
        {
            DefaultMap = defaultMap,
            ReferenceMaps = [.. dStage.Maps.Select(name => name == defaultMap.Name ? defaultMap : ZTileMap.FromDesign(name))],
            MapSpd = new(dStage.MinMapSpeed, dStage.MaxMapSpeed),
            MovRate = new(dStage.MinMovingRate, dStage.MaxMovingRate),
            MileageReduction = new(dStage.MinMilageReduction, dStage.MaxMilageReduction),
            TotalMileage = dStage.Milage,
            MileageMode = dStage.MileageMode == Design.MileageMode.MilePositive ? ZMileageMode.Unlimited : ZMileageMode.Limited,
            ScoreCalculationMode = dStage.GameMode,
            SpdLerpDuration = dStage.SpeedUpTime,
            UnitLevel = ZUnitLevel.FromDesign(dStage.UnitLevel),
            DefaultThrust = dStage.DefaultThrust,
            DefaultBossTime = dStage.DefaultBossTime,
            TimeRate = new(dStage.MinTimeRate, dStage.MaxTimeRate),
            BossTimeRate = new(dStage.BTDR, dStage.BTIR),
            StageTime = dStage.StageTime,
            MileageReputation = dStage.MilageReputation,
            BossReputation = dStage.BossReputation,
            KillReputation = dStage.KillReputation,
            VictoryCond = dStage.VictoryCond,
            TimeLimited = (float)dStage.TimeLimit,
            Kinds = dStage.SubType == Design.StageSubType.Pvp ? ZStageKinds.PVP : 0,
            Continues = dStage.Continue.Count == 0 ? null : [.. dStage.Continue.Select(cost => new ZStageContinueInfo((int)cost))],
            TimeBonus = dStage.AdditionalTimeScore is { } bonus ? new((float)bonus.TimeScore, bonus.TSWeight) : default,
            CoinValue = (int)dStage.CoinValue,
            CoinMax = (int)dStage.CoinMax,
        };
    }

    public ZStageState GetState(ZWorld world)
    {
        switch (VictoryCond)
        {
            case Design.VictoryCondition.Death when world.Flags.Any(ZWorldFlags.TeamDefeated):
            case Design.VictoryCondition.DefeatBoss when world.Flags.Any(ZWorldFlags.BossDefeated):
                return ZStageState.Completed;
            case Design.VictoryCondition.WaveEnd when world.Waver.WaveStopped:
                // While an enemy or one of its shots is left, not even the time can run out.
                return AnyEnemy(world) ? ZStageState.Playing : ZStageState.Completed;
        }

        return TimeLimited > Fixed.Zero && TimeLimited < world.GameTime ? ZStageState.TimesUp : ZStageState.Playing;
    }

    public bool IsAvailableToContinue() => !PVP && ContinuesRemaining > 0;

    private static bool AnyEnemy(ZWorld world)
    {
        foreach (ZEntity entity in world.Entities)
        {
            if (entity.Group?.GroupID == ZWorld.EnemyGroupID)
                return true;
        }

        return false;
    }
}
