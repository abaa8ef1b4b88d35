/*
 * Turns a written chord name into semitone steps above a root, plus a bass note. Parse looks the
 * kind up in a table, and Has then tests pitches against the result.
 */
namespace Zentor.Content.Sounds;

/// <summary>A chord symbol: the notes above its root, and the bass note under it.</summary>
public sealed record Chord(string Name, int Root, int Bass, int[] Steps)
{
    /// <summary>
    /// Semitones above the root, with ninths folded into the octave: 2, not 14.
    /// </summary>
    private static readonly Dictionary<string, int[]> _kinds = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["5"] = [0, 7], ["dim"] = [0, 3, 6], ["aug"] = [0, 4, 8],
        ["sus2"] = [0, 2, 7], ["sus4"] = [0, 5, 7], ["add9"] = [0, 4, 7, 2], ["madd9"] = [0, 3, 7, 2],
        ["6"] = [0, 4, 7, 9], ["m6"] = [0, 3, 7, 9], ["7"] = [0, 4, 7, 10], ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11], ["7sus4"] = [0, 5, 7, 10], ["m7b5"] = [0, 3, 6, 10], ["dim7"] = [0, 3, 6, 9],
        ["9"] = [0, 4, 7, 10, 2], ["m9"] = [0, 3, 7, 10, 2], ["maj9"] = [0, 4, 7, 11, 2], ["9sus4"] = [0, 5, 7, 10, 2],
        ["7b9"] = [0, 4, 7, 10, 1], ["lyd"] = [0, 4, 6, 11],
    };

    public static Chord Parse(string name, Line line)
    {
        string[] parts = name.Split('/');
        int end = Pitch.ClassLength(parts[0]);
        if (end == 0 || !_kinds.TryGetValue(parts[0][end..], out int[]? steps))
            throw line.Error($"'{name}' is not a chord");
        int root = Pitch.Class(parts[0][..end], line);
        // Chords of one kind share the table's array, so Steps must not be written to.
        return new Chord(name, root, parts.Length > 1 ? Pitch.Class(parts[1], line) : root, steps);
    }

    /// <summary>
    /// Octaves don't count: root 9 with step 3 gives 12 % 12 = 0, so pitch 60 belongs.
    /// </summary>
    public bool Has(int pitch) => Steps.Any(step => (Root + step) % 12 == pitch % 12);
}
