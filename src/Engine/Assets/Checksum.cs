using System.Numerics;
using System.Runtime.InteropServices;

namespace Zentor.Engine;

/// <summary>CRC-32C: finds damage, not ill will.</summary>
internal static class Checksum
{
    public static uint Of(ReadOnlySpan<byte> bytes)
    {
        uint sum = uint.MaxValue;
        ReadOnlySpan<ulong> words = MemoryMarshal.Cast<byte, ulong>(bytes);
        foreach (ulong word in words)
            sum = BitOperations.Crc32C(sum, word);
        foreach (byte last in bytes[(words.Length * 8)..])
            sum = BitOperations.Crc32C(sum, last);
        return ~sum;
    }
}
