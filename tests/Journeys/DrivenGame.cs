using System.Diagnostics;
using System.Text.Json;
using Zentor.Workbench.Commands;

namespace Zentor.Journeys.Tests;

/// <summary>
/// Plays scripts through the workbench, with a player's data that last from one
/// script to the next. The pictures stay in artifacts/journeys.
/// </summary>
/// <param name="sameAgain">A suffix for the pictures' folder when two tests play the same scripts.</param>
internal sealed class DrivenGame(string sameAgain = "") : IDisposable
{
    /// <summary>
    /// Each journey begins on the same day, an hour after missions and shops were renewed, so that the result doesn't depend on
    /// when the tests run.
    /// </summary>
    private static readonly DateTimeOffset _beginning = new(2030, 8, 12, 21, 0, 0, TimeSpan.Zero);

    private const string English = "en_us";

    /// <summary>Another language for journeys that can be played in any.</summary>
    private static readonly string _language = Environment.GetEnvironmentVariable("JOURNEYS_LANGUAGE") ?? English;

    private readonly long _ahead = (long)(_beginning - DateTimeOffset.UtcNow).TotalSeconds;
    private readonly TestDisplay _display = new();

    /// <summary>The player's folder.</summary>
    public string Data { get; } = Directory.CreateTempSubdirectory("zentor-journey-").FullName;

    public string PlayerID
    {
        get
        {
            using JsonDocument saved = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(Data, "preferences.json")));
            return saved.RootElement.GetProperty("Texts").GetProperty("Game.Account.ShowID").GetString()!;
        }
    }

    public static string PicturesOf(string journey) => Path.GetFullPath(Path.Combine(
        AppContext.BaseDirectory, "..", "..", "..", _language == English ? "journeys" : "journeys-" + _language, journey));

    public void Dispose()
    {
        _display.Dispose();
        Directory.Delete(Data, recursive: true);
    }

    /// <summary>Plays a script in a new program, as each start is for players.</summary>
    /// <returns>The lines that the program printed.</returns>
    public string[] Play(string script, params string[] more) =>
        Workbench(_display, script + sameAgain,
        [
            "drive", Path.Combine(AppContext.BaseDirectory, "Scripts", script + ".txt"),
            "--data", Data, "--ahead", $"{_ahead}", "--album", Path.Combine(PicturesOf(script + sameAgain), "windows"),
            .. more.Select(word => word == English ? _language : word),
        ]);

    /// <summary>In English, with the same battles each time, and for a new player beyond the tutorial.</summary>
    public string[] PlayInLobby(string script) => Play(script, "--lang", English, "--seed", "1", "--tutorial", "10000");

    /// <summary>
    /// Plays a script, restarts the game a day later and checks that the player still has everything, by the script's step
    /// "tally".
    /// </summary>
    public void PlayAndFindAllTheNextDay(string script)
    {
        string[] left = [.. PlayInLobby(script)
            .Where(line => line.StartsWith("| ", StringComparison.Ordinal) && !line.StartsWith("| moment", StringComparison.Ordinal))
            .Select(line => line.Split('|', 3)[2])];
        Assert.Equal(left[^2], left[^1]);
    }

    /// <param name="pictures">The folder to keep them in.</param>
    public static string[] Workbench(TestDisplay display, string pictures, params string[] arguments)
    {
        string shots = PicturesOf(pictures);
        if (Directory.Exists(shots))
            Directory.Delete(shots, recursive: true); // pictures of an earlier run
        var start = new ProcessStartInfo("dotnet",
            [typeof(DriveCommand).Assembly.Location, .. arguments, "--shots", shots, "--size", "450x800"])
        {
            RedirectStandardOutput = true, RedirectStandardError = true,
        };
        start.Environment["DISPLAY"] = display.Name;
        using Process game = Process.Start(start)!;
        Task<string> errors = game.StandardError.ReadToEndAsync();
        string log = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        Assert.True(game.ExitCode == 0, $"{errors.Result}\n{log}");
        return log.Split('\n');
    }
}
