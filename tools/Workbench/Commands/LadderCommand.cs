using Zentor.Battle;
using Zentor.Design;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Commands;

public sealed class LadderCommand : ICommand
{
    private const int Longest = 10 * 60 * FixedTime.FramesPerSecond;

    public string Name => "ladder";

    public string Usage =>
        "[--seeds 4] [--from ID] [--to ID] [--eyes 5] [--low 2] [--high 4] " + BattleData.Options + ": what becomes of each stage with parts that get better half a level at a time: "
        + "flights won, hit points left, seconds of the whole flight and of its boss. Beside the stage stands the might that it asks for, at the top what the design's own five aircraft have";

    public int Run(Arguments arguments)
    {
        int seeds = arguments.Number("seeds", 4), eyes = arguments.Number("eyes", 5), low = arguments.Number("low", 2), high = arguments.Number("high", 4);
        long from = arguments.Number("from", 0L), to = arguments.Number("to", long.MaxValue);
        AllDataSheet document = BattleData.Load(arguments, out _);
        arguments.Done();
        BattleConfig team = document.BattleConfigs;
        Console.Write("parts         ");
        for (double parts = low; parts <= high; parts += 0.5)
        {
            BattleData.GiveParts(document, parts);
            Console.Write($"   {parts:0.0}, might {BattleData.Might(document),4}    ");
        }

        Console.WriteLine();
        foreach (long stage in document.Stages.Keys.Where(id => id >= from && id <= to && document.Stages[id].AIID.Count > 0).Order())
        {
            document.BattleConfigs = team.Clone();
            BattleData.Prepare(document, stage);
            Console.Write($"{stage} {document.Stages[stage].DefaultPower,5}");
            for (double parts = low; parts <= high; parts += 0.5)
            {
                BattleData.GiveParts(document, parts);
                int won = 0, boss = 0;
                double left = 0, time = 0;
                for (int seed = 1; seed <= seeds; seed++)
                {
                    using var runner = new BattleRunner(stage, seed, pilot: new Autopilot(eyes));
                    while (runner.Outcome == BattleOutcome.Playing && runner.Frame < Longest)
                    {
                        runner.Update();
                        if (runner.World.Entities.Exists(entity => entity.Tags.Any(ZTags.BOSS)))
                            boss++;
                    }

                    won += runner.Outcome == BattleOutcome.Completed ? 1 : 0;
                    left += BattleReport.Left(runner.World);
                    time += (double)runner.World.GameTime;
                }

                Console.Write($"   {won}/{seeds} {left / seeds,4:0%} {time / seeds,3:0} {boss / seeds / FixedTime.FramesPerSecond,2} s");
            }

            Console.WriteLine();
        }

        return 0;
    }
}
