using Zentor.Core;

namespace Zentor.Battle;

/// <summary>
/// Counts what the player achieves in a battle. <see cref="Result(ZWorld, bool)"/> grades it and stores the record for the
/// windows and requests that follow. Shares are fractions: 1 is all.
/// </summary>
public sealed class ZCalcuateScore : SharedObject<ZCalcuateScore>
{
    /// <summary>Key in GameData under which the record and its header are stored.</summary>
    public const string ScoreKey = ZDefine.KEY_GAME_STAGE_SCORE;

    public const string HeaderKey = ZDefine.KEY_GAME_BATTLE_RESULT_HEADER;

    /// <summary>When the stage began.</summary>
    public Fixed StartTime;

    public Fixed Time;
    public Fixed MaxTime;
    public Fixed TimePercentage;
    public Fixed64 LeaderHP;
    public Fixed64 MaxLeaderHP;
    public Fixed64 LeaderHPPercentage;
    public int KillBoss;

    /// <summary>Only enemies worth points.</summary>
    public int KillEnemy;

    public int TotalEnemy;
    public Fixed KillEnemyPercentage;

    /// <summary>1 is first.</summary>
    public int PVPRank;

    public int BaseReputation;
    public int TimeBonusReputation;

    /// <summary>Values of <see cref="Design.StageGrade"/>, as the two that follow.</summary>
    public int StageGrade1;

    public int StageGrade2;
    public int StageGrade3;
    public Fixed64 Mileage;
    public Fixed64 TotalMileage;

    /// <summary>Damage of all hits, the enemies' included.</summary>
    public Fixed64 TotalDamage;

    public Fixed64 MileageReputation;
    public Fixed64 CurrentMileageScore;
    public Fixed64 BossHPReputation;
    public Fixed64 CurrentBossHPScore;

    /// <summary>How much the present boss has lost.</summary>
    public Fixed64 CurrentBossHPPercentage;

    public Fixed64 KillReputation;
    public Fixed64 CurrentEnemyCountScore;
    public Fixed64 TotalBossHitReputation;
    public int ContinueTimes;
    public int FoundGold;
    public int QTESucceedTimes;

    public int StageTotalReputation => BaseReputation + TimeBonusReputation;
    public Fixed64 TotalBossHpPercentage => (Fixed64)(long)KillBoss + CurrentBossHPPercentage;

    /// <summary>The counters that go to the server with the result, as JSON in this order.</summary>
    public record JsonHeader(
        int FoundGold, int QTESucceedTimes, int ContinueTimes, int KillBossCount, int SurvivedSeconds, int TotalDamage);

    /// <summary>Resets the values of one flight. Limits, reputations and found items stay.</summary>
    public void Reset()
    {
        BaseReputation = TimeBonusReputation = 0;
        StartTime = Time = Fixed.Zero;
        LeaderHP = LeaderHPPercentage = Fixed64.Zero;
        KillBoss = KillEnemy = TotalEnemy = 0;
        KillEnemyPercentage = Fixed.Zero;
        StageGrade1 = StageGrade2 = StageGrade3 = 0;
        Mileage = TotalMileage = CurrentMileageScore = Fixed64.Zero;
        CurrentBossHPScore = CurrentBossHPPercentage = CurrentEnemyCountScore = TotalBossHitReputation = Fixed64.Zero;
        TotalDamage = Fixed64.Zero;
    }

    public void NextFrame(ZWorld world)
    {
        if (world.Flags.Any(ZWorldFlags.Reacting))
            return;

        Mileage = world.Mileage.CurrentMileage;
        Fixed64 way = Math.Min((long)Mileage, (long)TotalMileage);
        bool limited = world.Stage!.MileageMode == ZMileageMode.Limited;
        CurrentMileageScore = MileageReputation * (limited ? way / TotalMileage : way);
        Fixed64 boss = limited ? CurrentBossHPScore : TotalBossHitReputation;
        BaseReputation = Whole(CurrentMileageScore) + Whole(boss) + Whole(CurrentEnemyCountScore);
    }

    /// <summary>Called by <see cref="BattleLog"/> for each hit.</summary>
    public void AddDamage(ZEntity e, ZDamage dmg)
    {
        if (e.Tags.Any(ZTags.BOSS))
        {
            Fixed64 lost = Fixed64.One - e.Attributes!.HP.Value / e.Attributes.HP.Max;
            CurrentBossHPScore = BossHPReputation * lost;
            if (!e.IsDead) // a boss that was brought down has its full share from the kill, also when points were left
                CurrentBossHPPercentage = lost;
            TotalBossHitReputation += dmg.Value * BossHPReputation;
        }

        TotalDamage += dmg.Value;
    }

    public void IncreaseHitEnemyCount(ZEntity e)
    {
        if (e.Tags.Any(ZTags.BOSS))
        {
            KillBoss++;
            CurrentBossHPPercentage = Fixed64.Zero;
        }
        else if (e.Tags.Any(ZTags.AIRCRAFT) && e.Attributes!.Score > Fixed.Zero)
        {
            KillEnemy++;
            CurrentEnemyCountScore += (Fixed64)e.Attributes.Score * KillReputation;
        }
    }

    /// <summary>A boss that is never hit counts as a whole one.</summary>
    public void IncreaseNewEntity(ZEntity e)
    {
        if (e.Tags.Any(ZTags.BOSS))
            CurrentBossHPPercentage = Fixed64.One;
        else
            TotalEnemy++;
    }

    public void AddGold() => FoundGold++;

    public void IncreaseQTESucceed() => QTESucceedTimes++;

    public void Result(ZWorld world, bool completed)
    {
        Fixed64 hp = Fixed64.Zero;
        foreach (ZEntity member in world.MainTeam!.Wingmans)
            hp += member.Attributes!.HP.Value;
        Result(world, hp, completed);
    }

    /// <summary>Calculates all grades from the counters. It may be called again after a continue.</summary>
    public void Result(ZWorld world, Fixed64 currentLeaderHP, bool completed)
    {
        ZStage stage = world.Stage!;
        Time = world.Timer.Now;
        TimePercentage = (Time - StartTime) / MaxTime;
        LeaderHP = currentLeaderHP;
        LeaderHPPercentage = LeaderHP / MaxLeaderHP;
        KillEnemyPercentage = (Fixed)KillEnemy / (Fixed)TotalEnemy;
        ContinueTimes = stage.ContinueCount;
        Grade(world, stage.ScoreCalculationMode);

        if (stage.PVP)
            PVPRank = 1 + world.Replays!.Count(rival => IReplayAccessorExtensions.CompareTo(world.Recorder!, rival) > 0);

        TimeBonusReputation = 0;
        if (completed && stage.MileageMode == ZMileageMode.Limited)
        {
            Fixed early = Fixed.Max(Fixed.Zero, stage.TimeBonus.Duration - (Time - StartTime));
            TimeBonusReputation = Whole((Fixed64)early * stage.TimeBonus.ValuePerSeconds);
        }

        GameData.SetData(ScoreKey, this);
        UploadExtraHeader();
    }

    public JsonHeader ToJsonHeader() => new(
        FoundGold, QTESucceedTimes, ContinueTimes, KillBoss, Fixed.Floor(Time - StartTime), Whole(TotalDamage));

    public void UploadExtraHeader() => GameData.SetData(HeaderKey, ToJsonHeader());

    private void Grade(ZWorld world, Design.GameMode mode)
    {
        ref readonly ZWorldConfig config = ref world.Config;
        switch (mode)
        {
            case Design.GameMode.Unlimited:
                config.StageGrade1.From(Mileage, ref StageGrade1);
                config.StageGrade3.From(TotalBossHpPercentage, ref StageGrade3);
                break;
            case Design.GameMode.Pvp when world.Flags.Any(ZWorldFlags.TeamDefeated):
                StageGrade1 = (int)Design.StageGrade.F;
                config.StageGrade3.From(LeaderHPPercentage, ref StageGrade3);
                break;
            case Design.GameMode.Main or Design.GameMode.TryOut or Design.GameMode.Pvp:
                config.StageGrade1.UpTo(TimePercentage, ref StageGrade1);
                config.StageGrade3.From(LeaderHPPercentage, ref StageGrade3);
                break;
            default:
                return;
        }

        config.StageGrade2.From(KillEnemyPercentage, ref StageGrade2);
    }

    private static int Whole(Fixed64 value) => (int)(long)value;
}
