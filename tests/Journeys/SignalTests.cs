using System.Diagnostics;
using Zentor.Play;

namespace Zentor.Journeys.Tests;

public sealed class SignalTests
{
    /// <summary>
    /// Ctrl+C, a shutdown, and a logout, which sends two. The servers have just started then, and the window may still be opening.
    /// </summary>
    [Theory, InlineData("INT"), InlineData("TERM"), InlineData("TERM", "HUP")]
    public async Task Game_that_is_asked_to_end_closes_its_file(params string[] signals)
    {
        using var display = new TestDisplay();
        string data = Directory.CreateTempSubdirectory("zentor-journey-").FullName,
            changes = Path.Combine(data, "servers", "players.db-wal");
        // Tests that run in the background ignore some signals, and what they start would ignore them, too.
        var start = new ProcessStartInfo("env", ["--default-signal", "dotnet", typeof(Session).Assembly.Location, "--data", data])
        {
            RedirectStandardError = true,
        };
        start.Environment["DISPLAY"] = display.Name;
        using Process game = Process.Start(start)!;
        Task<string> errors = game.StandardError.ReadToEndAsync();
        Assert.True(SpinWait.SpinUntil(() => File.Exists(changes) || game.HasExited, TimeSpan.FromMinutes(2)));
        foreach (string signal in signals)
            Process.Start("sh", ["-c", $"kill -{signal} {game.Id}"]).Dispose(); // small systems have no program for it
        bool hasEnded = game.WaitForExit(TimeSpan.FromMinutes(2));
        game.Kill();
        Assert.True(hasEnded && game.ExitCode == 0 && !File.Exists(changes), await errors);
        Directory.Delete(data, recursive: true);
    }
}
