/*
 * Checks the rules of a stage: how far it has travelled, how rush buffs change its speed, when it
 * ends and whether it can be continued. The tests change the stage's design row or the world's
 * state directly and then ask the mileage controller or the stage for the result. xUnit creates
 * the class anew for each test case, so the arena and its row 1 are not shared between them.
 */
namespace Zentor.Battle.Tests;

public sealed class StageTests : IDisposable
{
    private readonly Arena _arena = new();

    private ZWorld World => _arena.World;
    private Design.Stage Row => _arena.Rows.Stages[1];

    public void Dispose() => _arena.Dispose();

    /// <summary>
    /// Mileage starts out paused, so time has to be let through before the seconds count as way.
    /// </summary>
    private void Fly(double seconds)
    {
        World.Mileage.Pause(false);
        _arena.Seconds(seconds);
    }

    /// <summary>
    /// The speed climbs from 10 to 20 over four seconds. After two it is 15, an average of 12.5 and
    /// a way of 25; after four the average is 15 and the way 60; two more seconds at a steady 20
    /// add 40.
    /// </summary>
    [Theory]
    [InlineData(2, 25)]
    [InlineData(4, 60)]
    [InlineData(6, 100)]
    public void The_way_grows_with_a_speed_that_rises_and_stays(double seconds, double way)
    {
        Row.SpeedUpTime = 4;
        World.Stage!.MileageReduction = new(10L, 20L);
        _arena.Seconds(1);
        Assert.Equal(0, (double)World.Mileage.CurrentMileage); // made paused
        Fly(seconds);
        Assert.Equal(way, (double)World.Mileage.CurrentMileage, 1);
    }

    [Fact]
    public void Of_several_rushes_the_fastest_counts()
    {
        // Rushes don't multiply: 1.2, 1.5 and 1.1 together give 1.5, whatever order they join in
        // here. The Removed flag takes effect at the next UpdateBuff, which falls back to the
        // fastest one left, or to 1 without any.
        ZMileageController mileage = World.Mileage;
        ZRushBuff slow = new() { Value = 1.2 }, fast = new() { Value = 1.5 }, slower = new() { Value = 1.1 };
        mileage.JoinBuff(slow);
        mileage.JoinBuff(fast);
        mileage.JoinBuff(slower);
        Assert.Equal(1.5, (double)mileage._Modifier.TarValue, 3);
        fast.Flags = ZBuffFlags.Removed;
        mileage.UpdateBuff(World);
        Assert.Equal(1.2, (double)mileage._Modifier.TarValue, 3);
        slow.Flags = slower.Flags = ZBuffFlags.Removed;
        mileage.UpdateBuff(World);
        Assert.Equal(1, (double)mileage._Modifier.TarValue, 3);
    }

    [Fact]
    public void A_stage_ends_by_its_own_rule()
    {
        (string What, ZStageState Expected, Design.VictoryCondition Rule, Action<ZWorld> Make)[] cases =
        [
            ("nothing happened", ZStageState.Playing, Design.VictoryCondition.DefeatBoss, _ => { }),
            ("at the limit", ZStageState.Playing, Design.VictoryCondition.None, world => world.Timer.CurLogicalFrame = 10 * 32),
            ("a frame later", ZStageState.TimesUp, Design.VictoryCondition.None, world => world.Timer.CurLogicalFrame = 10 * 32 + 1),
            ("the boss fell late", ZStageState.Completed, Design.VictoryCondition.DefeatBoss, world =>
            {
                // Frame 999 is far past the limit, yet a fulfilled aim is judged before the time.
                world.Timer.CurLogicalFrame = 999;
                world.Flags = ZWorldFlags.BossDefeated;
            }),
            ("the team fell where that is the aim", ZStageState.Completed, Design.VictoryCondition.Death,
                world => world.Flags = ZWorldFlags.TeamDefeated),
            ("the waves are over", ZStageState.Completed, Design.VictoryCondition.WaveEnd,
                world => world.Waver.State = ZEntityWaver.States.LastEval),
            ("an enemy is left, and the time is up", ZStageState.Playing, Design.VictoryCondition.WaveEnd, world =>
            {
                world.Waver.State = ZEntityWaver.States.LastEval;
                world.Timer.CurLogicalFrame = 999;
                // With WaveEnd, a remaining enemy holds back the victory, and the passed limit
                // doesn't end the stage either.
                world.Entities.Add(new ZEntity { Group = new ZEntityGroup { GroupID = ZWorld.EnemyGroupID } });
            }),
        ];
        Assert.All(cases, c =>
        {
            // Each case gets its own arena, as it alters the world. A TimeLimit of 10 seconds is
            // 320 frames: frame 320 still plays and 321 is over.
            using var arena = new Arena();
            arena.Rows.Stages[1].TimeLimit = 10;
            arena.Rows.Stages[1].VictoryCond = c.Rule;
            c.Make(arena.World);
            Assert.True(c.Expected == arena.World.Stage!.GetState(arena.World), c.What);
        });
    }

    [Theory]
    [InlineData(Design.StageSubType.Story, 2, true)]
    [InlineData(Design.StageSubType.Story, 0, false)]
    [InlineData(Design.StageSubType.Pvp, 2, false)]
    public void Continues_are_counted_and_none_are_left_in_pvp(Design.StageSubType type, int continues, bool available)
    {
        // Two continues cost 10 and 20. ContinueCount is the index of the next one, so after one
        // use the cost is 20 and after two none is left. Pvp refuses even though its row lists
        // costs.
        Row.SubType = type;
        for (int i = 0; i < continues; i++)
            Row.Continue.Add(10 * (i + 1));
        ZStage stage = World.Stage!;
        Assert.Equal(available, stage.IsAvailableToContinue());
        if (!available)
            return;
        stage.ContinueCount++;
        Assert.Equal(20, stage.CurrentContinueInfo.Cost);
        stage.ContinueCount++;
        Assert.False(stage.IsAvailableToContinue());
    }
}
