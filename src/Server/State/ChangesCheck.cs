using System.Buffers.Binary;
using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;
using Zentor.Core;

namespace Zentor.Server.State;

/// <summary>
/// Tells whether the changes beside a players' file were made to that file. A program that was killed leaves them there, and SQLite
/// would write them into whatever is copied over the file next. Therefore the file's first page has a number which every transaction
/// raises by one, and with which that page goes into the changes too. It begins anew, at random, whenever the file is opened.
/// </summary>
internal static class ChangesCheck
{
    private const int NumberAt = 68; // SQLite leaves this place to programs, as "application_id"
    private const int LogFormat = 0x377F0682, LogHead = 32, FrameHead = 24;

    /// <summary>
    /// Before SQLite opens the file: puts changes aside that were made to another one. If they don't tell (earlier versions wrote no
    /// numbers), they count as the file's own.
    /// </summary>
    public static void PutStrangersAside(string path)
    {
        string changes = path + StateFolder.Changes;
        if (!File.Exists(path) || !File.Exists(changes) || Fit(path, changes))
            return;
        string aside = StateFolder.FreeNameAside(path) + StateFolder.Changes;
        File.Move(changes, aside);
        Log.Warning($"{path} was put in the place of another file. The last changes to that one are kept as {aside}");
    }

    /// <summary>Gives a copy, whose pages lie in another order, a number of its own: changes to the first file don't fit it.</summary>
    public static void Separate(string copy)
    {
        byte[] number = new byte[sizeof(int)];
        BinaryPrimitives.WriteInt32BigEndian(number, NewNumber());
        using SafeFileHandle file = File.OpenHandle(copy, FileMode.Open, FileAccess.Write);
        RandomAccess.Write(file, number, NumberAt);
    }

    /// <summary>Leaves room to count on.</summary>
    public static int NewNumber() => Random.Shared.Next(1 << 30);

    private static bool Fit(string path, string changes)
    {
        try
        {
            using SafeFileHandle file = File.OpenHandle(path), log = File.OpenHandle(changes);
            Span<byte> first = stackalloc byte[NumberAt + sizeof(int)], head = stackalloc byte[LogHead];
            if (RandomAccess.Read(file, first, 0) < first.Length || !first.StartsWith("SQLite format 3\0"u8)
                || RandomAccess.Read(log, head, 0) < head.Length || Number(head, 0) != LogFormat || Number(head, 8) is < 512 or > 65536)
            {
                return true; // damaged: the changes may hold what is missing
            }

            bool tell = false;
            // Pages follow, each behind a head of its own. What is left from earlier, or was half written, has a wrong sum.
            byte[] frame = new byte[FrameHead + Number(head, 8)];
            (uint, uint) sum = Add(head[..24], default);
            for (long at = LogHead; RandomAccess.Read(log, frame, at) == frame.Length; at += frame.Length)
            {
                sum = Add(frame.AsSpan(FrameHead), Add(frame.AsSpan(0, 8), sum));
                if (sum != ((uint)Number(frame, 16), (uint)Number(frame, 20)))
                    break;
                if (Number(frame, 0) != 1)
                    continue;
                tell = true;
                if (Number(frame, FrameHead + NumberAt) - Number(first, NumberAt) is 0 or 1)
                    return true;
            }

            return !tell;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return true; // SQLite will say what is wrong
        }
    }

    private static int Number(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadInt32BigEndian(bytes[at..]);

    /// <summary>SQLite's sum over all that the log holds up to here.</summary>
    private static (uint, uint) Add(ReadOnlySpan<byte> bytes, (uint First, uint Second) sum)
    {
        ReadOnlySpan<uint> words = MemoryMarshal.Cast<byte, uint>(bytes);
        for (int i = 0; i < words.Length; i += 2)
        {
            sum.First += words[i] + sum.Second;
            sum.Second += words[i + 1] + sum.First;
        }

        return sum;
    }
}
