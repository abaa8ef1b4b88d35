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
            if (thrown.Exception is SocketException { SocketErrorCode: SocketError.InvalidArgument })
                Interlocked.Increment(ref failures);
        }

        await using var listener = new ServerListener(new CoreObjectManager(), (_, _) => Task.CompletedTask);
        AppDomain.CurrentDomain.FirstChanceException += Count;
        // Fails at once each time, as it does when a program may open no more files.
        var socket = (TcpListener)typeof(ServerListener)
            .GetField("_listener", BindingFlags.NonPublic | BindingFlags.Instance)!.GetValue(listener)!;
        socket.Server.Shutdown(SocketShutdown.Both);
        for (int i = 0; i < 300 && Volatile.Read(ref failures) == 0; i++)
            await Task.Delay(100); // until it has noticed, which takes long on a busy machine
        await Task.Delay(1000);
        AppDomain.CurrentDomain.FirstChanceException -= Count;
        Assert.InRange(failures, 1, 100);
    }
}
