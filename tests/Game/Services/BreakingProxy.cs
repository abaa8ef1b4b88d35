/*
 * Passes bytes between clients and a real server until the budget in Left is spent, then closes
 * the connection. Accept runs in the background and gives each client a Serve of its own, which
 * copies the answers while Ask forwards the requests. All connections draw on the same Left, so
 * once it is used up, new ones are accepted and closed without an answer until a test raises it.
 */
using System.Net;
using System.Net.Sockets;

namespace Zentor.Game.Tests;

/// <summary>Stands before a server and cuts every connection after some bytes of its answers.</summary>
public sealed class BreakingProxy : IDisposable
{
    /// <summary>
    /// Port 0 lets the system choose a free port, which Address reads after the start.
    /// </summary>
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly Uri _server;

    public BreakingProxy(string server)
    {
        _server = new Uri(server);
        _listener.Start();
        _ = Task.Run(Accept);
    }

    public string Address => $"http://{_listener.LocalEndpoint}";

    /// <summary>Bytes that still pass, over all connections.</summary>
    public long Left { get; set; } = long.MaxValue;

    /// <summary>
    /// Makes the pending accept throw, which is how the loop in Accept ends.
    /// </summary>
    public void Dispose() => _listener.Stop();

    private async Task Accept()
    {
        try
        {
            while (true)
            {
                TcpClient client = await _listener.AcceptTcpClientAsync();
                _ = Task.Run(() => Serve(client));
            }
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
        }
    }

    private async Task Serve(TcpClient client)
    {
        using (client)
        using (var server = new TcpClient())
        {
            try
            {
                await server.ConnectAsync(_server.Host, _server.Port);
                // Not awaited, since it reads until the client closes; the answers have to flow
                // meanwhile.
                Task asked = Ask(client.GetStream(), server.GetStream());
                byte[] buffer = new byte[16 << 10];
                while (Left > 0 && await server.GetStream().ReadAsync(buffer) is var count and > 0)
                {
                    // With 100 left and 16384 read, 100 bytes pass and Left falls to -16284, which
                    // ends the loop.
                    await client.GetStream().WriteAsync(buffer.AsMemory(0, (int)Math.Min(count, Left)));
                    Left -= count;
                }
            }
            catch (IOException)
            {
            }
        }
    }

    /// <summary>The server accepts only its own address as host.</summary>
    private async Task Ask(NetworkStream client, NetworkStream server)
    {
        using var reader = new StreamReader(client, leaveOpen: true);
        // ReadLine takes the line ends off, so they are put back, also for the empty line that
        // closes the headers.
        while (await reader.ReadLineAsync() is { } line)
            await server.WriteAsync(
                System.Text.Encoding.ASCII.GetBytes((line.StartsWith("Host:") ? $"Host: {_server.Authority}" : line) + "\r\n"));
    }
}
