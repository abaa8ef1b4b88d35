using System.Diagnostics;
using System.Globalization;

namespace Zentor.Workbench.Driving;

/// <summary>
/// A script with the step "again" is played by several programs, one after the other, on the same data. Each is killed at that
/// step, without a chance to tidy up, and leaves word of where the next one begins.
/// </summary>
internal static class Legs
{
    private const string Word = "next-leg";

    public static bool HasSeveral(string script) => File.ReadLines(script).Any(line => line.Split('#')[0].Trim() == "again");

    /// <summary>Starts this same command once for each leg.</summary>
    /// <param name="data">Null for a folder that is gone afterwards.</param>
    public static int Run(string? data)
    {
        string folder = data is null ? Directory.CreateTempSubdirectory("zentor-drive-").FullName : Directory.CreateDirectory(data).FullName, word = Path.Combine(folder, Word);
        try
        {
            string[] line = Environment.GetCommandLineArgs(), next = ["--from", "-1"];
            while (true)
            {
                File.Delete(word);
                using Process leg = Process.Start("dotnet", [typeof(Legs).Assembly.Location, .. With(line[1..], ["--data", folder, .. next])]);
                leg.WaitForExit();
                if (!File.Exists(word))
                    return leg.ExitCode;
                next = File.ReadAllText(word).Split(' ');
            }
        }
        finally
        {
            if (data == null)
                Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>An option may be given only once: the later ones take the place of those that the line has.</summary>
    private static List<string> With(string[] line, string[] options)
    {
        List<string> all = [.. line];
        foreach (string option in options.Where((_, i) => i % 2 == 0))
        {
            all.RemoveAll(word => word.StartsWith(option + "=", StringComparison.Ordinal));
            if (all.IndexOf(option) is >= 0 and var place)
                all.RemoveRange(place, 2);
        }

        return [.. all, .. options];
    }

    public static void End(string data, int next, TimeSpan ahead)
    {
        File.WriteAllText(Path.Combine(data, Word), string.Create(CultureInfo.InvariantCulture, $"--from {next} --ahead {ahead.TotalSeconds:0}"));
        Process.GetCurrentProcess().Kill();
        Thread.Sleep(Timeout.Infinite);
    }
}
