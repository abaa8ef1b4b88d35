using System.Buffers.Binary;
using System.Text;

namespace Zentor.Networking;

internal static class WireNames
{
    private const int UsualLength = 128;

    /// <summary>The name as it travels, with its length.</summary>
    public static byte[] Of(string name)
    {
        var wire = new byte[sizeof(ushort) + Encoding.UTF8.GetByteCount(name)];
        BinaryPrimitives.WriteUInt16LittleEndian(wire, checked((ushort)(wire.Length - sizeof(ushort))));
        Encoding.UTF8.GetBytes(name, wire.AsSpan(sizeof(ushort)));
        return wire;
    }

    /// <summary>Looks up a name that is still UTF-8, without a new text for it.</summary>
    public static T? Find<T>(Dictionary<string, T> map, ReadOnlySpan<byte> name) where T : class
    {
        if (name.Length > UsualLength)
            return map.GetValueOrDefault(Encoding.UTF8.GetString(name));
        Span<char> text = stackalloc char[UsualLength];
        int length = Encoding.UTF8.GetChars(name, text);
        return map.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(text[..length], out T? found) ? found : null;
    }
}
