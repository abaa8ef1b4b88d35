using Zentor.Battle;
using Zentor.Design;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Commands;

public sealed class RecordCommand : ICommand
{
    public string Name => "record";

    public string Usage =>
        "FILE [--stage N] [--seed S] " + BattleData.Options + ": keeps a flight of the autopilot for the tests, with the rows that it needs; "
        + "without a stage flies the file's battle again and renews its hashes, after a rule was changed on purpose";

    public int Run(Arguments arguments)
    {
        string file = arguments.Next("FILE");
        long stage = arguments.Number("stage", 0L);
        int seed = arguments.Number("seed", 1);
        AllDataSheet document = BattleData.Load(arguments);
        arguments.Done();

        BattleRecording recording;
        if (stage == 0)
        {
            BattleRecording old = BattleRecording.Read(File.ReadAllText(file));
            int difference = old.FirstDifference();
            if (difference == 0)
            {
                Console.WriteLine("nothing has changed");
                return 0;
            }
            using var runner = new BattleRunner(old);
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
            recording = recording.With(RowReducer.Reduce(recording));
            Console.WriteLine($"{runner.Outcome} after {runner.Frame} frames, {recording.Document.CalculateSize()} bytes of design data");
        }
        File.WriteAllText(file, recording.Write());
        return 0;
    }
}
