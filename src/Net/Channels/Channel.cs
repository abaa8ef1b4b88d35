using System.Net.Sockets;
using Zentor.Core;

namespace Zentor.Networking;

/// <summary>
/// One TCP connection to one game server. Frames and signals reach the bound receivers in the synchronisation context in
/// which the channel was connected: in the game on the main thread.
/// </summary>
public sealed class Channel : IDisposable
{
    public delegate void SignalsHandler(ClientSignal signal);

    internal const string TooLong = "packet over limit size";

    /// <summary>Linux's TCP_USER_TIMEOUT.</summary>
    private const int UserTimeout = 18;

    /// <summary>Milliseconds after which a machine that confirms nothing counts as gone: it sleeps, or has lost its network.</summary>
    private const int Silence = 30_000;

    /// <summary>
    /// Seconds between questions to a silent machine whether it is still there: it may have vanished after it took a request. Linux gives
    /// up after <see cref="Silence"/> here, too, so several must fit into it, or a short gap in the Wi-Fi would end the connection.
    /// </summary>
    private const int Insistence = 5;

    private readonly Uri _HostUri;
    private readonly CoreObjectManager _store;
    private readonly CancellationTokenSource _DisposeSource = new();
    private readonly List<IEventReceiver> _EventReceivers = [];
    private FrameSender? _Client;

    /// <param name="host">"tcp://127.0.0.1:9000"</param>
    /// <param name="store">The store to which the player state in answers is applied; null for the client's own.</param>
    public Channel(string host, CoreObjectManager? store = null)
    {
        _HostUri = new Uri(host);
        _store = store ?? CoreObjectManager.Instance;
    }

    /// <summary>Called after the bound receivers.</summary>
    public SignalsHandler? Signals { get; set; }

    public bool Connected => _Client?.Socket.Connected ?? false;

    /// <summary>True when the last connection led to this machine itself, by any of its addresses.</summary>
    public bool IsToHere { get; private set; }

    /// <param name="receiveTimeout">An option of the socket. The channel itself waits for frames without a limit.</param>
    /// <param name="sendTimeout">An option of the socket.</param>
    public async Task ConnectAsync(TimeSpan receiveTimeout, TimeSpan sendTimeout)
    {
        if (Connected)
            return;

        SetupClient(null);
        Socket socket = await Dialer.ConnectAsync(_HostUri.IdnHost, _HostUri.Port, _DisposeSource.Token);
        IsToHere = Dialer.LeadsHere(socket);
        socket.ReceiveTimeout = (int)receiveTimeout.TotalMilliseconds;
        socket.SendTimeout = (int)sendTimeout.TotalMilliseconds;
        socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, Insistence);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, Insistence);
        if (OperatingSystem.IsLinux()) // by itself it would wait for a quarter of an hour
            socket.SetRawSocketOption((int)SocketOptionLevel.Tcp, UserTimeout, BitConverter.GetBytes(Silence));
        var client = new FrameSender(socket);
        SetupClient(client);
        client.Start();
        BroadcastSignal(ClientSignal.Connected);
        _ = ReceiveAsync(client);
    }

    /// <summary>Queues a frame. The stream belongs to the channel from here on, also when this throws.</summary>
    public void Send(int eventId, MemoryStream strm)
    {
        if (!Connected)
        {
            strm.Dispose();
            throw new InvalidOperationException("connection not available");
        }

        if (strm.Length > Frame.MaxBody)
        {
            strm.Dispose();
            throw new InvalidDataException(TooLong);
        }

        _store.Room = Math.Min(_store.Room + CoreObjectManager.LeastSize + Frame.MaxBody, CoreObjectManager.MostRoom);
        SendOrdered(new RawSendData(eventId, strm));
    }

    public void SendOrdered(RawSendData sendData)
    {
        if (_Client is { } client)
            client.Send(sendData);
        else
            sendData.TakenBack();
    }

    public void Bind(IEventReceiver receiver) => _EventReceivers.Add(receiver);

    public void Unbind(IEventReceiver receiver) => _EventReceivers.Remove(receiver);

    public void Dispose()
    {
        _DisposeSource.Cancel();
        SetupClient(null);
    }

    /// <summary>
    /// Sets the connection and ends the old one. The exchange makes sure that each connection is ended once, also when it breaks
    /// while a new one is set or the channel is disposed.
    /// </summary>
    private void SetupClient(FrameSender? newClient)
    {
        if (_DisposeSource.IsCancellationRequested && newClient is not null)
        {
            newClient.Dispose();
            throw new OperationCanceledException("the channel is closed");
        }

        End(Interlocked.Exchange(ref _Client, newClient));
    }

    private void End(FrameSender? client)
    {
        if (client is null)
            return;
        client.Dispose();
        BroadcastSignal(ClientSignal.Disconnected);
    }

    private void BroadcastSignal(ClientSignal sig)
    {
        for (int i = 0; i < _EventReceivers.Count; i++) // a receiver may unbind itself
            _EventReceivers[i].OnSignal(sig);
        Signals?.Invoke(sig);
    }

    private async Task ReceiveAsync(FrameSender client)
    {
        try
        {
            var frames = new FrameReader(client.Socket, _store);
            while (await frames.NextAsync(_DisposeSource.Token) && _Client == client)
            {
                int size = CoreObjectManager.LeastSize + frames.Body.BytesLeft;
                if (size > _store.Room)
                {
                    Log.Error($"{_HostUri} sends without end");
                    break;
                }

                _store.Room -= size;
                for (int i = 0; i < _EventReceivers.Count; i++)
                    _EventReceivers[i].OnRawEventReceived(new RawEventData(frames.ID, frames.Body));
            }
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException or OperationCanceledException)
        {
            if (_Client == client)
                Log.Warning($"Connection to {_HostUri} lost: {error.Message}");
        }
        catch (Exception error)
        {
            Log.Error(error, $"A receiver of {_HostUri} failed");
        }

        if (Interlocked.CompareExchange(ref _Client, null, client) == client)
            End(client);
    }
}
