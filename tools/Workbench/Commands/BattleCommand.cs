using Zentor.Battle;
using Zentor.Design;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Commands;

public sealed class BattleCommand : ICommand
{
    public string Name => "battle";

    public string Usage =>
        "--stage N --seed S [--frames F] [--step SECONDS] [--data FILE] [--pilot] [--alone] [--top | --parts LEVEL] [--trace]: "
        + "flies a battle without a picture; --top gives the team all parts at their top level, --alone leaves the wingmen at home";

    public int Run(Arguments arguments)
    {
        int stage = arguments.Number("stage", 0);
        int seed = arguments.Number("seed", 1);
        int frames = arguments.Number("frames", 60 * 60 * FixedTime.FramesPerSecond);
        float step = arguments.Number("step", BattleRunner.FrameStep);
        string? data = arguments.Text("data");
        bool pilot = arguments.Has("pilot"), alone = arguments.Has("alone"), trace = arguments.Has("trace");
        int parts = BattleData.Parts(arguments);
        arguments.Done();
        if (step <= 0)
            throw new CommandException("--step must be more than 0");

        AllDataSheet document = BattleData.Load(data, parts, alone);
        if (!document.Stages.ContainsKey(stage))
            throw new CommandException($"there is no stage {stage}; try one of {string.Join(' ', document.Stages.Keys.Order().Take(12))} ...");

        try
        {
            Fly(stage, seed, frames, step, pilot, trace);
            return 0;
        }
        catch (ArgumentException error)
        {
            throw new CommandException(error.Message); // the design data names a row that isn't there
        }
    }

    private static void Fly(int stage, int seed, int frames, float step, bool pilot, bool trace)
    {
        var log = trace ? new BattleTrace(Console.Out) : null;
        using var runner = new BattleRunner(stage, seed, pilot: pilot ? new Autopilot() : null, behaviour: log);
        log?.Follow(runner);
        runner.Run(frames, step, log == null ? null : log.Update);
        BattleReport.Print(runner.World, runner.Outcome, runner.Hash);
    }
}
