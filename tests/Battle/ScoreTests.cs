/*
 * Checks how a battle is scored: grades for time, a bonus for speed, points for way, boss and
 * kills, and the rank in a race. The tests first change the rows of stage 1 and the grade tables,
 * then call Begin, which creates the team, resets the score and starts the stage. Time is mostly
 * set directly on the timer instead of being flown. Result makes the final evaluation, while the
 * points are gathered during the frames.
 */
namespace Zentor.Battle.Tests;

public sealed class ScoreTests : IDisposable
{
    private readonly Arena _arena = new();

    private ZWorld World => _arena.World;
    private ZCalcuateScore Score => World.CalcuateScore!;

    public void Dispose() => _arena.Dispose();

    /// <summary>
    /// The same entries serve for time and for mileage. Their order matters, as the first one that
    /// holds wins.
    /// </summary>
    private void Grades(params (double Share, Design.StageGrade Grade)[] table)
    {
        foreach ((double share, Design.StageGrade grade) in table)
        {
            var entry = new Design.PercentageGrade { Percentag = share, Grade = grade };
            _arena.Rows.BattleConfigs.StageTimeGrade.Add(entry);
            _arena.Rows.BattleConfigs.MilageGrade.Add(entry);
        }
    }

    private void Begin()
    {
        World.CreateTeam(default, World.Config.Team, Fixed.Zero, out _);
        World.ResetCalculateScore();
        World.PlayStage();
    }

    [Theory]
    [InlineData(60, Design.StageGrade.A)]
    [InlineData(100, Design.StageGrade.B)]
    [InlineData(130, Design.StageGrade.C)]
    [InlineData(9000, Design.StageGrade.S)] // no entry matches: it stays as it was reset
    public void Time_is_graded_by_the_first_entry_that_holds(int seconds, Design.StageGrade grade)
    {
        // The shares refer to a stage time of 100 seconds. 60 seconds are 0.6, too much for 0.5
        // but within 0.8, hence A. 100 seconds are exactly 1 and still B. 9000 seconds are 90 and
        // exceed even the last entry's 80.
        Grades((0.5, Design.StageGrade.S), (0.8, Design.StageGrade.A), (1, Design.StageGrade.B), (80, Design.StageGrade.C));
        _arena.Rows.Stages[1].StageTime = 100;
        Begin();
        World.Timer.CurLogicalFrame = seconds * 32;
        Score.Result(World, true);
        Assert.Equal(grade, (Design.StageGrade)Score.StageGrade1);
    }

    [Theory]
    [InlineData(true, Design.MileageMode.MileNegative, 200)]
    [InlineData(false, Design.MileageMode.MileNegative, 0)]
    [InlineData(true, Design.MileageMode.MilePositive, 0)]
    public void An_early_victory_earns_a_bonus(bool completed, Design.MileageMode mode, int bonus)
    {
        _arena.Rows.Stages[1].MileageMode = mode;
        _arena.Rows.Stages[1].AdditionalTimeScore = new Design.AdditionalTimeScoreType { TimeScore = 120, TSWeight = 10 };
        Begin();
        Score.StartTime = 5; // the team's entrance doesn't count
        // 105 seconds less the 5 of the entrance are 100. That is 20 below the 120 allowed, and at
        // a weight of 10 it earns 200.
        World.Timer.CurLogicalFrame = 105 * 32;
        Score.Result(World, completed);
        Assert.Equal(bonus, Score.TimeBonusReputation);
    }

    [Fact]
    public void Points_come_from_the_way_the_boss_and_the_kills()
    {
        Design.Stage row = _arena.Rows.Stages[1];
        row.MilageReputation = 1000;
        row.BossReputation = 500;
        row.KillReputation = 10;
        Begin();
        ZEntity boss = _arena.Join(50, 0), enemy = _arena.Join(60, 0), worthless = _arena.Join(70, 0);
        boss.Tags = boss.Tags.Set(ZTags.BOSS);
        // Told by hand, because the boss got its tag only after it had joined.
        Score.IncreaseNewEntity(boss);
        Assert.Equal(1, (double)Score.TotalBossHpPercentage); // never hit, it counts as a whole one
        enemy.Attributes!.Score = 3;
        boss.Attributes!.HP.Value = 40L;
        // The hit points are set to 40 of 100 and the damage is reported separately; the points
        // for the boss come from the reported 60.
        Score.AddDamage(boss, new ZDamage(60L, 0));
        enemy.Death();
        worthless.Death();
        // The way is cleared and its reduction set to 0 before the 250 are entered, so that the
        // frames that follow don't change it.
        World.Mileage._CurrentMileage = World.Mileage._IncreasedMileage = Fixed64.Zero;
        World.Stage!.MileageReduction = new(0L, 0L);
        World.Mileage._IncreasedMileage = 250L;
        _arena.Frames(2);
        // 250 for the way, 500 * 60 / 100 = 300 for the boss, and 10 * 3 = 30 for the enemy. The
        // worthless one has no score of its own, so it brings no points and isn't counted as a
        // kill.
        Assert.Equal(250 + 300 + 30, Score.BaseReputation);
        Assert.Equal((1, 0), (Score.KillEnemy, Score.KillBoss));

        boss.Death(); // it may have points left
        _arena.Frames(1);
        Score.AddDamage(boss, new ZDamage(40L, 0)); // the blow that killed it is told after the kill
        // The 60 from before and the late 40 make one whole boss and no more.
        Assert.Equal((1, 1), (Score.KillBoss, (double)Score.TotalBossHpPercentage));
        Assert.True(World.Flags.Any(ZWorldFlags.BossDefeated));

        World.Flags = World.Flags.Set(ZWorldFlags.Reacting);
        World.Mileage._IncreasedMileage = 900L;
        // After the decision neither a longer way nor another boss may change anything. The points
        // stay at 580, though the first boss counts as whole by now.
        World.NewEntity(new Design.Unit { UnitType = Design.UnitType.Boss, Score = 1, Entity = Arena.Body(Design.Layer.Air) },
            default, default, Fixed.Zero, null, 0);
        _arena.Frames(1);
        Assert.Equal((580, 1), (Score.BaseReputation, (double)Score.TotalBossHpPercentage)); // decided is decided
    }

    [Fact]
    public void A_race_records_the_boss_and_ranks_the_player()
    {
        Grades((100, Design.StageGrade.A));
        Design.Stage row = _arena.Rows.Stages[1];
        row.SubType = Design.StageSubType.Pvp;
        row.GameMode = Design.GameMode.Pvp;
        row.StageTime = 100;
        Begin();
        _arena.Frames(2);
        ZEntity boss = _arena.Join(50, 0);
        boss.Tags = boss.Tags.Set(ZTags.BOSS);
        World.JoinEntity(boss); // as a boss joins: with its tag
        boss.Attributes!.HP.Value = 50L;
        // With 50 of 100 hit points left, the recorder notes half of 1048576, which is 524288, and
        // phase 1.
        World.OnEntityGotDamage(boss, new ZDamage(50L, 0), boss);
        Assert.Equal((1, 524288), (World.Recorder!.GetValue(ZReplay.ValueKeys.Phase), World.Recorder.GetValue(ZReplay.ValueKeys.BossHP)));

        // In phase 1 fewer hit points of the boss are better. The player's 524288 lie behind 100
        // and 200 but ahead of 600000, hence rank 3.
        foreach (int hp in new[] { 100, 600000, 200 })
        {
            var rival = new ZReplayRecorder(32);
            rival.SetValue(ZReplay.ValueKeys.Phase, 1);
            rival.SetValue(ZReplay.ValueKeys.BossHP, hp);
            World.Replays!.Add(rival);
        }

        World.Flags = World.Flags.Set(ZWorldFlags.TeamDefeated);
        Score.Result(World, Fixed64.Zero, false);
        Assert.Equal(3, Score.PVPRank);
        // A lost race is graded F, although the table offers nothing but A.
        Assert.Equal(Design.StageGrade.F, (Design.StageGrade)Score.StageGrade1);
    }
}
