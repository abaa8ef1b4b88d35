using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Zentor.Journeys.Tests;

/// <summary>A virtual display for one test.</summary>
internal sealed class TestDisplay : IDisposable
{
    private readonly Process _server;

    public TestDisplay()
    {
        Environment.SetEnvironmentVariable("WAYLAND_DISPLAY", null); // on such a desktop the game would open its window there
        // The server picks a free number and prints it. It isn't reset when a game ends: the next one may be connecting just then, and
        // would wait for ever. It ends when its input is closed, so also when the test run is killed,
        // and with it all programs on the display.
        _server = Process.Start(new ProcessStartInfo("sh",
            ["-c", "Xvfb -displayfd 1 -noreset -screen 0 1000x1700x24 -nolisten tcp < /dev/null & read end; kill $!; wait"])
        {
            RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true,
        })!;
        _server.BeginErrorReadLine();
        string number = _server.StandardOutput.ReadLine() ?? throw new InvalidOperationException("Xvfb didn't start");
        Name = ":" + number;
    }

    public string Name { get; }

    /// <summary>For windows of this process. The window library reads the process's own environment, which .NET keeps a copy of.</summary>
    public TestDisplay Use()
    {
        Environment.SetEnvironmentVariable("DISPLAY", Name);
        setenv("DISPLAY", Name, 1);
        return this;
    }

    public void Dispose()
    {
        _server.StandardInput.Close();
        _server.WaitForExit();
        _server.Dispose();
    }

    [DllImport("libc", CharSet = CharSet.Ansi, BestFitMapping = false)]
    private static extern int setenv(string name, string value, int overwrite);
}
