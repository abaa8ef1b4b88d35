/*
 * Converts between note names, pitch numbers and frequencies; Parse and Class split a name with
 * ClassLength and report a malformed one as an error of the given line.
 */
namespace Zentor.Content.Sounds;

/// <summary>Names of notes: C4 is the middle C, number 60.</summary>
public static class Pitch
{
    private static readonly string[] _names = ["C", "C#", "D", "Eb", "E", "F", "F#", "G", "Ab", "A", "Bb", "B"];

    /// <summary>
    /// Pitch 51 gives 51 % 12 = 3, Eb, and 51 / 12 - 1 = 3, so "Eb3". A negative remainder would
    /// lie outside the table.
    /// </summary>
    public static string Name(int pitch) => _names[pitch % 12] + (pitch / 12 - 1);
    /// <summary>
    /// Equal temperament: 69 gives 440 Hz, and 12 more double it.
    /// </summary>
    public static double Frequency(double pitch) => 440 * Math.Pow(2, (pitch - 69) / 12);

    public static int Parse(string name, Line line)
    {
        int end = ClassLength(name);
        return end > 0 && int.TryParse(name[end..], out int octave)
            ? Class(name[..end], line) + 12 * (octave + 1) : throw line.Error($"'{name}' is not a note");
    }

    public static int ClassLength(string name) =>
        name == "" || !"CDEFGAB".Contains(name[0]) ? 0 : name.Length > 1 && name[1] is '#' or 'b' ? 2 : 1;

    /// <summary>The note without its octave: 0 for C.</summary>
    public static int Class(string name, Line line) =>
        name != "" && ClassLength(name) == name.Length
            ? ("C D EF G A B".IndexOf(name[0]) + (name.EndsWith('#') ? 1 : name.EndsWith('b') ? 11 : 0)) % 12
            : throw line.Error($"'{name}' is not a note without its octave");
}
