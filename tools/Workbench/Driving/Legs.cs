using System.Diagnostics;
using System.Globalization;

namespace Zentor.Workbench.Driving;

/// <summary>
/// Plays a script with the step "again". Each part runs in a program of its own on the same data; at "again" the program is
/// killed, without a chance to save, after it has noted the line where the next one begins.
/// </summary>
internal static class Legs
{
    private const string Word = "next-leg";

    public static bool HasSeveral(string script) => File.ReadLines(script).Any(line => line.Split('#')[0].Trim() == "again");

    /// <summary>Starts this command once for each part.</summary>
    /// <param name="data">The data folder; null for one that is deleted at the end.</param>
    public static int Run(string? data)
    {
        string folder = data is null
            ? Directory.CreateTempSubdirectory("zentor-drive-").FullName
            : Directory.CreateDirectory(data).FullName;
        string word = Path.Combine(folder, Word);
        try
        {
            string[] line = Environment.GetCommandLineArgs(), next = ["--from", "-1"];
            while (true)
            {
                File.Delete(word);
                using Process leg = Process.Start("dotnet",
                    [typeof(Legs).Assembly.Location, .. With(line[1..], ["--data", folder, .. next])]);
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

    /// <summary>Replaces options of a command line, since each may be given only once.</summary>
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
        File.WriteAllText(Path.Combine(data, Word),
            string.Create(CultureInfo.InvariantCulture, $"--from {next} --ahead {ahead.TotalSeconds:0}"));
        Process.GetCurrentProcess().Kill();
        Thread.Sleep(Timeout.Infinite);
    }
}
