/*
 * Writes a battle to a file against which tests can compare later flights. With a stage, Run lets
 * the autopilot fly it and keeps only the design rows that the flight needs. Without one, it
 * replays the battle already in the file and renews it if the outcome has changed.
 */
using System.CommandLine;
using Zentor.Battle;
using Zentor.Design;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Commands;

public sealed class RecordCommand : BenchCommand
{
    private readonly Argument<string> _file = new("FILE");
    private readonly Option<long> _stage = Number("--stage", 0L,
        "Left out, the file's battle is flown again and its hashes are renewed, after a rule was changed on purpose");
    private readonly Option<int> _seed = Number("--seed", 1, "Another number, another battle");
    private readonly BattleOptions _battle = new();

    public RecordCommand() : base("record", "Keeps a flight of the autopilot for the tests, with the rows that it needs")
    {
        Add(_file, _stage, _seed);
        _battle.AddTo(this);
    }

    protected override int Run(ParseResult given)
    {
        string file = given.GetValue(_file)!;
        long stage = given.GetValue(_stage);
        int seed = given.GetValue(_seed);
        AllDataSheet document = _battle.Load(given);

        BattleRecording recording;
        if (stage == 0)
        {
            // Inputs, seed and design rows all come from the file, so --seed and the document
            // loaded above play no part in a renewal.
            BattleRecording old = BattleRecording.Read(File.ReadAllText(file));
            int difference = old.FirstDifference();
            // Zero stands for no difference, and the file then stays untouched.
            if (difference == 0)
            {
                Console.WriteLine("nothing has changed");
                return 0;
            }

            using var runner = new BattleRunner(old);
            // One frame for each recorded input, so the renewed battle is as long as the old one.
            runner.Run(old.Inputs.Count);
            recording = BattleRecording.Of(runner, old.Seed, old.Document);
            Console.WriteLine($"differs from frame {difference} on or some frames before");
        }
        else
        {
            BattleData.Prepare(document, stage);
            using var runner = new BattleRunner(stage, seed, pilot: new Autopilot());
            runner.Run(10 * 60 * FixedTime.FramesPerSecond);
            recording = BattleRecording.Of(runner, seed, document);
            // The reducer works from a finished recording with the full document, so this has to
            // come after the flight.
            recording = recording.With(RowReducer.Reduce(recording));
            Console.WriteLine($"{runner.Outcome} after {runner.Frame} frames, {recording.Document.CalculateSize()} bytes of design data");
        }

        // Written last, so a flight that throws leaves the old file as it was.
        File.WriteAllText(file, recording.Write());
        return 0;
    }
}
