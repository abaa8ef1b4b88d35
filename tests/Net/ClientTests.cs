/*
 * Runs a ZentorClient over a Channel against two kinds of peer: SmallServer, which answers as a
 * game server does, and RawPeer, which sends the bytes a test spells out. The tests run inside
 * MainThread.Run, so what follows an await continues on the thread that started the test. The
 * usual order is peer, channel, client, connect, and only then calls. RawPeer answers nothing by
 * itself, so the test decides when and how a call ends.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using Zentor.Core;

namespace Zentor.Networking.Tests;

public sealed class ClientTests
{
    private static readonly TimeSpan _limit = TimeSpan.FromSeconds(60);
    private static readonly NetHeader _header = new(103, 0, "");

    /// <summary>
    /// xUnit makes a new instance of the class for each test, so tests don't share stored objects.
    /// </summary>
    private readonly CoreObjectManager _store = Stores.New();

    [Fact]
    public void Player_logs_in_gets_the_state_in_parts_and_buys() => MainThread.Run(async () =>
    {
        int mainThread = Environment.CurrentManagedThreadId;
        await using var server = new SmallServer();
        using var channel = new Channel(server.Address, _store);
        using var client = new ZentorClient(channel);
        await channel.ConnectAsync(_limit, _limit);

        Assert.Equal(RESULT.ERROR_UNAUTHORIZED, (await client.GetPlayerInfo(new(_header, 0, 0, ""))).Result.ResponseCode);
        NetLoginAck login = await client.GameLogin(new(_header, "code", "", "", false));
        Assert.Equal((SmallServer.PlayerNumber, SmallServer.ServerTime), (login.AccId, login.Result.ServerTS));

        // The answer to this call is the first part, hence parts = 1; the others come through the
        // stream as long as the code is ERROR_WAIT_FOR_MORE. The range below asks for at least two
        // of them.
        NetGetPlayerInfoAck info = await client.GetPlayerInfo(new(_header, login.AccId, 0, ""));
        IAsyncStreamReader<NetGetPlayerInfoAck> more = client.GetPlayerInfoStreaming();
        int parts = 1;
        for (; info.Result.ResponseCode == RESULT.ERROR_WAIT_FOR_MORE; parts++)
        {
            Assert.True(await more.MoveNextAsync());
            info = more.Current;
        }

        Assert.InRange(parts, 3, 20);
        Assert.Equal(RESULT.SUCCEED, info.Result.ResponseCode);
        Account account = _store.getCoreObject<Account>("Account", login.AccId)!;
        Assert.Equal(("Čáp", 100), (account.PlayerName, account.Coin));
        Assert.All(account.AirplaneBackpack!, id => Assert.IsType<AirplaneEntity>(_store.getCoreObject(id)));

        // Listens only after the state has come, so the list holds what the purchase changes and
        // nothing of the loading.
        var heard = new List<string>();
        account.FieldChanged += (_, name, old) => heard.Add($"{name}: {old} to {account.Coin}");
        NetBuyShopItemAck bought = await client.BuyShopItem(new(_header, 1, 50, 30));
        Assert.Equal(["Coin: 100 to 70"], heard); // before the call came back
        Assert.Equal([new RewardItem(new CoreID("Item", 50), 30)], bought.Rewards);
        Assert.Equal(mainThread, Environment.CurrentManagedThreadId);

        // Thirty items took 30 coins, so 70 are left and 71 items cost one too many.
        Assert.Equal(RESULT.ERROR_SHOP_COST_NOT_ENOUGH, (await client.BuyShopItem(new(_header, 1, 50, 71))).Result.ResponseCode);
        Assert.Empty((await client.GetShops(new(_header, true, 0))).Shops); // has no handler
        await client.Ping(new());
    });

    [Fact]
    public void Answer_that_cannot_be_read_fails_its_call_alone() => MainThread.Run(async () =>
    {
        using var peer = new RawPeer();
        using var channel = new Channel(peer.Address, _store);
        using var client = new ZentorClient(channel);
        var errors = new List<int>();
        client.ParseError += (id, _) => errors.Add(id);
        await channel.ConnectAsync(_limit, _limit);

        var log = new ConcurrentQueue<string>();
        void Note(LogLevel level, string text) => log.Enqueue(text);
        Log.Written += Note;

        // Two calls of one kind are open, and an answer doesn't say which it belongs to: the first
        // frame 206 goes to the first call, the next to the second.
        Task<NetStageEnterAck> first = client.StageEnter(new(_header, 1, 0, 0)), second = client.StageEnter(new(_header, 2, 0, 0));
        Task<NetGetServerTimestampAck> time = client.GetServerTimestamp(new());
        // A frame is a length of two bytes, low byte first, then the event id and the fields; the
        // length counts the id but not itself. So 0300 CE00 00 is frame 206 with a single byte of
        // fields, and 1C00 announces 28 bytes, whose fields begin with the code 6.
        await peer.SendAsync(
            "0200 E903",          // an answer without a request
            "0000",               // an empty frame
            "0100 FF",            // too short for an event id
            "0200 FFFF",          // an unknown id
            "0200 CD00",          // a request coming back
            "0300 CE00 00",       // the first answer, cut
            "1C00 CE00 06000000 00000000 0000 0100000000000000 00000000 00000000 FF"); // the second, with a byte too many

        await Assert.ThrowsAsync<EndOfStreamException>(() => first);
        Assert.Equal(RESULT.ERROR_NID_NOPAIR, (await second).Result.ResponseCode);
        Log.Written -= Note;
        Assert.Equal([206], errors);
        Assert.Contains("ZentorClient has no call whose answer is frame 205", log);
        // The peer sends nothing after this Ping. It is complete at once because an answer that
        // comes before its request is kept for it: frame 1001, the first in the list.
        Assert.True(client.Ping(new()).IsCompleted);
        Assert.True(channel.Connected && !time.IsCompleted);
    });

    [Fact]
    public void Empty_frames_without_end_are_a_lost_connection() => MainThread.Run(async () =>
    {
        using var peer = new RawPeer();
        using var channel = new Channel(peer.Address, _store);
        using var client = new ZentorClient(channel);
        await channel.ConnectAsync(_limit, _limit);
        Task ping = client.Ping(new());
        // Two digits make a byte, so these are 50,000 zero bytes, or 25,000 frames of length 0. A
        // single one does no harm, as the test above shows. If the ping stayed open, the wait
        // would end in a TimeoutException and fail the test.
        await peer.SendAsync(new string('0', 100_000));
        await Assert.ThrowsAsync<TaskCanceledException>(() => ping.WaitAsync(_limit));
    });

    [Fact]
    public void Lost_connection_cancels_every_call() => MainThread.Run(async () =>
    {
        using var peer = new RawPeer();
        using var channel = new Channel(peer.Address, _store);
        using var client = new ZentorClient(channel);
        await channel.ConnectAsync(_limit, _limit);
        Task[] waiting =
            [client.Ping(new()), client.GetPlayerInfo(new(_header, 0, 0, "")), client.GetPlayerInfoStreaming().MoveNextAsync()];

        // Announces five bytes but sends only the two of the id, so the client is waiting for the
        // rest when the connection ends.
        await peer.SendAsync("0500 CA00"); // then it leaves within the frame
        peer.Dispose();

        foreach (Task call in waiting)
            await Assert.ThrowsAnyAsync<OperationCanceledException>(() => call);
        // The call itself throws and returns no task, so there is nothing to await.
        Assert.Equal("connection not available", Assert.Throws<InvalidOperationException>(() => { _ = client.Ping(new()); }).Message);
    });

    [Fact]
    public void Peer_that_does_not_read_holds_nobody_up() => MainThread.Run(async () =>
    {
        using var peer = new RawPeer();
        using var channel = new Channel(peer.Address, _store);
        using var client = new ZentorClient(channel);
        await channel.ConnectAsync(_limit, _limit);

        string prefs = new('x', 60_000);
        // About 18 MB that the peer leaves unread. The calls must return all the same, so they
        // can't wait for the socket.
        Task[] waiting = [.. Enumerable.Range(0, 300).Select(_ => client.SetPrefs(new(_header, "", prefs)))];
        // Either text fits alone, but 120,000 bytes are more than a length of two bytes can say.
        Assert.Equal("packet over limit size",
            Assert.Throws<InvalidDataException>(() => { _ = client.SetPrefs(new(_header, prefs, prefs)); }).Message);
        channel.Dispose();
        channel.Dispose();

        Assert.All(waiting, call => Assert.True(call.IsCanceled));
    });

    [Fact]
    public void Largest_frame_arrives_whole() => MainThread.Run(async () =>
    {
        using var peer = new RawPeer();
        using var channel = new Channel(peer.Address, _store);
        await channel.ConnectAsync(_limit, _limit);
        var stream = new MemoryStream();
        stream.Write(new byte[65_532]);

        // 65,532 bytes and two for the id make 65,534, which is FEFF with the low byte first; of
        // the id FFFF is left. With the length itself the frame has 65,536 bytes.
        channel.Send(0x1FFFF, stream); // only 16 bits of the id travel

        byte[] received = await peer.ReceiveAsync(65_536);
        Assert.Equal("FEFFFFFF", Convert.ToHexString(received[..4]));
        // Send takes over the stream and closes it once sent, which may be a moment after the last
        // byte has arrived.
        Assert.True(SpinWait.SpinUntil(() => !stream.CanRead, _limit), "the sender keeps what it has sent");
    });

    [Fact]
    public void Refused_connection_is_an_error_and_a_closed_channel_stays_closed() => MainThread.Run(async () =>
    {
        using var taken = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        taken.Bind(new IPEndPoint(IPAddress.Loopback, 0)); // reserves a port on which nothing listens
        var channel = new Channel($"tcp://{taken.LocalEndPoint}", _store);
        await Assert.ThrowsAsync<SocketException>(() => channel.ConnectAsync(_limit, _limit));
        Assert.False(channel.Connected);
        channel.Dispose();
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => channel.ConnectAsync(_limit, _limit));
    });

    /// <summary>Accepts one connection and speaks in plain bytes.</summary>
    private sealed class RawPeer : IDisposable
    {
        private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
        private readonly Task<Socket> _accepted;

        public RawPeer()
        {
            _listener.Start();
            Address = $"tcp://{_listener.LocalEndpoint}";
            _accepted = _listener.AcceptSocketAsync();
        }

        public string Address { get; }

        public async Task SendAsync(params string[] hex)
        {
            foreach (string bytes in hex)
                await (await _accepted).SendAsync(Convert.FromHexString(bytes.Replace(" ", "")));
        }

        public async Task<byte[]> ReceiveAsync(int count)
        {
            var bytes = new byte[count];
            // The stream doesn't own the socket, so the connection stays open when it is disposed.
            using var stream = new NetworkStream(await _accepted);
            await stream.ReadExactlyAsync(bytes);
            return bytes;
        }

        public void Dispose()
        {
            // May run twice, by hand and through using. If nobody has connected, the accept hasn't
            // succeeded and Result would throw or wait.
            _listener.Dispose();
            if (_accepted.IsCompletedSuccessfully)
                _accepted.Result.Dispose();
        }
    }
}
