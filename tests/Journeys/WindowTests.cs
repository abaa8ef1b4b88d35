/*
 * Starts the game as a program of its own, with a display that is unset or doesn't exist, and
 * checks that it ends with code 1 and names the culprit.
 */
using System.Diagnostics;
using Zentor.Play;

namespace Zentor.Journeys.Tests;

public sealed class WindowTests
{
    [Theory]
    [InlineData("", "DISPLAY is not set")]
    [InlineData(":4711", ":4711")]
    public async Task Without_a_display_one_line_says_so(string display, string culprit)
    {
        string data = Directory.CreateTempSubdirectory("zentor-window-").FullName;
        var start = new ProcessStartInfo("dotnet", [typeof(LocalContent).Assembly.Location, "--data", data])
        {
            RedirectStandardError = true, RedirectStandardOutput = true,
        };
        start.Environment["DISPLAY"] = display;
        // On a Wayland desktop the game would otherwise find a display after all.
        start.Environment["WAYLAND_DISPLAY"] = "";
        using Process game = Process.Start(start)!;
        string[] lines = (await game.StandardError.ReadToEndAsync()).TrimEnd().Split('\n');
        await game.WaitForExitAsync();
        Directory.Delete(data, recursive: true);
        Assert.Equal(1, game.ExitCode);
        // Single fails on no such line as well as on two.
        Assert.Contains(culprit, Assert.Single(lines, line => !line.StartsWith('['))); // the log may have begun
    }
}
