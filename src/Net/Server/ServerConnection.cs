using System.Buffers;
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;

namespace Zentor.Networking;

/// <summary>
/// A server's end of one connection: take a request, answer it, take the next. Answers find their calls by type and order
/// alone, so a request is answered before the next one is read.
/// </summary>
/// <param name="socket">The accepted connection; it ends with this object.</param>
/// <param name="store">Its schemas are used to read and write player state. Never the client's store.</param>
public sealed class ServerConnection(Socket socket, CoreObjectManager store) : IDisposable
{
    private readonly FrameReader _frames = new(socket, store);
    private readonly ArrayBufferWriter<byte> _answer = new(4096);
    private readonly WireWriter _writer = new(store);

    /// <summary>The machine at the other end, or several behind one router; null for the server's own.</summary>
    public IPAddress? Caller { get; } = socket is { RemoteEndPoint: IPEndPoint there, LocalEndPoint: IPEndPoint here }
        && !there.Address.Equals(here.Address) ? there.Address : null;

    /// <summary>The event id of the request that is being served.</summary>
    public int RequestID => _frames.ID;

    /// <summary>How many have been sent, or at least begun.</summary>
    public int Answers { get; private set; }

    /// <summary>Requests that weren't understood. Only the first is logged: a broken client may send a million a second.</summary>
    internal int Faults { get; set; }

    /// <summary>Waits for the next request. False when the peer has gone.</summary>
    public ValueTask<bool> NextAsync(CancellationToken token = default) => _frames.NextAsync(token);

    /// <summary>Reads the present request. A body that doesn't hold one throws, and the connection can go on.</summary>
    public T Read<T>()
    {
        WireCodec<T>.Read(_frames.Body, out T request);
        return request;
    }

    /// <summary>Answers the present request. Only player information may be answered more than once.</summary>
    public async ValueTask AnswerAsync<T>(T ack, CancellationToken token = default)
    {
        _answer.ResetWrittenCount();
        _answer.GetSpan(Frame.HeaderSize);
        _answer.Advance(Frame.HeaderSize);
        _writer.Open(_answer);
        WireCodec<T>.Write(_writer, ack);
        _writer.Close();

        int length = _answer.WrittenCount - Frame.HeaderSize;
        if (length > Frame.MaxBody)
            throw new InvalidDataException($"{typeof(T).Name} takes {length} bytes, a frame holds {Frame.MaxBody}");
        Answers++;
        Frame.WriteHeader(MemoryMarshal.AsMemory(_answer.WrittenMemory).Span, RequestID + 1, length);
        for (ReadOnlyMemory<byte> left = _answer.WrittenMemory; !left.IsEmpty;)
            left = left[await socket.SendAsync(left, token)..];
    }

    public void Dispose() => socket.Dispose();
}
