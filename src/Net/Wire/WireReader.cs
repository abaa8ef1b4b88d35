using System.Runtime.CompilerServices;

namespace Zentor.Networking;

/// <summary>Reads little-endian values from the body of one frame and never past its end.</summary>
/// <param name="store">The store whose schemas explain player-state objects, and to which sync blocks are applied.</param>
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
            throw new EndOfStreamException($"{count} bytes wanted, {_end - _position} left");
        var span = new ReadOnlySpan<byte>(_buffer, _position, count);
        _position += count;
        return span;
    }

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
            throw new FormatException($"{count} elements announced, {BytesLeft} bytes left");
        return count;
    }

    /// <summary>Goes past these bytes if they come next.</summary>
    internal bool TrySkip(ReadOnlySpan<byte> expected)
    {
        if (!new ReadOnlySpan<byte>(_buffer, _position, _end - _position).StartsWith(expected))
            return false;
        _position += expected.Length;
        return true;
    }

    /// <summary>A number or flag as a <see cref="CoreValue"/> holds it.</summary>
    internal long ReadNumber(CoreValue.Type type) => type switch
    {
        CoreValue.Type.Int => Read<int>(),
        CoreValue.Type.UInt => Read<uint>(),
        CoreValue.Type.Boolean => Read<byte>() != 0 ? 1 : 0,
        _ => Read<long>(),
    };

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private T Read<T>() where T : unmanaged
    {
        int position = _position;
        if (_end - position < Unsafe.SizeOf<T>())
            throw new EndOfStreamException($"{Unsafe.SizeOf<T>()} bytes wanted, {BytesLeft} left");
        _position = position + Unsafe.SizeOf<T>();
        return Unsafe.ReadUnaligned<T>(ref _buffer[position]);
    }
}
