/*
 * Runs the game's servers in the foreground until a signal ends them. Run checks the address,
 * opens the built-in content, gathers design data, manifest, ports and folders into one
 * ServerSettings, and blocks on Serve. Serve registers the signal handlers, starts the servers,
 * prints their three addresses and waits. Expected failures come back to Run, which turns them
 * into a CommandException.
 */
using System.CommandLine;
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Quorvane.AssetBundles.Protobuf;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Server;
using Zentor.Server.State;

namespace Zentor.Workbench.Commands;

public sealed class ServeCommand : BenchCommand
{
    private readonly Option<string?> _data = new("--data") { Description = "The folder of the players' state" };
    /// <summary>
    /// Port 0 lets the system choose a free port, so the real one is known only from the printed
    /// addresses.
    /// </summary>
    private readonly Option<ushort> _login = Number<ushort>("--login", 0, "Port; any free one when left out");
    private readonly Option<ushort> _lobby = Number<ushort>("--lobby", 0, "Port");
    private readonly Option<ushort> _content = Number<ushort>("--content", 0, "Port");
    private readonly Option<string> _listen =
        new("--listen") { Description = "An address of this machine: all who reach it may play", DefaultValueFactory = _ => "127.0.0.1" };
    private readonly Option<int> _tutorial = Number("--tutorial", 0, "The tutorial's step with which new accounts begin");

    public ServeCommand() : base("serve", "Runs the servers alone until it is ended; its first three lines are their addresses") =>
        Add(_data, _login, _lobby, _content, _listen, _tutorial);

    protected override int Run(ParseResult given)
    {
        string data = given.GetValue(_data) ?? Path.Combine(Device.DataFolder, "server");
        string listen = given.GetValue(_listen)!;
        if (!IPAddress.TryParse(listen, out IPAddress? address)
            || address.AddressFamily != AddressFamily.InterNetwork || address.Equals(IPAddress.Any))
        {
            throw new CommandException(
                $"{listen} is no address that clients can be told: --listen takes an IPv4 address of this machine's own");
        }

        try
        {
            string folder = ContentFolder.Find();
            using Bundle builtIn = Bundle.Open(Path.Combine(folder, ContentFolder.BuiltIn))
                ?? throw new IOException($"{folder} has no built-in content");
            // GetResult blocks until the servers have ended and rethrows the first exception
            // unwrapped; Wait would give an AggregateException, which the catch clauses below
            // don't match.
            Serve(new ServerSettings
            {
                Folder = data,
                Design = AllDataSheet.Parser.ParseFrom(File.ReadAllBytes(Path.Combine(folder, "ZentorDocument"))),
                Manifest = BundleManifest.Parser.ParseFrom(((TextAsset)builtIn.Find(typeof(TextAsset), "BuiltInAssetsManifest")!).Bytes),
                Assets = Path.Combine(folder, "assets"),
                Address = address,
                LoginPort = given.GetValue(_login),
                LobbyPort = given.GetValue(_lobby),
                ContentPort = given.GetValue(_content),
                FirstTutorialStep = given.GetValue(_tutorial),
            }).GetAwaiter().GetResult();
            return 0;
        }
        catch (DamagedStateException error) when (error.HasCopy)
        {
            throw new CommandException($"{error.Message.TrimEnd('.')}. Its last copy can take its place: {error.FilePath}.copy");
        }
        catch (Exception error) when (error is IOException or SocketException or UnauthorizedAccessException)
        {
            throw new CommandException(error.Message);
        }
    }

    private static async Task Serve(ServerSettings settings)
    {
        // The first signal completes this and is cancelled, so the process lives on to clean up. A
        // second SIGINT finds it completed and is let through, which ends the process; a repeated
        // SIGHUP or SIGTERM stays cancelled. Continuations run asynchronously so that the clean-up
        // doesn't run inside the signal handler.
        var ended = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        // Close the file first, unless Ctrl+C comes twice.
        void End(PosixSignalContext context) => context.Cancel = ended.TrySetResult() || context.Signal != PosixSignal.SIGINT;
        using PosixSignalRegistration interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using PosixSignalRegistration hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);
        using PosixSignalRegistration terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);

        // Disposed before the three registrations above, as these were declared earlier, so
        // signals are still handled while the servers close.
        await using LocalServers servers = LocalServers.Start(settings);
        Console.WriteLine($"login {servers.LoginAddress}");
        Console.WriteLine($"lobby {servers.LobbyAddress}");
        Console.WriteLine($"content {servers.ContentAddress}");
        // Not awaited: the wait for a signal below begins without its end, and its outcome isn't
        // looked at.
        _ = Rehearsal.Start(settings);
        await ended.Task;
    }
}
