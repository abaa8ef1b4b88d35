using System.Diagnostics.CodeAnalysis;
using System.IO.Compression;
using Zentor.Core;

namespace Zentor.Battle;

/// <summary>
/// The recorded course of a PVP flight: a few values, sampled about once a second, to show a rival beside the player. It isn't
/// enough to simulate the flight again.
/// </summary>
public sealed class ZReplay : IDisposable
{
    /// <summary>The value of a full 100 %.</summary>
    public const int PERCENTAGE_RESOLUTION = 1 << 20;

    // An instruction begins with a byte: the code in the low 3 bits, its operand in the high 5.
    public const int OPCODE_I = 0;
    public const int OPCODE_L = 3;
    public const int OPEVAL_I = 3;
    public const int OPEVAL_L = 5;

    /// <summary>An operand that says that the real one follows.</summary>
    public const int EXTVALUE = (1 << OPEVAL_L) - 1;

    // A long flight unpacks to some ten thousand bytes. Recordings come from other players, and a hundred thousand bytes of
    // packed zeros would fill the memory.
    private const int MaxInflatedSize = 1 << 20;

    /// <summary>The rival's helmet, as the name not part of the text.</summary>
    public long SkinID;

    public string PlayerName = "";

    /// <summary>In order of time.</summary>
    public List<FrameData>? DataList;

    /// <summary>One channel's value at one time.</summary>
    public readonly record struct FrameData(int Frame, int Key, int Value);

    /// <summary>The channels.</summary>
    public static class ValueKeys
    {
        /// <summary>The distance left to fly; in an endless stage the distance flown.</summary>
        public const int Mileage = 0;

        public const int BossHP = 1;

        /// <summary>The frame of the defeat.</summary>
        public const int Dead = 2;

        /// <summary>The frame in which the flight ended otherwise.</summary>
        public const int Complete = 3;

        /// <summary>How far the race has come, told by the channel that counts now.</summary>
        public const int Phase = 4;

        public const int Count = 5;
    }

    public static class OpCodes
    {
        public const int FW_SECONDS = 0;
        public const int FW_FRAMES = 1;
        public const int ST_VALUE = 2;
        public const int FW_VALUE = 3;
        public const int EOS = 4;
    }

    public static int PercentageToValue(double value) => (int)Math.Round(Math.Clamp(value, 0, 1) * PERCENTAGE_RESOLUTION);

    /// <summary>Whole per cent, rounded up: a rival with any hit points left has at least 1.</summary>
    public static int ValueToPercentage(int value) => (int)Math.Ceiling(value / (double)PERCENTAGE_RESOLUTION * 100);

    public static TimeSpan ValueToTimeSpan(int value) => TimeSpan.FromSeconds((double)(FixedTime.FrameDuration * (Fixed)value));

    public string ToBase64String()
    {
        using var bytes = new MemoryStream();
        using (var writer = new BinaryWriter(new DeflateStream(bytes, CompressionLevel.Fastest)))
            Write(writer);
        return Convert.ToBase64String(bytes.ToArray());
    }

    /// <exception cref="FormatException">The text is no trace.</exception>
    /// <exception cref="InvalidDataException">The text is no trace.</exception>
    /// <exception cref="EndOfStreamException">The trace is cut off.</exception>
    public static ZReplay FromBase64String(string data)
    {
        using var inflated = new MemoryStream();
        using (var deflate = new DeflateStream(new MemoryStream(Convert.FromBase64String(data)), CompressionMode.Decompress))
        {
            Span<byte> part = stackalloc byte[4096];
            for (int read; (read = deflate.Read(part)) > 0; inflated.Write(part[..read]))
            {
                if (inflated.Length + read > MaxInflatedSize)
                    throw new InvalidDataException($"A replay of more than {MaxInflatedSize} bytes");
            }
        }

        inflated.Position = 0;

        var replay = new ZReplay { DataList = PoolFactory.RentList<FrameData>(256) };
        try
        {
            Read(new BinaryReader(inflated), replay.DataList);
            return replay;
        }
        catch
        {
            replay.Dispose();
            throw;
        }
    }

    /// <summary>
    /// Reads a recording from another player. A damaged one returns false and is logged; the rival then flies without one.
    /// </summary>
    public static bool TryFromBase64String(string data, [NotNullWhen(true)] out ZReplay? replay)
    {
        replay = null;
        try
        {
            if (data.Length > 0)
                replay = FromBase64String(data);
        }
        catch (Exception error) when (error is FormatException or InvalidDataException or EndOfStreamException)
        {
            Log.Warning($"A rival's replay can't be read: {error.Message}");
        }

        return replay != null;
    }

    public static void ReadInstruction(BinaryReader reader, out int opCode, out int frameValue)
    {
        byte head = reader.ReadByte();
        opCode = (head >> OPCODE_I) & ((1 << OPCODE_L) - 1);
        frameValue = (head >> OPEVAL_I) & EXTVALUE;
        if (frameValue == EXTVALUE)
            frameValue = SerializeExtensions.Read7BitEncodedInt(reader);
    }

    public static void WriteInstruction(BinaryWriter writer, int opCode, int frameValue)
    {
        if (frameValue is >= 0 and < EXTVALUE)
        {
            writer.Write((byte)((opCode << OPCODE_I) | (frameValue << OPEVAL_I)));
            return;
        }

        writer.Write((byte)((opCode << OPCODE_I) | (EXTVALUE << OPEVAL_I)));
        SerializeExtensions.Write7BitEncodedInt(writer, frameValue);
    }

    public void Dispose() => ZUtil.ReturnAndSetDefault(ref DataList);

    private void Write(BinaryWriter writer)
    {
        int last = 0;
        foreach (FrameData sample in DataList ?? [])
        {
            int step = sample.Frame - last;
            if (step > 31)
            {
                WriteInstruction(writer, OpCodes.FW_SECONDS, step / FixedTime.FramesPerSecond);
                step %= FixedTime.FramesPerSecond;
            }

            if (step > 0)
                WriteInstruction(writer, OpCodes.FW_FRAMES, step);
            last = Math.Max(last, sample.Frame);
            WriteInstruction(writer, OpCodes.FW_VALUE, sample.Key);
            SerializeExtensions.Write7BitEncodedInt(writer, sample.Value);
        }

        writer.Write((byte)OpCodes.EOS);
    }

    private static void Read(BinaryReader reader, List<FrameData> samples)
    {
        int frame = 0;
        while (true)
        {
            ReadInstruction(reader, out int code, out int operand);
            switch (code)
            {
                case OpCodes.FW_SECONDS:
                    frame = Forward(frame, (long)operand * FixedTime.FramesPerSecond);
                    break;
                case OpCodes.FW_FRAMES:
                    frame = Forward(frame, operand);
                    break;
                case OpCodes.FW_VALUE:
                    int value = SerializeExtensions.Read7BitEncodedInt(reader);
                    if (operand == ValueKeys.Phase && value is < 0 or >= ValueKeys.Phase)
                        throw new InvalidDataException($"A replay in phase {value}"); // it would always be first
                    if (operand is >= 0 and < ValueKeys.Count) // newer players may record more
                        samples.Add(new FrameData(frame, operand, value));
                    break;
                case OpCodes.EOS:
                    return;
            }
        }
    }

    private static int Forward(int frame, long step) =>
        step >= 0 && frame + step <= int.MaxValue ? (int)(frame + step)
            : throw new InvalidDataException($"A replay steps by {step} frames");
}
