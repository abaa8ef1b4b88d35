using Zentor.Battle;
using Zentor.Battle.Debugging;
using Zentor.Design;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Commands;

public sealed class BattleCommand : ICommand
{
    public string Name => "battle";

    public string Usage =>
        "--stage N --seed S [--frames F] [--step SECONDS] [--pilot] [--trace] [--watch SKILL[@AIRCRAFT]] " + BattleData.Options + ": "
        + "flies a battle without a picture; --top gives the team all parts at their top level, --alone leaves the others at home, "
        + "--watch tells when a skill fires";

    public int Run(Arguments arguments)
    {
        int stage = arguments.Number("stage", 0);
        int seed = arguments.Number("seed", 1);
        int frames = arguments.Number("frames", 60 * 60 * FixedTime.FramesPerSecond);
        float step = arguments.Number("step", BattleRunner.FrameStep);
        bool pilot = arguments.Has("pilot"), trace = arguments.Has("trace");
        AllDataSheet document = BattleData.Load(arguments);
        SkillTriggerCondition? watched = Watched(arguments.Text("watch"));
        arguments.Done();
        if (step <= 0)
            throw new CommandException("--step must be more than 0");

        BattleData.Prepare(document, stage);

        try
        {
            Fly(stage, seed, frames, step, pilot, trace, watched);
            return 0;
        }
        catch (ArgumentException error)
        {
            throw new CommandException(error.Message); // the design data names a row that isn't there
        }
    }

    private static void Fly(int stage, int seed, int frames, float step, bool pilot, bool trace, SkillTriggerCondition? watched)
    {
        var log = trace ? new BattleTrace(Console.Out) : null;
        using var runner = new BattleRunner(stage, seed, pilot: pilot ? new Autopilot() : null, behaviour: log);
        log?.Follow(runner);
        if (watched != null)
            Watch(watched, runner);
        runner.Run(frames, step, () =>
        {
            log?.Update();
            ZWorldDebug.EndFrame();
            ZWorldDebug.BeginFrame();
        });
        BattleReport.Print(runner.World, runner.Outcome, runner.Hash);
    }

    /// <summary>"21010001" for anybody's, "21010001@midge" for one kind of aircraft.</summary>
    private static SkillTriggerCondition? Watched(string? text)
    {
        if (text == null)
            return null;
        string[] words = text.Split('@', 2);
        return int.TryParse(words[0], out int skill)
            ? new SkillTriggerCondition(skill, words.ElementAtOrDefault(1) ?? "")
            : throw new CommandException($"--watch takes the number of a skill, not '{text}'");
    }

    private static void Watch(SkillTriggerCondition watched, BattleRunner runner)
    {
        ZWorldDebug.Mode = ZWorldDebug.CaptureMode.Condition;
        ZWorldDebug.Conditions.Add(watched);
        ZWorldDebug.UpdateFrame += () =>
        {
            foreach (ZSkill skill in ZWorldDebug.ConditionMatches.OfType<ZSkill>())
                Console.WriteLine($"{runner.Frame} skill {skill.ID} of {skill.Owner.Asset}");
        };
    }
}
