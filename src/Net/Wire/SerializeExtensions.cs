using System.Text;

namespace Zentor.Networking;

/// <summary>Text on the wire: a uint16 count of bytes, then UTF-8. Null travels as the empty text.</summary>
public static class SerializeExtensions
{
    public static void WriteString(this WireWriter writer, string? value)
    {
        if (string.IsNullOrEmpty(value))
        {
            writer.Write((ushort)0);
            return;
        }

        // Three bytes hold any UTF-16 unit; only long texts are worth counting first.
        int room = value.Length <= 1024 ? value.Length * 3 : Encoding.UTF8.GetByteCount(value);
        if (room > ushort.MaxValue)
            throw new ArgumentException($"a text of {room} bytes doesn't fit the wire");
        Span<byte> target = writer.Reserve(sizeof(ushort) + room);
        int count = Encoding.UTF8.GetBytes(value, target[sizeof(ushort)..]);
        BitConverter.TryWriteBytes(target, (ushort)count);
        writer.Advance(sizeof(ushort) + count);
    }

    public static void ReadString(this WireReader reader, out string value)
    {
        ReadOnlySpan<byte> bytes = reader.ReadStringBytes();
        value = bytes.IsEmpty ? "" : Encoding.UTF8.GetString(bytes);
    }

    public static string ReadString(this WireReader reader)
    {
        reader.ReadString(out string value);
        return value;
    }
}
