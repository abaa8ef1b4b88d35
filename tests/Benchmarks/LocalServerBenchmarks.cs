/*
 * Times a player's requests against local servers that work in a temporary folder. Setup starts
 * them, fetches a device code for one user and logs in; Change then stores a preference over the
 * open connection, while Login drops that connection and goes through the whole entry again. Enter
 * is that entry: member login at the login server, then game login and player info at the lobby.
 * It hands over the new connection only if the last answer succeeded.
 */
using System.Text.Json;
using BenchmarkDotNet.Attributes;
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server;

namespace Zentor.Benchmarks;

/// <summary>
/// Waiting times on this machine. Limits: 2 ms at the median for a change, which is on disk before the answer, and 200 ms from
/// the device code to a loaded account.
/// </summary>
public class LocalServerBenchmarks
{
    private static readonly TimeSpan _limit = TimeSpan.FromSeconds(5);
    private static readonly NetHeader _header = new(103, 0, "");

    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-benchmark-").FullName;
    private LocalServers _servers = null!;
    private string _code = "";
    private Connection _player = null!;
    private int _count;

    [GlobalSetup]
    public async Task Setup()
    {
        _servers = LocalServers.Start(_folder, DocumentBuilder.Build(DocumentBuilder.FindSources()));
        using var channel = new Channel(_servers.LoginAddress, new CoreObjectManager());
        using var client = new ZentorLoginClient(channel);
        await channel.ConnectAsync(_limit, _limit);
        _code = JsonDocument.Parse((await client.GetRCode(new(103, 0, """{"uid":"bench"}"""))).Result.JsonData).RootElement
            .GetProperty("rcode").GetString()!;
        _player = await Enter();
    }

    [GlobalCleanup]
    public async Task Cleanup()
    {
        // The player goes before the servers, and the folder last, when the servers have stopped
        // using it.
        _player.Dispose();
        await _servers.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    [Benchmark]
    public async Task Change()
    {
        // The counter makes each value new, so each call asks for a real change.
        NetSetPrefsAck ack = await _player.Client.SetPrefs(new(_header, "count", $"{_count++}"));
        if (ack.Result.ResponseCode != RESULT.SUCCEED)
            throw new InvalidOperationException($"{ack.Result.ResponseCode}");
    }

    [Benchmark]
    public async Task Login()
    {
        // The old connection is closed first, so its closing is part of the measured time.
        _player.Dispose();
        _player = await Enter();
    }

    private async Task<Connection> Enter()
    {
        // Both are closed before the lobby is entered, which gets a connection with a store of its
        // own.
        using (var channel = new Channel(_servers.LoginAddress, new CoreObjectManager()))
        using (var client = new ZentorLoginClient(channel))
        {
            await channel.ConnectAsync(_limit, _limit);
            await client.MemberLogin(new(103, 0, $$"""{"rcode":"{{_code}}","uid":"bench"}"""));
        }

        var player = new Connection(_servers.LobbyAddress);
        await player.Channel.ConnectAsync(_limit, _limit);
        NetLoginAck login = await player.Client.GameLogin(new(_header, _code, "bench", "", false));
        NetGetPlayerInfoAck info = await player.Client.GetPlayerInfo(new(_header, login.AccId, 0, ""));
        return info.Result.ResponseCode == RESULT.SUCCEED ? player : throw new InvalidOperationException($"{info.Result.ResponseCode}");
    }

    private sealed class Connection : IDisposable
    {
        /// <summary>
        /// The store gets its factory and its object definitions before the channel is built on it.
        /// </summary>
        public Connection(string address)
        {
            var store = new CoreObjectManager();
            store.MigrateFactory<MigrateCoreObject>();
            store.loadBinary(CoreObjectFile.Build());
            Channel = new Channel(address, store);
            Client = new ZentorClient(Channel);
        }

        public Channel Channel { get; }

        public ZentorClient Client { get; }

        public void Dispose()
        {
            Client.Dispose();
            Channel.Dispose();
        }
    }
}
