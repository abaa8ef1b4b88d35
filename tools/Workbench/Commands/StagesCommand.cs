/*
 * Lets an autopilot fly the stages of the design data and prints how it fared. Run loads the data
 * and hands the chosen stage numbers to Workers.Spread; in a worker, the same Run answers with the
 * text for a stage instead. Row sums up a stage's flights at two part levels by way of Result, and
 * Flights prints a line for each seed by way of Fly. Both call Prepare first, which puts the team
 * back to its starting state in the document that all stages of a process share.
 */
using System.CommandLine;
using System.Text;
using Zentor.Battle;
using Zentor.Design;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Commands;

public sealed class StagesCommand : BenchCommand
{
    // Frames of the longest flight; endless stages are ended there.
    private const int Longest = 10 * 60 * FixedTime.FramesPerSecond;

    private readonly Option<int> _seeds = Number("--seeds", 3, "Flights of each stage");
    private readonly Option<long> _from = Number("--from", 0L, "The first stage");
    private readonly Option<long> _to = Number("--to", long.MaxValue, "The last stage");
    private readonly Option<bool> _table =
        new("--table") { Description = "A line for each stage, with the parts that a player has by then and with parts one level lower" };
    private readonly BattleOptions _battle = new();

    public StagesCommand() : base("stages",
        "Has the autopilot fly every stage, with the parts that a player has by then if none are given, and prints a line for each flight, with the longest time that nobody was in sight")
    {
        Add(_seeds, _from, _to, _table);
        _battle.AddTo(this);
    }

    protected override int Run(ParseResult given)
    {
        AllDataSheet document = _battle.Load(given, out BattleConfig own);
        // Kept as the pattern from which Prepare clones, since giving parts changes the document's
        // own team.
        BattleConfig team = document.BattleConfigs;
        int seeds = given.GetValue(_seeds), failed = 0;
        string? parts = _battle.PartsOf(given);
        bool table = given.GetValue(_table);
        // A worker must branch off here, before the heading is printed and the work is spread
        // again.
        if (Workers.IsWorker)
        {
            Workers.Answer(table ? Row : Flights);
            return failed == 0 ? 0 : 1;
        }

        Console.WriteLine(table
            ? "stage    parts   won  hp   one lower   won  hp"
            : "stage    parts seed result    time    hp  brought down  boss quiet         most grades reputation hash");
        // Stages without any AIID are left out, and the rest go in ascending order; both ends of
        // the range are included.
        return Workers.Spread([.. document.Stages.Keys
            .Where(id => id >= given.GetValue(_from) && id <= given.GetValue(_to) && document.Stages[id].AIID.Count > 0).Order()]);

        int Prepare(long stage)
        {
            // Without a fresh clone, the parts given for one stage would still be there for the
            // next.
            document.BattleConfigs = team.Clone();
            BattleData.Prepare(document, stage);
            return parts == null ? BattleData.FittingParts(document, own, stage) : (int)document.BattleConfigs.Leader.EngineLV;
        }

        string Row(long stage)
        {
            int level = Prepare(stage);
            // The holes are filled from left to right, and each Share sets its own parts before it
            // flies: level 6 is flown with 6, then with 5. At level 1 there is nothing lower, so
            // the last columns stay empty.
            return $"{stage,-8} {level,5} {Share(level)}        {(level > 1 ? Share(level - 1) : "")}\n";

            string Share(int level)
            {
                BattleData.GiveParts(document, level);
                (BattleOutcome Outcome, double Left)[] flights = [.. Enumerable.Range(1, seeds).Select(seed => Result(stage, seed))];
                return $"{flights.Count(flight => flight.Outcome == BattleOutcome.Completed),3}/{seeds,-3}{flights.Average(flight => flight.Left),4:0%}";
            }
        }

        string Flights(long stage)
        {
            int level = Prepare(stage);
            // Parts named on the command line are already in the team and must not be replaced by
            // the fitting ones.
            if (parts == null)
                BattleData.GiveParts(document, level);
            var lines = new StringBuilder();
            for (int seed = 1; seed <= seeds; seed++)
            {
                try
                {
                    lines.Append($"{stage,-8} {parts ?? $"{level}",5} {Fly(stage, seed)}\n");
                }
                catch (ArgumentException error)
                {
                    // A flight that can't be run costs only its own line; the other seeds go on,
                    // and the count makes the worker return 1.
                    lines.Append($"{stage,-8} {seed,4} {error.Message}\n");
                    failed++;
                }
            }

            return lines.ToString();
        }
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
        // A flight still in play at the frame limit ends here and is reported with the outcome
        // Playing.
        while (runner.Outcome == BattleOutcome.Playing && runner.Frame < Longest)
        {
            runner.Update();
            most = Math.Max(most, world.Entities.Count);
            if (world.Entities.Exists(entity => entity.Tags.Any(ZTags.BOSS)))
                bossFrames++;
            // Counts the frames in a row without an enemy in sight; a single one in sight sets it
            // back to 0.
            quiet = world.Entities.Exists(IsInSight) ? 0 : quiet + 1;
            if (quiet > quietest)
            {
                quietest = quiet;
                // The start of the gap, not its end: 3 quiet seconds up to game time 20 give 17.
                // Of gaps equally long the first is kept.
                since = (double)world.GameTime - quiet / (double)FixedTime.FramesPerSecond;
            }
        }

        ZCalcuateScore score = world.CalcuateScore!;
        // Math.Max keeps a stage without enemies at 0% where 0/0 would give NaN.
        return $"{seed,4} {runner.Outcome,-9} {(double)world.GameTime,5:0.0} {BattleReport.Left(world),5:0%} {score.KillEnemy,4}/{score.TotalEnemy,-4} {(double)score.KillEnemy / Math.Max(1, score.TotalEnemy),4:0%}"
            + $" {bossFrames / (double)FixedTime.FramesPerSecond,5:0} {quietest / (double)FixedTime.FramesPerSecond,5:0.0} at {since,3:0} {most,5}    {(StageGrade)score.StageGrade1}{(StageGrade)score.StageGrade2}{(StageGrade)score.StageGrade3} {score.StageTotalReputation,10} {runner.Hash:x16}";
    }

    /// <summary>
    /// Counts living units of the enemy group strictly between X -5 and 5 and below Y 12.5, with no
    /// lower limit: (4.9, 12) is in sight, (5, 12) is not.
    /// </summary>
    private static bool IsInSight(ZEntity entity) =>
        entity is { Transform: not null, Attributes: not null, IsDeadOrWillDispose: false }
        && entity.Group?.GroupID == ZWorld.EnemyGroupID && entity.Tags.Any(ZTags.UNIT)
        && (System.Numerics.Vector2)entity.Transform.worldPosition is { X: > -5 and < 5, Y: < 12.5f };
}
