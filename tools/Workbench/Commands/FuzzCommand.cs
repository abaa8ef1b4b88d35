using System.CommandLine;
using System.Diagnostics;
using Zentor.Workbench.Fuzz;

namespace Zentor.Workbench.Commands;

public sealed class FuzzCommand : BenchCommand
{
    private const int Round = 700;
    private static readonly TimeSpan _betweenMeasures = TimeSpan.FromSeconds(0.5);
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(20);

    private readonly Option<double> _seconds = Number("--seconds", 10.0, "How long");
    private readonly Option<int> _seed = Number("--seed", 1, "Another number, other damage");

    public FuzzCommand() : base("fuzz", "Feeds damaged frames and files to everything that reads them") => Add(_seconds, _seed);

    protected override int Run(ParseResult given)
    {
        var limit = TimeSpan.FromSeconds(given.GetValue(_seconds));
        int seed = given.GetValue(_seed);

        IFuzzTarget[] targets = Implementations.Of<IFuzzTarget>();

        // Every refusal writes a line to the log: here they would be all there is to see.
        TextWriter errors = Console.Error;
        Console.SetError(TextWriter.Null);
        try
        {
            foreach (IFuzzTarget target in targets)
                Feed(target, limit / targets.Length, seed);
        }
        finally
        {
            Console.SetError(errors);
        }

        return 0;
    }

    private static void Feed(IFuzzTarget target, TimeSpan limit, int seed)
    {
        string name = target.GetType().Name;
        target.Feed(new Random(seed)); // so that objects that are created only once don't count as a leak
        long before = GC.GetTotalMemory(forceFullCollection: true), most = 0;
        int fed = 0;
        TimeSpan measured = default;
        var clock = Stopwatch.StartNew();
        while (clock.Elapsed < limit)
        {
            Task round = Task.Run(() =>
            {
                for (int i = 0; i < Round; i++, fed++)
                {
                    try
                    {
                        target.Feed(new Random(seed + fed));
                    }
                    catch (Exception error)
                    {
                        throw new CommandException($"{name} fails with --seed {seed + fed}: {error}");
                    }
                }
            });
            if (Task.WaitAny([round], _patience) < 0)
                throw new CommandException($"{name} stands still with --seed {seed + fed}");
            round.GetAwaiter().GetResult();
            if (clock.Elapsed >= measured + _betweenMeasures)
            {
                measured = clock.Elapsed;
                most = Math.Max(most, GC.GetTotalMemory(forceFullCollection: true) - before);
            }
        }

        Console.WriteLine($"{name}: {fed} fed in {clock.Elapsed.TotalSeconds:0} s, {most / 1e6:0.0} MB held at most");
    }
}
