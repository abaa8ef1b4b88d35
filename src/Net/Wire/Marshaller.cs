using System.Buffers;
using Zentor.Core;

namespace Zentor.Networking;

public delegate void CallSerializeHandler<T>(WireWriter writer, T value);

public delegate void CallDeserializeHandler<T>(WireReader reader, out T value);

/// <summary>How one type of message becomes bytes and back.</summary>
public readonly struct Marshaller<T>(CallSerializeHandler<T> serializer, CallDeserializeHandler<T> deserializer)
{
    public readonly CallSerializeHandler<T> Serializer = serializer;
    public readonly CallDeserializeHandler<T> Deserializer = deserializer;

    /// <summary>The message in a pooled stream, positioned at its end. The caller disposes it.</summary>
    public MemoryStream AsStream(T value)
    {
        MemoryStream stream = PoolFactory.GetMemoryStream();
        WireWriter writer = RequestWriter.Rent();
        try
        {
            writer.Open((IBufferWriter<byte>)stream);
            Serializer(writer, value);
            writer.Close();
            return stream;
        }
        catch
        {
            stream.Dispose();
            throw;
        }
    }
}

/// <summary>One writer for each thread that sends requests.</summary>
internal static class RequestWriter
{
    [ThreadStatic] private static WireWriter? _writer;

    public static WireWriter Rent() => _writer ??= new WireWriter(CoreObjectManager.Instance);
}
