/*
 * Writes a battle's outcome, score and hash to the console as labelled lines, and its replay if
 * one was recorded. Left gives as a share what Print shows as two numbers: 450 of 600 hit points
 * are 0.75 there and "hp 450/600" here.
 */
using System.Text.Json;
using Zentor.Battle;
using Zentor.Design;

namespace Zentor.Workbench.Battles;

/// <summary>Prints a battle's result, in the same lines for all commands.</summary>
internal static class BattleReport
{
    /// <summary>The share of the team's hit points that it still has.</summary>
    public static double Left(ZWorld world) =>
        world.MainTeam!.Wingmans.Sum(member => (double)member.Attributes!.HP.Value) / (double)world.CalcuateScore!.MaxLeaderHP;

    /// <summary>
    /// The world needs its main team and score by now, since both are read without a check for
    /// null.
    /// </summary>
    public static void Print(ZWorld world, BattleOutcome outcome, ulong hash)
    {
        ZCalcuateScore score = world.CalcuateScore!;
        double left = world.MainTeam!.Wingmans.Sum(member => (double)member.Attributes!.HP.Value);
        Console.WriteLine($"result: {outcome} frame {world.Timer.CurLogicalFrame} time {(double)world.GameTime:0.0} hp {left:0}/{(double)score.MaxLeaderHP:0}");
        Console.WriteLine(
            $"score: mileage {(double)score.Mileage:0} reputation {score.StageTotalReputation}"
            + $" grades {(StageGrade)score.StageGrade1}{(StageGrade)score.StageGrade2}{(StageGrade)score.StageGrade3}"
            + $" kills {score.KillEnemy}/{score.TotalEnemy} bosses {score.KillBoss}");
        Console.WriteLine($"header: {JsonSerializer.Serialize(score.ToJsonHeader())}");
        // Without a recorder the replay line is left out, so a reader should go by labels and not
        // count lines.
        if (world.Recorder is { } recorder)
            Console.WriteLine($"replay: {recorder.Replay.ToBase64String()}");
        Console.WriteLine($"next: {world.ValueSelector.NextProb(int.MaxValue)}");
        // Padded to 16 hex digits: 255 becomes 00000000000000ff.
        Console.WriteLine($"hash: {hash:x16}");
    }
}
