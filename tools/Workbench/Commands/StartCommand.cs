/*
 * Measures how long the built game takes to reach each line of its log, up to the title that waits
 * for a tap. Run prepares a temporary data folder with a guest's preferences, makes one start that
 * isn't counted, and then the timed ones. Each Start launches the program, stamps its lines from
 * standard error and kills it at the last one. Print then orders the lines by their median over
 * all runs.
 */
using System.CommandLine;
using System.ComponentModel;
using System.Diagnostics;
using Zentor.Engine;
using Zentor.Game.Platform;
using Zentor.Game.Services;

namespace Zentor.Workbench.Commands;

public sealed class StartCommand : BenchCommand
{
    /// <summary>The last line that is timed: the title now takes a tap.</summary>
    private const string Ready = "[LoginModule] Waiting for a tap";

    /// <summary>The longest wait for one line.</summary>
    private static readonly TimeSpan _limit = TimeSpan.FromSeconds(30);

    private readonly Option<int> _runs = Number("--runs", 5, "How many starts");

    public StartCommand() : base("start",
        "Starts the program that ./play built, as somebody who has played before, until its title takes a tap; "
        + "tells after how many milliseconds it says what in its log: the shortest, the median, and the step since the line above") =>
        Add(_runs);

    protected override int Run(ParseResult given)
    {
        int runs = given.GetValue(_runs);
        string program = Path.GetFullPath(Path.Combine(ContentFolder.Find(), "../bin/Play/release/Zentor.Play.dll"));
        if (!File.Exists(program))
            throw new CommandException($"there is no {program}: dotnet build src/Play -c Release");

        string data = Directory.CreateTempSubdirectory("zentor-start-").FullName;
        try
        {
            // The order matters: the store must point into the temporary folder before the guest
            // is configured, and be flushed before another process starts on that folder.
            SaveManager.Store = new Preferences(Path.Combine(data, "preferences.json"));
            QvSocialAuth.ConfigAsGuest();
            SaveManager.Flush();
            Start(program, data); // makes the account
            var times = new Dictionary<string, List<double>>();
            for (int run = 0; run < runs; run++)
                foreach ((string line, double time) in Start(program, data))
                {
                    // Start returns a line at most once, so a list's length is the number of runs
                    // in which the line came.
                    if (!times.TryGetValue(line, out List<double>? known))
                        times[line] = known = [];
                    known.Add(time);
                }

            Print(times.Where(line => line.Value.Count == runs)); // lines with a port or other changing text don't come in every run
            return 0;
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    /// <summary>The log's lines with the milliseconds since the start; of several that are alike the first.</summary>
    private static Dictionary<string, double> Start(string program, string data)
    {
        // Started before the launch, so the times include the start of the process itself.
        var clock = Stopwatch.StartNew();
        using Process game = Launch(program, data);
        var lines = new Dictionary<string, double>();
        // Ends at the Ready line, at the end of the stream (null) or when one line takes longer
        // than the limit. The limit holds for each line anew, not for the whole start. TryAdd
        // keeps the first time of a repeated line.
        while (!lines.ContainsKey(Ready) && game.StandardError.ReadLineAsync() is var next && next.Wait(_limit) && next.Result is { } line)
            lines.TryAdd(line, clock.Elapsed.TotalMilliseconds);
        game.Kill();
        // The next start uses the same data folder, and Run deletes it at the end, so the process
        // has to be gone first.
        game.WaitForExit();
        return lines.ContainsKey(Ready)
            ? lines
            : throw new CommandException($"the title never took a tap; the last line was: {lines.Keys.LastOrDefault()}");
    }

    private static Process Launch(string program, string data)
    {
        try
        {
            string run = Path.GetFullPath(Path.Combine(ContentFolder.Find(), "../../tools/setup/run.sh"));
            // Only standard error is redirected, as the log is read from there.
            return Process.Start(new ProcessStartInfo(run, [program, "--data", data]) { RedirectStandardError = true })!;
        }
        catch (Win32Exception error)
        {
            throw new CommandException($"the game can't be started: {error.Message}");
        }
    }

    private static void Print(IEnumerable<KeyValuePair<string, List<double>>> lines)
    {
        // The median of the row above: medians of 120 and 200 print +120 and +80.
        double before = 0;
        foreach ((string line, List<double> times) in lines.OrderBy(line => Median(line.Value)))
        {
            double median = Median(times);
            Console.WriteLine($"{times.Min(),6:0}{median,6:0}{median - before,+6:+0}  {line}");
            before = median;
        }
    }

    /// <summary>
    /// For an even count this is the upper of the two middle values: 100, 200, 300, 400 gives 300.
    /// An empty list would throw.
    /// </summary>
    private static double Median(List<double> times) => times.Order().ElementAt(times.Count / 2);
}
