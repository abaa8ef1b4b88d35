/*
 * Runs one battle from the command line without showing it, and prints the outcome with a hash to
 * compare runs by. Run reads the options, loads and prepares the design data, and hands over to
 * Fly, which creates the runner, attaches the trace and the watched skill if asked for, and prints
 * the report. Watching goes through the static ZWorldDebug, whose frames Fly has to close and open
 * itself.
 */
using System.CommandLine;
using Zentor.Battle;
using Zentor.Battle.Debugging;
using Zentor.Design;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Commands;

public sealed class BattleCommand : BenchCommand
{
    private readonly Option<int> _stage = new("--stage") { Required = true };
    private readonly Option<int> _seed = Number("--seed", 1, "Another number, another battle");
    /// <summary>
    /// An hour of battle by default: at 32 frames a second, 60 * 60 * 32 = 115200 frames.
    /// </summary>
    private readonly Option<int> _frames = Number("--frames", 60 * 60 * FixedTime.FramesPerSecond,
        "Ends the battle after so many of the 32 frames a second");
    private readonly Option<float> _step = Number("--step", BattleRunner.FrameStep, "Seconds of each update");
    private readonly Option<bool> _pilot = new("--pilot") { Description = "Lets the autopilot steer" };
    private readonly Option<bool> _trace = new("--trace") { Description = "A line for each event, and each frame's hash" };
    private readonly Option<string?> _watch = new("--watch") { Description = "Tells when a skill fires: SKILL or SKILL@AIRCRAFT" };
    private readonly BattleOptions _battle = new();

    public BattleCommand() : base("battle", "Flies a battle without a picture and prints its result and a hash of the whole world")
    {
        Add(_stage, _seed, _frames, _step, _pilot, _trace, _watch);
        // Adds its own options to this command, from which Load later reads them in Run.
        _battle.AddTo(this);
    }

    protected override int Run(ParseResult given)
    {
        int stage = given.GetValue(_stage), seed = given.GetValue(_seed), frames = given.GetValue(_frames);
        float step = given.GetValue(_step);
        bool pilot = given.GetValue(_pilot), trace = given.GetValue(_trace);
        AllDataSheet document = _battle.Load(given);
        SkillTriggerCondition? watched = Watched(given.GetValue(_watch));
        // Time would stand still or run backwards otherwise.
        if (step <= 0)
            throw new CommandException("--step must be more than 0");

        BattleData.Prepare(document, stage);

        // Only the flight is covered: CommandException is no ArgumentException, and errors from
        // loading or preparing go on to the caller as they are.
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
        // The trace is needed to create the runner, and Follow needs the runner, hence the two
        // steps. Both Follow and Watch come before Run, so that they miss nothing of the battle.
        using var runner = new BattleRunner(stage, seed, pilot: pilot ? new Autopilot() : null, behaviour: log);
        log?.Follow(runner);
        if (watched != null)
            Watch(watched, runner);
        // Closes the debug frame that is open and starts the next, in this order, so that matches
        // are gathered per frame.
        runner.Run(frames, step, () =>
        {
            log?.Update();
            ZWorldDebug.EndFrame();
            ZWorldDebug.BeginFrame();
        });
        // Must stay within the runner's lifetime, since it reads the world.
        BattleReport.Print(runner.World, runner.Outcome, runner.Hash);
    }

    /// <summary>Reads "21010001" for a skill of any entity, or "21010001@midge" for one kind of aircraft.</summary>
    private static SkillTriggerCondition? Watched(string? text)
    {
        if (text == null)
            return null;
        // At most two parts: without an "@" the aircraft is "", and a second "@" stays in the
        // aircraft's name.
        string[] words = text.Split('@', 2);
        return int.TryParse(words[0], out int skill)
            ? new SkillTriggerCondition(skill, words.ElementAtOrDefault(1) ?? "")
            : throw new CommandException($"--watch takes the number of a skill, not '{text}'");
    }

    private static void Watch(SkillTriggerCondition watched, BattleRunner runner)
    {
        // Mode, condition and handler are static and aren't taken back here, so they last beyond
        // this runner.
        ZWorldDebug.Mode = ZWorldDebug.CaptureMode.Condition;
        ZWorldDebug.Conditions.Add(watched);
        ZWorldDebug.UpdateFrame += () =>
        {
            foreach (ZSkill skill in ZWorldDebug.ConditionMatches.OfType<ZSkill>())
                Console.WriteLine($"{runner.Frame} skill {skill.ID} of {skill.Owner.Asset}");
        };
    }
}
