namespace Quorvane.Utility;

/// <summary>
/// The state of a random-number generator as it is written to files: both indices, then all 56 seeds, each as four
/// bytes with the lowest first.
/// </summary>
public sealed class Random
{
    public int inext { get; private set; }

    public int inextp { get; private set; }

    public int[] SeedArray { get; } = new int[56];

    public static void Serialize(BinaryWriter writer, Random rnd)
    {
        writer.Write(rnd.inext);
        writer.Write(rnd.inextp);
        foreach (int seed in rnd.SeedArray)
            writer.Write(seed);
    }

    public static Random Deserialize(BinaryReader reader)
    {
        var rnd = new Random { inext = reader.ReadInt32(), inextp = reader.ReadInt32() };
        for (int i = 0; i < rnd.SeedArray.Length; i++)
            rnd.SeedArray[i] = reader.ReadInt32();
        return rnd;
    }
}
