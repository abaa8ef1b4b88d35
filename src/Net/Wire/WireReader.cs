using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Zentor.Networking;

/// <summary>Reads little-endian values from the body of one frame and never past its end.</summary>
/// <param name="store">Its schemas are used to read player state, and sync blocks are applied to it.</param>
public sealed class WireReader(CoreObjectManager store)
{
    private byte[] _buffer = [];
    private int _position;
    private int _end;

    public WireReader(CoreObjectManager store, byte[] bytes) : this(store) => Open(bytes, 0, bytes.Length);

    public CoreObjectManager Store { get; } = store;

    public int BytesLeft => _end - _position;

    public void Open(byte[] buffer, int start, int length)
    {
        _buffer = buffer;
        _position = start;
        _end = start + length;
    }

    public ReadOnlySpan<byte> ReadSpan(int count)
    {
        if ((uint)count > (uint)(_end - _position))
            ThrowTooShort(count);
        var span = new ReadOnlySpan<byte>(_buffer, _position, count);
        _position += count;
        return span;
    }

    /// <summary>The UTF-8 of a text, after its count.</summary>
    internal ReadOnlySpan<byte> ReadStringBytes()
    {
        int count = Read<ushort>();
        if (count > _end - _position)
            ThrowTooMany(count, "bytes of text");
        var bytes = new ReadOnlySpan<byte>(_buffer, _position, count);
        _position += count;
        return bytes;
    }

    // WireCodec finds the following methods by the names of their types, so keep those that seem unused.

    public byte ReadByte() => Read<byte>();

    /// <summary>Any byte but 0 is true.</summary>
    public bool ReadBoolean() => Read<byte>() != 0;

    public short ReadInt16() => Read<short>();

    public ushort ReadUInt16() => Read<ushort>();

    public int ReadInt32() => Read<int>();

    public uint ReadUInt32() => Read<uint>();

    public long ReadInt64() => Read<long>();

    public double ReadDouble() => Read<double>();

    /// <summary>
    /// A count that the peer chose. Unchecked, a damaged frame would make us reserve gigabytes.
    /// </summary>
    /// <param name="leastSize">The fewest bytes that one element takes.</param>
    public int ReadCount(int leastSize)
    {
        int count = Read<int>();
        if (count < 0 || (long)count * leastSize > BytesLeft)
            ThrowTooMany(count, "elements");
        return count;
    }

    /// <summary>The bytes that haven't been read yet.</summary>
    internal ReadOnlySpan<byte> Rest => new(_buffer, _position, _end - _position);

    /// <summary>Skips bytes of <see cref="Rest"/>.</summary>
    internal void Skip(int count) => _position += count;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private T Read<T>() where T : unmanaged
    {
        int position = _position;
        if (_end - position < Unsafe.SizeOf<T>())
            ThrowTooShort(Unsafe.SizeOf<T>());
        _position = position + Unsafe.SizeOf<T>();
        return Unsafe.ReadUnaligned<T>(ref _buffer[position]);
    }

    // Apart from the readers, so that they stay small enough to be inlined.
    [DoesNotReturn]
    private void ThrowTooMany(int count, string what) => throw new FormatException($"{count} {what} announced, {BytesLeft} bytes left");

    [DoesNotReturn]
    private void ThrowTooShort(int wanted) => throw new EndOfStreamException($"{wanted} bytes wanted, {BytesLeft} left");
}
