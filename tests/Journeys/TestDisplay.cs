using System.Diagnostics;

namespace Zentor.Journeys.Tests;

/// <summary>A display of the test's own, which nobody sees.</summary>
internal sealed class TestDisplay : IDisposable
{
    private readonly Process _server;
    private readonly string? _before = Environment.GetEnvironmentVariable("DISPLAY");

    public TestDisplay()
    {
        // The server picks a free number and tells it.
        _server = Process.Start(new ProcessStartInfo("Xvfb", "-displayfd 1 -screen 0 1000x1700x24 -nolisten tcp") { RedirectStandardOutput = true, RedirectStandardError = true })!;
        _server.BeginErrorReadLine();
        string number = _server.StandardOutput.ReadLine() ?? throw new InvalidOperationException("Xvfb didn't start");
        SetDisplay(":" + number);
    }

    public void Dispose()
    {
        SetDisplay(_before);
        _server.Kill();
        _server.WaitForExit();
        _server.Dispose();
    }

    /// <summary>The window library reads the process's own environment, which .NET keeps a copy of.</summary>
    private static void SetDisplay(string? display)
    {
        Environment.SetEnvironmentVariable("DISPLAY", display);
        if (display == null)
            unsetenv("DISPLAY");
        else
            setenv("DISPLAY", display, 1);
    }

    [System.Runtime.InteropServices.DllImport("libc", CharSet = System.Runtime.InteropServices.CharSet.Ansi, BestFitMapping = false)]
    private static extern int setenv(string name, string value, int overwrite);

    [System.Runtime.InteropServices.DllImport("libc", CharSet = System.Runtime.InteropServices.CharSet.Ansi, BestFitMapping = false)]
    private static extern int unsetenv(string name);
}
