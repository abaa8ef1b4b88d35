using System.Net;
using System.Net.Sockets;
using System.Reflection;
using System.Runtime.ExceptionServices;

namespace Zentor.Networking.Tests;

public sealed class ServerListenerTests
{
    [Fact]
    public async Task Server_that_can_accept_nobody_waits_a_moment_before_it_tries_again()
    {
        int failures = 0;
        void Count(object? sender, FirstChanceExceptionEventArgs thrown)
        {
            // The event reports exceptions of the whole process, so other tests' errors have to be
            // left out.
            if (thrown.Exception is SocketException { SocketErrorCode: SocketError.InvalidArgument })
                Interlocked.Increment(ref failures);
        }

        await using var listener = new ServerListener(new CoreObjectManager(), (_, _) => Task.CompletedTask);
        AppDomain.CurrentDomain.FirstChanceException += Count;
        // Fails at once each time, as it does when a program may open no more files.
        var socket = (TcpListener)typeof(ServerListener)
            .GetField("_listener", BindingFlags.NonPublic | BindingFlags.Instance)!.GetValue(listener)!;
        // Accepting on a listening socket that is shut down fails with InvalidArgument. The field
        // is looked up by name, so renaming _listener breaks this test only when it runs.
        socket.Server.Shutdown(SocketShutdown.Both);
        for (int i = 0; i < 300 && Volatile.Read(ref failures) == 0; i++)
            await Task.Delay(100); // until it has noticed, which takes long on a busy machine
        await Task.Delay(1000);
        AppDomain.CurrentDomain.FirstChanceException -= Count;
        // Counts about a second of tries; without a pause there would be far more than 100.
        Assert.InRange(failures, 1, 100);
    }

    [Fact]
    public async Task Hundreds_of_connections_from_one_address_keep_nobody_else_waiting()
    {
        var heard = new TaskCompletionSource();
        await using var listener = new ServerListener(new CoreObjectManager(), async (connection, token) =>
        {
            if (await connection.NextAsync(token))
                heard.SetResult();
        });
        Socket[] crowd = [.. Enumerable.Range(0, 200).Select(_ => Connect("127.0.0.9"))];
        // None of the crowd sends anything, so those let in stay open. At least half are turned
        // away, but not all.
        Assert.True(SpinWait.SpinUntil(() => crowd.Count(IsClosed) >= 100, TimeSpan.FromMinutes(1)));
        Assert.Contains(crowd, one => !IsClosed(one));
        using Socket other = Connect("127.0.0.10");
        other.Send([2, 0, 1, 0]);
        await heard.Task.WaitAsync(TimeSpan.FromMinutes(1));
        Array.ForEach(crowd, one => one.Dispose());

        Socket Connect(string from)
        {
            var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
            socket.Bind(new IPEndPoint(IPAddress.Parse(from), 0));
            socket.Connect(IPEndPoint.Parse(listener.Address["tcp://".Length..]));
            return socket;
        }

        // The handler above sends nothing, so a socket that can be read has been closed by the
        // server.
        static bool IsClosed(Socket socket) => socket.Poll(0, SelectMode.SelectRead);
    }

    [Fact]
    public async Task Browser_is_left_before_a_web_page_can_have_requests_sent()
    {
        await using var server = new SmallServer();
        using var browser = new Socket(SocketType.Stream, ProtocolType.Tcp);
        browser.Connect(IPEndPoint.Parse(server.Address["tcp://".Length..]));
        // "PO" read as a length is 80 + 79 * 256 = 20,304. The frame is sent in full, two bytes
        // more, so the server can't just be waiting for its end.
        byte[] sent = new byte[sizeof(ushort) + ('O' << 8 | 'P')]; // a frame begins with its length
        "POST / HTTP/1.1"u8.CopyTo(sent);
        browser.Send(sent);
        // Receiving 0 bytes means that the server has closed the connection.
        Assert.Equal(0, await browser.ReceiveAsync(new byte[1]).WaitAsync(TimeSpan.FromMinutes(1)));
    }

    [Fact]
    public async Task Whoever_sends_without_a_pause_leaves_the_thread_to_others()
    {
        const int Flood = 1000;
        int lines = 0, served = 0;
        var before = new TaskCompletionSource<int>();
        var dispatcher = new RequestDispatcher<int>([], code => new NetResult(code, 0, "", 0), Count, _ => RESULT.SUCCEED);
        TaskScheduler oneThread = new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler;
        using var bothHaveSent = new ManualResetEventSlim();
        // Holds the scheduler until both clients have sent, so that the whole flood is on its way
        // before either is served.
        _ = Task.Factory.StartNew(bothHaveSent.Wait, default, TaskCreationOptions.None, oneThread);
        await using var listener = new ServerListener(new CoreObjectManager(), (connection, token) =>
        {
            int line = lines + 1;
            Task serving = Task.Factory.StartNew(
                () => dispatcher.ServeAsync(line, connection, token), token, TaskCreationOptions.None, oneThread).Unwrap();
            Volatile.Write(ref lines, line);
            return serving;
        });
        byte[] ping = [2, 0, .. BitConverter.GetBytes((short)ServiceCall.All.Single(call => call.Name == "Ping").RequestID)];
        using Socket greedy = Send(Flood), modest = Send(1);
        bothHaveSent.Set();
        // This is how many requests were served before modest's turn. Below 1000, greedy wasn't
        // served to its end first.
        Assert.InRange(await before.Task.WaitAsync(TimeSpan.FromMinutes(1)), 0, Flood - 1);

        NetResult? Count(int line, ServiceCall call)
        {
            if (line == 2)
                before.SetResult(served);
            served++;
            return null;
        }

        Socket Send(int times)
        {
            int known = lines;
            var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
            socket.Connect(IPEndPoint.Parse(listener.Address["tcp://".Length..]));
            socket.Send([.. Enumerable.Repeat(ping, times).SelectMany(frame => frame)]);
            Assert.True(SpinWait.SpinUntil(() => Volatile.Read(ref lines) > known, TimeSpan.FromMinutes(1)));
            return socket;
        }
    }
}
