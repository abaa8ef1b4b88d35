using System.Buffers;

namespace Zentor.Networking;

/// <summary>Counts the bytes that objects and answers take on the wire, to split player state into frames.</summary>
public sealed class SyncMeasure(CoreObjectManager store)
{
    private readonly ArrayBufferWriter<byte> _output = new();
    private readonly WireWriter _writer = new(store);

    public int SizeOf(CoreObject item) => Measure(item, CoreObjectBlock.Write);

    public int SizeOf(CoreObjectSync update) => Measure(update, static (writer, update) => update.write(writer));

    /// <summary>Bytes that an answer leaves free in its frame for player state.</summary>
    public int RoomBeside<TAck>(TAck ack) => Frame.MaxBody - Measure(ack, static (writer, ack) => WireCodec<TAck>.Write(writer, ack));

    private int Measure<T>(T what, Action<WireWriter, T> write)
    {
        _output.ResetWrittenCount();
        _writer.Open(_output);
        write(_writer, what);
        _writer.Close();
        return _output.WrittenCount;
    }
}
