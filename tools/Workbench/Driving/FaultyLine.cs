using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Zentor.Workbench.Driving;

/// <summary>A proxy between client and server, with which tests change, lose and delay frames. Runs off the main thread.</summary>
public sealed class FaultyLine : IDisposable
{
    /// <summary>
    /// Called for each frame. It returns the body to send on, or null to lose the frame; an exception cuts the connection.
    /// </summary>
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

    /// <summary>Cuts the connection at the answer to the next request, which the server has then carried out.</summary>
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

    /// <summary>Sends a frame to the client that no server has sent.</summary>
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
            // Client, server or test has ended the connection.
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
