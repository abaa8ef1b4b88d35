using System.Net;
using System.Net.Sockets;
using Zentor.Core;

namespace Zentor.Networking;

/// <summary>Accepts connections and serves each one on its own, away from the main thread.</summary>
public sealed class ServerListener : IAsyncDisposable
{
    /// <summary>
    /// Connections from another address, which several machines may share. A game has one; hundreds would keep everybody else waiting.
    /// </summary>
    private const int MostEach = 50;

    /// <summary>
    /// Silent seconds after which a peer is asked whether it is still there, and between two questions. Otherwise a closed laptop would keep
    /// its connection for two hours, and others behind the same router would find no place.
    /// </summary>
    private const int Silence = 60, Insistence = 5;

    private static readonly TimeSpan _pause = TimeSpan.FromMilliseconds(100);

    private readonly TcpListener _listener;
    private readonly CancellationTokenSource _closing = new();
    private readonly Dictionary<Task, IPAddress> _served = [];
    private readonly Task _accepting;

    /// <param name="store">Its schemas are used to read and write player state.</param>
    /// <param name="serve">Serves one connection to its end.</param>
    /// <param name="at">Address and port to listen on, port 0 for any free one. Null for this machine alone.</param>
    /// <exception cref="IOException">Another program uses the port, or the address isn't this machine's.</exception>
    public ServerListener(CoreObjectManager store, Func<ServerConnection, CancellationToken, Task> serve, IPEndPoint? at = null)
    {
        at ??= new IPEndPoint(IPAddress.Loopback, 0);
        _listener = new TcpListener(at);
        try
        {
            _listener.Start();
        }
        catch (SocketException error)
        {
            throw new IOException($"tcp://{at} can't be used: {error.Message}", error);
        }

        Address = $"tcp://{_listener.LocalEndpoint}";
        _accepting = Task.Run(() => AcceptAsync(store, serve));
    }

    /// <summary>"tcp://127.0.0.1:9000": the number and no name, which might lead elsewhere.</summary>
    public string Address { get; }

    /// <summary>Ends all connections and waits until the last one has been left.</summary>
    public async ValueTask DisposeAsync()
    {
        await _closing.CancelAsync();
        _listener.Stop();
        await _accepting;
        Task[] served;
        lock (_served)
            served = [.. _served.Keys];
        await Task.WhenAll(served);
    }

    private async Task AcceptAsync(CoreObjectManager store, Func<ServerConnection, CancellationToken, Task> serve)
    {
        while (!_closing.IsCancellationRequested)
        {
            try
            {
                Socket socket = await _listener.AcceptSocketAsync(_closing.Token);
                IPAddress peer = ((IPEndPoint)socket.RemoteEndPoint!).Address;
                if (!peer.Equals(((IPEndPoint)socket.LocalEndPoint!).Address) && IsFull(peer))
                {
                    socket.Dispose();
                    continue;
                }

                socket.NoDelay = true;
                socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true); // a peer may vanish without a word
                socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, Silence);
                socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, Insistence);
                Task served = Task.Run(() => ServeAsync(new ServerConnection(socket, store), serve));
                lock (_served)
                    _served.Add(served, peer);
                _ = served.ContinueWith(Forget, TaskScheduler.Default);
            }
            catch (SocketException)
            {
                // Closing, a peer that left before it was accepted, or no more sockets: then it fails again at once, until one is free.
                await Task.WhenAny(Task.Delay(_pause, _closing.Token));
            }
            catch (Exception error) when (error is OperationCanceledException or InvalidOperationException)
            {
                // Closing. The listener may have stopped just before it was asked for the next one.
            }
        }
    }

    private bool IsFull(IPAddress peer)
    {
        lock (_served)
            return _served.Values.Count(peer.Equals) >= MostEach;
    }

    private async Task ServeAsync(ServerConnection connection, Func<ServerConnection, CancellationToken, Task> serve)
    {
        using (connection)
        {
            try
            {
                await serve(connection, _closing.Token);
            }
            catch (Exception error) when (error is OperationCanceledException or SocketException or ObjectDisposedException)
            {
                // The peer has gone, or the server closes.
            }
            catch (Exception error)
            {
                Log.Error(error, "A connection ended");
            }
        }
    }

    private void Forget(Task served)
    {
        lock (_served)
            _served.Remove(served);
    }
}
