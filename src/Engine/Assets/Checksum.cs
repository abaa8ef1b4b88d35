using System.Numerics;
using System.Runtime.InteropServices;

namespace Zentor.Engine;

/// <summary>CRC-32C: finds accidental damage, not forgeries.</summary>
internal static class Checksum
{
    public const uint Begin = uint.MaxValue;

    public static uint Of(ReadOnlySpan<byte> bytes) => End(Add(Begin, bytes));

    /// <param name="bytes">The next part. All but the last have whole words.</param>
    public static uint Add(uint sum, ReadOnlySpan<byte> bytes)
    {
        ReadOnlySpan<ulong> words = MemoryMarshal.Cast<byte, ulong>(bytes);
        foreach (ulong word in words)
            sum = BitOperations.Crc32C(sum, word);
        foreach (byte last in bytes[(words.Length * 8)..])
            sum = BitOperations.Crc32C(sum, last);
        return sum;
    }

    public static uint End(uint sum) => ~sum;
}
