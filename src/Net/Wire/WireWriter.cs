/*
 * Collects small values in an array borrowed from the output and reports them in one go, rather
 * than one by one. Open comes first, then the writes, then Close; NextChunk changes the array when
 * room runs out, and HandOver reports what was written. The writer can be opened again for the
 * next message.
 */
using System.Buffers;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Zentor.Networking;

/// <summary>
/// Writes little-endian values straight into the memory of an output. The output's count rises only with <see cref="Close"/>.
/// </summary>
/// <param name="store">Its schemas are used to write player state.</param>
public sealed class WireWriter(CoreObjectManager store)
{
    private const int ChunkSize = 4096;

    private IBufferWriter<byte>? _output;
    private byte[] _chunk = [];
    /// <summary>
    /// Indexes into _chunk, with _start &lt;= _position &lt;= _end. Bytes from _start to _position
    /// are written but not yet reported to the output.
    /// </summary>
    private int _start;
    private int _position;
    private int _end;

    public CoreObjectManager Store { get; } = store;

    public void Open(IBufferWriter<byte> output)
    {
        _output = output;
        // No room, so the first value fetches a chunk. Unreported bytes of a message that failed
        // before Close are dropped.
        _start = _position = _end = 0;
    }

    public void Close()
    {
        HandOver();
        _output = null;
        _chunk = [];
    }

    public void Write(ReadOnlySpan<byte> bytes)
    {
        if (_end - _position < bytes.Length)
            NextChunk(bytes.Length);
        bytes.CopyTo(_chunk.AsSpan(_position));
        _position += bytes.Length;
    }

    public void Write(byte value) => WriteValue(value);

    public void Write(bool value) => WriteValue(value ? (byte)1 : (byte)0);

    public void Write(short value) => WriteValue(value);

    public void Write(ushort value) => WriteValue(value);

    public void Write(int value) => WriteValue(value);

    public void Write(uint value) => WriteValue(value);

    public void Write(long value) => WriteValue(value);

    public void Write(double value) => WriteValue(value);

    /// <summary>Room for at least that many bytes. Written bytes count once <see cref="Advance"/> was called.</summary>
    internal Span<byte> Reserve(int count)
    {
        if (_end - _position < count)
            NextChunk(count);
        // May be longer than asked for. Call Advance with the bytes really used before anything
        // else is written, or they get overwritten.
        return _chunk.AsSpan(_position, _end - _position);
    }

    internal void Advance(int count) => _position += count;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private void WriteValue<T>(T value) where T : unmanaged
    {
        if (_end - _position < Unsafe.SizeOf<T>())
            NextChunk(Unsafe.SizeOf<T>());
        Unsafe.WriteUnaligned(ref _chunk[_position], value);
        _position += Unsafe.SizeOf<T>();
    }

    private void NextChunk(int atLeast)
    {
        // Report first, since the output places new memory after the bytes it has counted. Asking
        // for 3 bytes gets at least 4096, for 5000 at least 5000.
        HandOver();
        Memory<byte> memory = _output!.GetMemory(Math.Max(atLeast, ChunkSize));
        if (!MemoryMarshal.TryGetArray(memory, out ArraySegment<byte> segment))
            throw new NotSupportedException("the output's memory must be an array");
        _chunk = segment.Array!;
        _start = _position = segment.Offset;
        _end = segment.Offset + segment.Count;
    }

    private void HandOver()
    {
        if (_position > _start)
            _output!.Advance(_position - _start);
        _start = _position;
        // Leaves no room, because memory from before the output's Advance mustn't be written any
        // more.
        _end = _position;
    }
}
