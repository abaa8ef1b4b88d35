/*
 * Flies the autopilot through a range of stages with ever better parts and prints one row for each
 * stage, so that jumps in difficulty stand out. Run has two roles: a worker answers stage numbers
 * with the text from Row, while the main run prints the heading and spreads the stage numbers over
 * the workers. Both loop over the same levels in steps of 0.5, and so the heading and the rows
 * have the same columns. Fly makes one cell of such a row from several seeded flights.
 */
using System.CommandLine;
using System.Text;
using Zentor.Battle;
using Zentor.Design;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Commands;

public sealed class LadderCommand : BenchCommand
{
    private const int Longest = 10 * 60 * FixedTime.FramesPerSecond;

    private readonly Option<int> _seeds = Number("--seeds", 4, "Flights with each team");
    private readonly Option<long> _from = Number("--from", 0L, "The first stage");
    private readonly Option<long> _to = Number("--to", long.MaxValue, "The last stage");
    private readonly Option<int> _eyes = Number("--eyes", 5, "How well the autopilot sees");
    private readonly Option<int> _low = Number("--low", 2, "The lowest level of parts");
    private readonly Option<int> _high = Number("--high", 4, "The highest level of parts");
    private readonly BattleOptions _battle = new();

    public LadderCommand() : base("ladder",
        "Tells what becomes of each stage with parts that get better half a level at a time: flights won, hit points left, seconds of the whole flight and of its boss. "
        + "Beside the stage stands the might that it asks for, at the top what the design's own five aircraft have")
    {
        Add(_seeds, _from, _to, _eyes, _low, _high);
        _battle.AddTo(this, parts: false);
    }

    protected override int Run(ParseResult given)
    {
        int seeds = given.GetValue(_seeds), eyes = given.GetValue(_eyes), low = given.GetValue(_low), high = given.GetValue(_high);
        AllDataSheet document = _battle.Load(given);
        BattleConfig team = document.BattleConfigs;
        // The document must be loaded before this branch, because Row reads it in the worker too.
        if (Workers.IsWorker)
        {
            Workers.Answer(Row);
            return 0;
        }

        Console.Write("parts         ");
        for (double parts = low; parts <= high; parts += 0.5)
        {
            BattleData.GiveParts(document, parts);
            Console.Write($"   {parts:0.0}, might {BattleData.Might(document),4}    ");
        }

        Console.WriteLine();
        // Both ends of the range count, and stages without any AIID are left out.
        return Workers.Spread([.. document.Stages.Keys
            .Where(id => id >= given.GetValue(_from) && id <= given.GetValue(_to) && document.Stages[id].AIID.Count > 0).Order()]);

        string Row(long stage)
        {
            // Every row starts from a fresh clone of the loaded team, so nothing done to it for
            // one stage carries over to the next.
            document.BattleConfigs = team.Clone();
            BattleData.Prepare(document, stage);
            var line = new StringBuilder($"{stage} {document.Stages[stage].DefaultPower,5}");
            for (double parts = low; parts <= high; parts += 0.5)
            {
                BattleData.GiveParts(document, parts);
                line.Append(Fly(stage, seeds, eyes));
            }

            return line.Append('\n').ToString();
        }
    }

    private static string Fly(long stage, int seeds, int eyes)
    {
        int won = 0, boss = 0;
        double left = 0, time = 0;
        for (int seed = 1; seed <= seeds; seed++)
        {
            using var runner = new BattleRunner(stage, seed, pilot: new Autopilot(eyes));
            // A flight still undecided at Longest ends here and counts as not won, though its hit
            // points and time enter the averages.
            while (runner.Outcome == BattleOutcome.Playing && runner.Frame < Longest)
            {
                runner.Update();
                // Counts frames, not bosses: two bosses in one frame add one.
                if (runner.World.Entities.Exists(entity => entity.Tags.Any(ZTags.BOSS)))
                    boss++;
            }

            won += runner.Outcome == BattleOutcome.Completed ? 1 : 0;
            left += BattleReport.Left(runner.World);
            time += (double)runner.World.GameTime;
        }

        // The boss's time is divided in whole numbers: at 60 frames a second, 1000 frames over 4
        // flights give 250, then 4 s.
        return $"   {won}/{seeds} {left / seeds,4:0%} {time / seeds,3:0} {boss / seeds / FixedTime.FramesPerSecond,2} s";
    }
}
