using System.Globalization;
using System.IO.Compression;

namespace Zentor.Battle;

/// <summary>
/// A battle that can be flown again: its stage, its seed, where the steered aircraft was in each frame, and the hash at
/// some frames as proof. A text file of four kinds of line, small enough to keep beside the tests.
/// </summary>
public sealed class BattleRecording
{
    private const string Format = "battle 1";
    private const int FramesPerProof = 8 * FixedTime.FramesPerSecond;

    public long Stage { get; private init; }
    public int Seed { get; private init; }
    public IReadOnlyList<FVector2> Places { get; private init; } = [];

    /// <summary>By frame, the last one included.</summary>
    public IReadOnlyDictionary<int, ulong> Hashes { get; private init; } = new Dictionary<int, ulong>();

    public static BattleRecording Of(BattleRunner runner, int seed)
    {
        var hashes = new SortedDictionary<int, ulong>();
        for (int frame = FramesPerProof; frame < runner.Hashes.Count; frame += FramesPerProof)
            hashes[frame] = runner.Hashes[frame - 1];
        hashes[runner.Hashes.Count] = runner.Hash;
        return new BattleRecording { Stage = runner.World.Config.StageID, Seed = seed, Places = [.. runner.Places], Hashes = hashes };
    }

    public static BattleRecording Read(string text)
    {
        string[] lines = text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        if (lines.Length < 4 || lines[0] != Format)
            throw new InvalidDataException($"A recorded battle begins with '{Format}'");
        var hashes = new Dictionary<int, ulong>();
        foreach (string line in lines[4..])
        {
            string[] words = line.Split(' ');
            hashes[int.Parse(words[1], CultureInfo.InvariantCulture)] = ulong.Parse(words[2], NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        }
        return new BattleRecording
        {
            Stage = long.Parse(lines[1].Split(' ')[1], CultureInfo.InvariantCulture),
            Seed = int.Parse(lines[2].Split(' ')[1], CultureInfo.InvariantCulture),
            Places = Unpack(lines[3].Split(' ')[1]),
            Hashes = hashes,
        };
    }

    public string Write()
    {
        var text = new StringWriter(CultureInfo.InvariantCulture) { NewLine = "\n" };
        text.WriteLine(Format);
        text.WriteLine($"stage {Stage}");
        text.WriteLine($"seed {Seed}");
        text.WriteLine($"places {Pack(Places)}");
        foreach ((int frame, ulong hash) in Hashes)
            text.WriteLine($"hash {frame} {hash:x16}");
        return text.ToString();
    }

    // Each place as the change of the change: a steady flight is a row of zeros.
    private static string Pack(IReadOnlyList<FVector2> places)
    {
        using var bytes = new MemoryStream();
        using (var writer = new BinaryWriter(new DeflateStream(bytes, CompressionLevel.SmallestSize)))
        {
            SerializeExtensions.Write7BitEncodedInt(writer, places.Count);
            var (x, y) = (new Predictor(), new Predictor());
            foreach (FVector2 place in places)
            {
                SerializeExtensions.Write7BitEncodedInt(writer, x.Encode(place.x.RawValue));
                SerializeExtensions.Write7BitEncodedInt(writer, y.Encode(place.y.RawValue));
            }
        }
        return Convert.ToBase64String(bytes.ToArray());
    }

    private static FVector2[] Unpack(string text)
    {
        using var reader = new BinaryReader(new DeflateStream(new MemoryStream(Convert.FromBase64String(text)), CompressionMode.Decompress));
        var places = new FVector2[SerializeExtensions.Read7BitEncodedInt(reader)];
        var (x, y) = (new Predictor(), new Predictor());
        for (int i = 0; i < places.Length; i++)
        {
            places[i].x = Fixed.FromRaw(x.Decode(SerializeExtensions.Read7BitEncodedInt(reader)));
            places[i].y = Fixed.FromRaw(y.Decode(SerializeExtensions.Read7BitEncodedInt(reader)));
        }
        return places;
    }

    private struct Predictor
    {
        private int _last, _step;

        public int Encode(int value)
        {
            int difference = value - (_last + _step);
            Learn(value);
            return difference;
        }

        public int Decode(int difference)
        {
            int value = _last + _step + difference;
            Learn(value);
            return value;
        }

        private void Learn(int value)
        {
            _step = value - _last;
            _last = value;
        }
    }
}
