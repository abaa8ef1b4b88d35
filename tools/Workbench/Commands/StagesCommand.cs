using Zentor.Battle;
using Zentor.Design;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Commands;

public sealed class StagesCommand : ICommand
{
    // Nobody flies longer; an endless stage ends here.
    private const int Longest = 10 * 60 * FixedTime.FramesPerSecond;

    public string Name => "stages";

    public string Usage =>
        "[--seeds N] [--from ID] [--to ID] [--table] " + BattleData.Options + ": has the autopilot fly every stage, "
        + "with the parts that a player has by then if none are given, and prints a line for each flight, with the longest time that nobody was in sight; "
        + "--table: a line for each stage, with these parts and with parts one level lower";

    public int Run(Arguments arguments)
    {
        int seeds = arguments.Number("seeds", 3);
        long from = arguments.Number("from", 0L), to = arguments.Number("to", long.MaxValue);
        bool fitting = !arguments.Has("top") && !arguments.Has("parts");
        bool table = arguments.Has("table");
        string given = arguments.Has("top") ? "top" : arguments.Text("parts") ?? "1";
        AllDataSheet document = BattleData.Load(arguments, out BattleConfig own);
        arguments.Done();
        long[] stages = [.. document.Stages.Keys.Where(id => id >= from && id <= to && document.Stages[id].AIID.Count > 0).Order()];
        BattleConfig team = document.BattleConfigs;

        if (table)
        {
            Console.WriteLine("stage    parts   won  hp   one lower   won  hp");
            foreach (long stage in stages)
            {
                document.BattleConfigs = team.Clone();
                BattleData.Prepare(document, stage);
                int parts = fitting ? BattleData.FittingParts(document, own, stage) : (int)document.BattleConfigs.Leader.EngineLV;
                Console.WriteLine($"{stage,-8} {parts,5} {Share(parts)}        {(parts > 1 ? Share(parts - 1) : "")}");

                string Share(int level)
                {
                    BattleData.GiveParts(document, level);
                    (BattleOutcome Outcome, double Left)[] flights = [.. Enumerable.Range(1, seeds).Select(seed => Result(stage, seed))];
                    return $"{flights.Count(flight => flight.Outcome == BattleOutcome.Completed),3}/{seeds,-3}{flights.Average(flight => flight.Left),4:0%}";
                }
            }
            return 0;
        }

        Console.WriteLine("stage    parts seed result    time    hp  brought down  boss quiet         most grades reputation hash");
        int failed = 0;
        foreach (long stage in stages)
        {
            document.BattleConfigs = team.Clone();
            BattleData.Prepare(document, stage);
            int parts = BattleData.FittingParts(document, own, stage);
            if (fitting)
                BattleData.GiveParts(document, parts);
            for (int seed = 1; seed <= seeds; seed++)
            {
                try
                {
                    Console.WriteLine($"{stage,-8} {(fitting ? parts.ToString() : given),5} {Fly(stage, seed)}");
                }
                catch (ArgumentException error)
                {
                    Console.WriteLine($"{stage,-8} {seed,4} {error.Message}");
                    failed++;
                }
            }
        }
        return failed == 0 ? 0 : 1;
    }

    private static (BattleOutcome Outcome, double Left) Result(long stage, int seed)
    {
        using var runner = new BattleRunner(stage, seed, pilot: new Autopilot());
        runner.Run(Longest);
        return (runner.Outcome, BattleReport.Left(runner.World));
    }

    private static string Fly(long stage, int seed)
    {
        using var runner = new BattleRunner(stage, seed, pilot: new Autopilot());
        ZWorld world = runner.World;
        int most = 0, bossFrames = 0, quiet = 0, quietest = 0;
        double since = 0;
        while (runner.Outcome == BattleOutcome.Playing && runner.Frame < Longest)
        {
            runner.Update();
            most = Math.Max(most, world.Entities.Count);
            if (world.Entities.Exists(entity => entity.Tags.Any(ZTags.BOSS)))
                bossFrames++;
            quiet = world.Entities.Exists(IsInSight) ? 0 : quiet + 1;
            if (quiet > quietest)
                (quietest, since) = (quiet, (double)world.GameTime - quiet / (double)FixedTime.FramesPerSecond);
        }

        ZCalcuateScore score = world.CalcuateScore!;
        return $"{seed,4} {runner.Outcome,-9} {(double)world.GameTime,5:0.0} {BattleReport.Left(world),5:0%} {score.KillEnemy,4}/{score.TotalEnemy,-4} {(double)score.KillEnemy / Math.Max(1, score.TotalEnemy),4:0%}"
            + $" {bossFrames / (double)FixedTime.FramesPerSecond,5:0} {quietest / (double)FixedTime.FramesPerSecond,5:0.0} at {since,3:0} {most,5}    {(StageGrade)score.StageGrade1}{(StageGrade)score.StageGrade2}{(StageGrade)score.StageGrade3} {score.StageTotalReputation,10} {runner.Hash:x16}";
    }

    private static bool IsInSight(ZEntity entity) =>
        entity is { Transform: not null, Attributes: not null, IsDeadOrWillDispose: false } && entity.Group?.GroupID == ZWorld.EnemyGroupID && entity.Tags.Any(ZTags.UNIT)
        && (System.Numerics.Vector2)entity.Transform.worldPosition is { X: > -5 and < 5, Y: < 12.5f };
}
