using System.Diagnostics;

namespace Zentor.Server.Tests;

/// <summary>"workbench serve" as a program of its own.</summary>
internal sealed class ServerProcess : IDisposable
{
    private readonly Process _process;

    public ServerProcess(string folder, params string[] options) : this(folder, null, options)
    {
    }

    /// <param name="memory">Most bytes for its objects, in hexadecimal; null for no limit.</param>
    public ServerProcess(string folder, string? memory, string[] options)
    {
        // The workbench is built beside this project, in the same configuration.
        string configuration = Path.GetFileName(AppContext.BaseDirectory.TrimEnd(Path.DirectorySeparatorChar));
        string bench = Path.Combine(AppContext.BaseDirectory, "..", "..", "Workbench", configuration, "Zentor.Workbench.dll");
        _process = Process.Start(new ProcessStartInfo("dotnet", [bench, "serve", "--data", folder, .. options])
        {
            RedirectStandardOutput = true,
            Environment = { ["DOTNET_GCHeapHardLimit"] = memory },
        })!;
        Login = Address("login");
        Lobby = Address("lobby");
        Content = Address("content");
    }

    public string Login { get; }

    public string Lobby { get; }

    public string Content { get; }

    /// <summary>Without a warning.</summary>
    public void Kill() => _process.Kill();

    public void Dispose()
    {
        _process.Kill();
        _process.WaitForExit();
        _process.Dispose();
    }

    private string Address(string name)
    {
        string line = _process.StandardOutput.ReadLine() ?? throw new InvalidOperationException("the servers didn't start");
        Assert.StartsWith(name + " ", line, StringComparison.Ordinal);
        return line[(name.Length + 1)..];
    }
}
