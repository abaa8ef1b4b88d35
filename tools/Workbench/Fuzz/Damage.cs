using System.Buffers.Binary;

namespace Zentor.Workbench.Fuzz;

public static class Damage
{
    // Numbers that most often break counts and lengths.
    private static readonly int[] _numbers = [-1, 0, 1, int.MaxValue, int.MinValue, 0x7FFF, 0xFFFF, 0x10000, 1_000_000];

    /// <summary>A copy with one to four errors: bytes changed, cut out, doubled or cut off.</summary>
    public static byte[] Do(byte[] bytes, Random random)
    {
        byte[] damaged = [.. bytes];
        for (int left = random.Next(1, 5); left > 0 && damaged.Length > 0; left--)
        {
            int at = random.Next(damaged.Length);
            int end = random.Next(at, damaged.Length);
            switch (random.Next(12))
            {
                case 0:
                    damaged = damaged[..at];
                    break;
                case 1:
                    damaged = [.. damaged[..at], .. damaged[end..]];
                    break;
                case 2 when damaged.Length < 4 * bytes.Length:
                    damaged = [.. damaged[..end], .. damaged[at..]];
                    break;
                case < 7 when at + sizeof(int) <= damaged.Length:
                    BinaryPrimitives.WriteInt32LittleEndian(damaged.AsSpan(at), _numbers[random.Next(_numbers.Length)]);
                    break;
                default:
                    damaged[at] = (byte)random.Next(256);
                    break;
            }
        }

        return damaged;
    }
}
