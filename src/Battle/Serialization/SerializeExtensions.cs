namespace Zentor.Battle;

/// <summary>
/// Signed integers in one to five bytes: zigzag first, so that small negative numbers stay small, then
/// seven bits a byte, lowest first. Also the state of a random-number generator.
/// </summary>
/// <remarks>
/// Not extension methods: <see cref="BinaryWriter"/> has a method of the same name without the zigzag step, and
/// the compiler would silently prefer it.
/// </remarks>
public static partial class SerializeExtensions
{
    public static uint EncodeZigZag32(int n) => (uint)((n << 1) ^ (n >> 31));

    public static int DecodeZigZag32(uint n) => (int)(n >> 1) ^ -(int)(n & 1);

    public static void Write7BitEncodedInt(BinaryWriter writer, int value) => WriteRawVarint32(writer, EncodeZigZag32(value));

    public static int Read7BitEncodedInt(BinaryReader reader) => DecodeZigZag32(ReadRawVarint32(reader));

    public static void WriteRawVarint32(BinaryWriter writer, uint value)
    {
        for (; value > 0x7F; value >>= 7)
            writer.Write((byte)(value | 0x80));
        writer.Write((byte)value);
    }

    public static uint ReadRawVarint32(BinaryReader reader)
    {
        uint result = 0;
        for (int shift = 0; shift <= 28; shift += 7)
        {
            byte next = reader.ReadByte();
            result |= (uint)(next & 0x7F) << shift; // of the fifth byte only the low four bits fit
            if (next <= 0x7F)
                return result;
        }

        throw new FormatException();
    }

    /// <summary>Writes the state of a random-number generator.</summary>
    public static void WriteRandom(BinaryWriter writer, Quorvane.Utility.Random value) => Quorvane.Utility.Random.Serialize(writer, value);

    public static Quorvane.Utility.Random ReadRandom(BinaryReader reader) => Quorvane.Utility.Random.Deserialize(reader);
}
