using System.Buffers.Binary;

namespace Zentor.Networking;

/// <summary>
/// The form of a frame, the same in both directions, little-endian: uint16 count of the bytes that follow, int16 event id,
/// body.
/// </summary>
internal static class Frame
{
    public const int HeaderSize = sizeof(ushort) + sizeof(short);

    /// <summary>Largest body that other programs of this protocol accept: one byte less than the count could say.</summary>
    public const int MaxBody = 65_532;

    public static void WriteHeader(Span<byte> header, int eventId, int bodyLength)
    {
        BinaryPrimitives.WriteUInt16LittleEndian(header, (ushort)(sizeof(short) + bodyLength));
        BinaryPrimitives.WriteInt16LittleEndian(header[sizeof(ushort)..], unchecked((short)eventId));
    }
}
