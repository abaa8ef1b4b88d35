using System.Buffers.Binary;
using System.Net.Sockets;
using System.Runtime.CompilerServices;

namespace Zentor.Networking;

/// <summary>
/// Cuts what a socket receives into frames. It takes all the bytes that are there at once: each wait costs the client a
/// picture frame, as it resumes on the main thread.
/// </summary>
internal sealed class FrameReader(Socket socket, CoreObjectManager store)
{
    /// <summary>A peer that sends nothing else would keep the thread busy for ever.</summary>
    private const int MostEmptyFrames = 10_000;

    private readonly byte[] _buffer = new byte[sizeof(ushort) + ushort.MaxValue];
    private readonly WireReader _body = new(store);
    private int _next;
    private int _end;
    private int _bodyStart;
    private int _emptyFrames;

    /// <summary>The event id, with its sign.</summary>
    public int ID { get; private set; }

    /// <summary>The present frame's body, from its start.</summary>
    public WireReader Body
    {
        get
        {
            _body.Open(_buffer, _bodyStart, _next - _bodyStart);
            return _body;
        }
    }

    /// <summary>False when the peer has closed the connection, if need be in the middle of a frame.</summary>
    [AsyncMethodBuilder(typeof(PoolingAsyncValueTaskMethodBuilder<>))]
    public async ValueTask<bool> NextAsync(CancellationToken token)
    {
        while (!TryNext())
        {
            _buffer.AsSpan(_next, _end - _next).CopyTo(_buffer);
            _end -= _next;
            _next = 0;
            int received = await socket.ReceiveAsync(_buffer.AsMemory(_end), token);
            if (received == 0)
                return false;
            _end += received;
        }

        return true;
    }

    private bool TryNext()
    {
        while (_end - _next >= sizeof(ushort))
        {
            int length = BinaryPrimitives.ReadUInt16LittleEndian(_buffer.AsSpan(_next));
            int start = _next + sizeof(ushort);
            if (_end - start < length)
                return false;
            _next = start + length;
            if (length < sizeof(short)) // too short to hold an event id
            {
                if (++_emptyFrames > MostEmptyFrames)
                    throw new InvalidDataException("nothing but empty frames");
                continue;
            }

            _emptyFrames = 0;
            ID = BinaryPrimitives.ReadInt16LittleEndian(_buffer.AsSpan(start));
            _bodyStart = start + sizeof(short);
            return true;
        }

        return false;
    }
}
