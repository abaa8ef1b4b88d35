/*
 * Turns a flown battle into text and back, and checks that the text still gives the same battle.
 * Of gathers what a BattleLog has collected and thins out the hashes; Write makes the lines, with
 * design data and inputs compressed to Base64, and Read takes them apart again. FirstDifference
 * makes a BattleRunner from the recording, whose log feeds inputs, calls and answers back in frame
 * by frame, and compares hashes on the way. Write and Read must change together, as must Pack and
 * Unpack.
 */
using System.Globalization;
using System.IO.Compression;
using Google.Protobuf;

namespace Zentor.Battle;

/// <summary>
/// A battle that can be flown again at any time: stage, seed, the design rows that it
/// needs, the player's input, calls and answers in each frame, and the hash of some frames
/// as proof. Each is a line of text, and the file is small enough to lie beside the tests.
/// </summary>
public sealed class BattleRecording
{
    /// <summary>
    /// Read refuses a text with any other first line.
    /// </summary>
    private const string Format = "battle 1";
    private const int FramesPerProof = 8 * FixedTime.FramesPerSecond;

    public required long Stage { get; init; }
    public required int Seed { get; init; }
    public required Design.AllDataSheet Document { get; init; }
    /// <summary>
    /// Inputs[0] belongs to the first frame, and Answers and Calls use the same index. Hashes
    /// counts from one instead: key n holds the hash taken after Inputs[n - 1] was flown.
    /// </summary>
    public IReadOnlyList<BattleInput> Inputs { get; private init; } = [];

    /// <inheritdoc cref="BattleLog.Answers"/>
    public IReadOnlyDictionary<int, bool> Answers { get; private init; } = new Dictionary<int, bool>();

    /// <inheritdoc cref="BattleLog.Calls"/>
    public IReadOnlyDictionary<int, ZCalls> Calls { get; private init; } = new Dictionary<int, ZCalls>();

    /// <summary>Seconds in which the aircraft caught up with the finger; null for the usual ones.</summary>
    public Fixed? Smooth { get; private init; }

    /// <summary>By frame, the last one included.</summary>
    public IReadOnlyDictionary<int, ulong> Hashes { get; private init; } = new Dictionary<int, ulong>();

    /// <param name="document">The design data of the battle; the rows that it needs are enough.</param>
    public static BattleRecording Of(BattleRunner runner, int seed, Design.AllDataSheet document) =>
        Of(runner.Log, runner.World.Config.StageID, seed, document);

    /// <inheritdoc cref="Of(BattleRunner, int, Design.AllDataSheet)"/>
    public static BattleRecording Of(BattleLog log, long stage, int seed, Design.AllDataSheet document, Fixed? smooth = null)
    {
        var hashes = new SortedDictionary<int, ulong>();
        for (int frame = FramesPerProof; frame < log.Hashes.Count; frame += FramesPerProof)
            hashes[frame] = log.Hashes[frame - 1];
        // The loop stops before the last frame, so the end is stored here, whether or not its
        // number is a multiple of FramesPerProof. An empty log gets key 0 with hash 0.
        hashes[log.Hashes.Count] = log.Hash;
        // Inputs are copied, but Answers and Calls stay the log's own dictionaries: frames flown
        // later would still add to them.
        return new BattleRecording
        {
            Stage = stage,
            Seed = seed,
            Document = document,
            Inputs = [.. log.Inputs],
            Answers = log.Answers,
            Calls = log.Calls,
            Hashes = hashes,
            Smooth = smooth,
        };
    }

    /// <summary>The same battle with other design data.</summary>
    public BattleRecording With(Design.AllDataSheet document) =>
        new()
        {
            Stage = Stage,
            Seed = Seed,
            Document = document,
            Inputs = Inputs,
            Answers = Answers,
            Calls = Calls,
            Hashes = Hashes,
            Smooth = Smooth,
        };

    /// <summary>Flies the battle again with its own design data.</summary>
    /// <returns>The first recorded frame whose hash differs; 0 for none.</returns>
    public int FirstDifference()
    {
        // Must come before the runner, which reads the current document while it makes the world.
        // The document stays current after the return.
        ZentorDocument.Instance = Document;
        using var runner = new BattleRunner(this);
        // Counts frames rather than updates, since an update may run none.
        while (runner.Hashes.Count < Inputs.Count)
        {
            runner.Update();
            // Frames without a stored hash are passed over. Each hash mixes in the one before, so
            // a change carries on to the next proof, and its cause may lie anywhere after the
            // previous one.
            if (Hashes.TryGetValue(runner.Hashes.Count, out ulong hash) && hash != runner.Hash)
                return runner.Hashes.Count;
        }

        return 0;
    }

    public static BattleRecording Read(string text)
    {
        string[] lines = text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        // Five fixed lines come first, and a sixth must follow, as Of stores at least one hash.
        if (lines.Length < 6 || lines[0] != Format)
            throw new InvalidDataException($"A recorded battle begins with '{Format}'");
        var hashes = new Dictionary<int, ulong>();
        var answers = new Dictionary<int, bool>();
        var calls = new Dictionary<int, ZCalls>();
        Fixed? smooth = null;
        foreach (string line in lines[5..])
        {
            string[] words = line.Split(' ');
            // This line has no frame number, so it is handled before the shared parsing below.
            if (words[0] == "smooth")
            {
                smooth = Fixed.FromRaw(int.Parse(words[1], CultureInfo.InvariantCulture));
                continue;
            }

            // From here a line is kind, frame and value, in any order of lines; a kind other than
            // answer or call is read as a hash.
            int frame = int.Parse(words[1], CultureInfo.InvariantCulture);
            if (words[0] == "answer")
                answers[frame] = words[2] == "hit";
            else if (words[0] == "call")
                calls[frame] = Enum.Parse<ZCalls>(words[2]);
            else
                hashes[frame] = ulong.Parse(words[2], NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        }

        return new BattleRecording
        {
            Stage = long.Parse(Value(1), CultureInfo.InvariantCulture),
            Seed = int.Parse(Value(2), CultureInfo.InvariantCulture),
            Document = Design.AllDataSheet.Parser.ParseFrom(Inflate(Value(3))),
            Inputs = Unpack(new BinaryReader(Inflate(Value(4)))),
            Answers = answers,
            Calls = calls,
            Hashes = hashes,
            Smooth = smooth,
        };

        // The first lines are found by position and their leading word isn't checked, so Write
        // must keep their order.
        string Value(int line) => lines[line].Split(' ')[1];
    }

    public string Write()
    {
        var text = new StringWriter(CultureInfo.InvariantCulture) { NewLine = "\n" };
        text.WriteLine(Format);
        text.WriteLine($"stage {Stage}");
        text.WriteLine($"seed {Seed}");
        text.WriteLine($"data {Deflate(Document.ToByteArray())}");
        text.WriteLine($"inputs {Deflate(Pack(Inputs))}");
        if (Smooth is { } smooth)
            text.WriteLine($"smooth {smooth.RawValue}");
        foreach ((int frame, bool hit) in Answers)
            text.WriteLine($"answer {frame} {(hit ? "hit" : "miss")}");
        // Combined flags print with a comma and a space between the names. The space must go,
        // because Read splits at spaces; Enum.Parse doesn't need it.
        foreach ((int frame, ZCalls calls) in Calls)
            text.WriteLine($"call {frame} {calls.ToString().Replace(" ", "")}");
        foreach ((int frame, ulong hash) in Hashes)
            text.WriteLine($"hash {frame} {hash:x16}");
        return text.ToString();
    }

    private static string Deflate(byte[] bytes)
    {
        using var packed = new MemoryStream();
        // The inner using closes the stream before the bytes are taken; otherwise the end of the
        // compressed data would be missing.
        using (var deflate = new DeflateStream(packed, CompressionLevel.SmallestSize))
            deflate.Write(bytes);
        return Convert.ToBase64String(packed.ToArray());
    }

    private static DeflateStream Inflate(string text) =>
        new(new MemoryStream(Convert.FromBase64String(text)), CompressionMode.Decompress);

    // Four columns, each number as the change of the change: a steady flight is a row of zeros.
    private static byte[] Pack(IReadOnlyList<BattleInput> inputs)
    {
        using var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes);
        SerializeExtensions.Write7BitEncodedInt(writer, inputs.Count);
        for (int column = 0; column < 4; column++)
        {
            int last = 0, step = 0;
            foreach (BattleInput input in inputs)
            {
                // The columns are Place.x, Place.y, MoveTo.x and MoveTo.y. One after the other,
                // they put the zeros side by side, where they compress well.
                FVector2 point = column < 2 ? input.Place : input.MoveTo;
                int value = (column % 2 == 0 ? point.x : point.y).RawValue;
                // Writes how far the value is from a guess that repeats the last step. Raw values
                // 100, 110, 120, 130 give 100, -90, 0, 0: the second is 110 - (100 + 100).
                SerializeExtensions.Write7BitEncodedInt(writer, value - (last + step));
                step = value - last;
                last = value;
            }
        }

        return bytes.ToArray();
    }

    private static BattleInput[] Unpack(BinaryReader reader)
    {
        int count = SerializeExtensions.Read7BitEncodedInt(reader);
        var columns = new Fixed[4][];
        for (int column = 0; column < 4; column++)
        {
            int last = 0, step = 0;
            columns[column] = new Fixed[count];
            for (int i = 0; i < count; i++)
            {
                // Adds the same guess back, so 100, -90, 0 become 100, 110, 120. The step must be
                // reckoned before last moves on.
                int value = last + step + SerializeExtensions.Read7BitEncodedInt(reader);
                step = value - last;
                last = value;
                columns[column][i] = Fixed.FromRaw(value);
            }
        }

        var inputs = new BattleInput[count];
        for (int i = 0; i < count; i++)
            inputs[i] = new BattleInput(new(columns[0][i], columns[1][i]), new(columns[2][i], columns[3][i]));
        return inputs;
    }
}
