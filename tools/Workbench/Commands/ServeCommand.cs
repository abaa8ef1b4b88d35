using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Quorvane.AssetBundles.Protobuf;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Server;

namespace Zentor.Workbench.Commands;

public sealed class ServeCommand : ICommand
{
    public string Name => "serve";

    public string Usage =>
        "[--data DIR] [--login PORT] [--lobby PORT] [--content PORT] [--listen ADDRESS] [--tutorial STEP]: runs the servers alone until it is ended, "
        + "for this machine or for all that reach the address; its first three lines are their addresses";

    public int Run(Arguments arguments)
    {
        string data = arguments.Text("data") ?? Path.Combine(Device.DataFolder, "server");
        int login = arguments.Number("login", 0), lobby = arguments.Number("lobby", 0), content = arguments.Number("content", 0);
        int tutorial = arguments.Number("tutorial", 0);
        string listen = arguments.Text("listen") ?? "127.0.0.1";
        arguments.Done();
        if (!IPAddress.TryParse(listen, out IPAddress? address) || address.Equals(IPAddress.Any) || address.Equals(IPAddress.IPv6Any))
            throw new CommandException($"{listen} is no address that clients can be told: --listen takes one of this machine's own");

        try
        {
            string folder = ContentFolder.Find();
            using Bundle builtIn = Bundle.Open(Path.Combine(folder, ContentFolder.BuiltIn)) ?? throw new IOException($"{folder} has no built-in content");
            Serve(new ServerSettings
            {
                Folder = data,
                Design = AllDataSheet.Parser.ParseFrom(File.ReadAllBytes(Path.Combine(folder, "ZentorDocument"))),
                Manifest = BundleManifest.Parser.ParseFrom(((TextAsset)builtIn.Find(typeof(TextAsset), "BuiltInAssetsManifest")!).Bytes),
                Assets = Path.Combine(folder, "assets"),
                Address = address,
                LoginPort = login,
                LobbyPort = lobby,
                ContentPort = content,
                FirstTutorialStep = tutorial,
            }).GetAwaiter().GetResult();
            return 0;
        }
        catch (Exception error) when (error is IOException or SocketException or UnauthorizedAccessException)
        {
            throw new CommandException(error.Message);
        }
    }

    private static async Task Serve(ServerSettings settings)
    {
        await using LocalServers servers = LocalServers.Start(settings);
        Console.WriteLine($"login {servers.LoginAddress}");
        Console.WriteLine($"lobby {servers.LobbyAddress}");
        Console.WriteLine($"content {servers.ContentAddress}");
        _ = Rehearsal.Start(settings);

        var ended = new TaskCompletionSource();
        void End(PosixSignalContext context)
        {
            context.Cancel = true; // close the file first
            ended.TrySetResult();
        }

        using PosixSignalRegistration interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using PosixSignalRegistration terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        await ended.Task;
    }
}
