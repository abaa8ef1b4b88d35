using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Zentor.Workbench.Driving;

/// <summary>Lies between client and server and does to each frame what a test wants. Runs off the main thread.</summary>
public sealed class FaultyLine : IDisposable
{
    /// <summary>Looks at a frame: what it gives back goes on in its place, null loses it, an exception cuts the connection.</summary>
    public delegate byte[]? Meddler(int id, byte[] body);

    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly ConcurrentDictionary<TcpClient, int> _open = new();
    private readonly Uri _server;

    public FaultyLine(string server)
    {
        _server = new Uri(server);
        _listener.Start();
        _ = Task.Run(Accept);
    }

    public string Address => $"tcp://{_listener.LocalEndpoint}";

    public Meddler Request { get; set; } = (_, body) => body;

    public Meddler Answer { get; set; } = (_, body) => body;

    /// <summary>Ids of all requests that have come by.</summary>
    public ConcurrentQueue<int> Seen { get; } = new();

    /// <summary>New connections end at once.</summary>
    public bool IsDown { get; set; }

    /// <summary>The server does what the next request asks, but the line breaks before its answer arrives, or right after.</summary>
    public void CutAtNextAnswer(bool arrives)
    {
        Meddler before = Answer;
        Answer = (id, body) =>
        {
            Answer = before;
            if (arrives)
                Send(id, body);
            throw new IOException("cut");
        };
    }

    public void Cut()
    {
        foreach (TcpClient client in _open.Keys)
            client.Dispose();
    }

    /// <summary>Sends the client something out of turn.</summary>
    public void Send(int id, byte[] body)
    {
        foreach (TcpClient client in _open.Keys)
            Write(client.GetStream(), id, body).Wait();
    }

    public void Dispose()
    {
        IsDown = true;
        _listener.Stop();
        Cut();
    }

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
            if (IsDown)
                return;
            _open[client] = 0;
            await server.ConnectAsync(_server.Host, _server.Port);
            await Task.WhenAny(
                Pump(client, server, (id, body) =>
                {
                    Seen.Enqueue(id);
                    return Request(id, body);
                }),
                Pump(server, client, (id, body) => Answer(id, body)));
            _open.TryRemove(client, out _);
        }
    }

    private static async Task Pump(TcpClient from, TcpClient to, Meddler meddler)
    {
        try
        {
            byte[] header = new byte[4];
            while (true)
            {
                await from.GetStream().ReadExactlyAsync(header);
                byte[] body = new byte[BinaryPrimitives.ReadUInt16LittleEndian(header) - 2];
                await from.GetStream().ReadExactlyAsync(body);
                int id = BinaryPrimitives.ReadInt16LittleEndian(header.AsSpan(2));
                if (meddler(id, body) is { } passed)
                    await Write(to.GetStream(), id, passed);
            }
        }
        catch (Exception)
        {
            // One of the three has had enough.
        }
    }

    private static async Task Write(NetworkStream stream, int id, byte[] body)
    {
        byte[] frame = new byte[4 + body.Length];
        BinaryPrimitives.WriteUInt16LittleEndian(frame, (ushort)(2 + body.Length));
        BinaryPrimitives.WriteInt16LittleEndian(frame.AsSpan(2), (short)id);
        body.CopyTo(frame, 4);
        await stream.WriteAsync(frame);
    }
}
