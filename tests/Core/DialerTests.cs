/*
 * Checks that Dialer gets through to a listening address although others in its list stay silent
 * or refuse, using loopback addresses that share one port.
 */
using System.Net;
using System.Net.Sockets;

namespace Zentor.Core.Tests;

public sealed class DialerTests
{
    private static readonly IPAddress _silent = IPAddress.Parse("127.0.0.2"), _refusing = IPAddress.Parse("127.0.0.3");

    [Fact]
    public async Task Address_that_never_answers_holds_nobody_up()
    {
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        int port = ((IPEndPoint)server.LocalEndpoint).Port;
        // Dialer takes one port for all addresses, so the deaf listener must use the one the
        // system picked for the server.
        using var deaf = new TcpListener(_silent, port);
        // With no room for waiting connections and nobody accepting, the single client below fills
        // the queue.
        deaf.Start(0);
        using var only = new TcpClient();
        await only.ConnectAsync(_silent, port); // whoever comes next gets no answer

        using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(30)); // the system itself would wait for two minutes
        using Socket socket = await Dialer.ConnectAsync([_silent, _refusing, IPAddress.Loopback], port, limit.Token);

        Assert.Equal(server.LocalEndpoint, socket.RemoteEndPoint);
        // If every address refuses, the socket's own error must come out, not a cancellation.
        await Assert.ThrowsAsync<SocketException>(() => Dialer.ConnectAsync([_refusing, _refusing], port, limit.Token));
    }
}
