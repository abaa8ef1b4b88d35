/*
 * Builds a list of text remarks on a finished performance, changing nothing in it. Remarks runs
 * the checks one after another and collects their lines at once. Clashes, Ranges and
 * OutsideHarmony read the notes with a pitch above zero, while empty and repeated bars are judged
 * by every note. The two parallel checks leave the rule itself to Voicing.Parallels, which the
 * chord solver uses too. Times are in steps until Place turns them into bars and beats.
 */
namespace Zentor.Content.Sounds;

/// <summary>Checks a piece against the rules of harmony and lists the errors.</summary>
public sealed class Teacher(Performance performance)
{
    private const double Shrill = 88, Deep = 26; // E6 and D1

    private readonly Score _score = performance.Score;
    /// <summary>
    /// Keeps the order of performance.Notes, which Clashes and MelodyParallels depend on.
    /// </summary>
    private readonly Note[] _pitched = [.. performance.Notes.Where(note => note.Pitch > 0)];

    public IEnumerable<string> Remarks() =>
        [.. Clashes(), .. Parallels(), .. MelodyParallels(), .. EmptyBars(), .. Monotony(), .. Ranges(), .. OutsideHarmony()];

    /// <summary>
    /// Bars and beats count from 1, and four steps make a beat. With 16 steps to the bar, step 22
    /// is "bar 2 beat 2.5".
    /// </summary>
    private string Place(double step) => $"bar {(int)(step / _score.StepsPerBar) + 1} beat {step % _score.StepsPerBar / 4 + 1:0.##}";

    /// <summary>Semitones and their octaves that sound together for a quarter of a second or more.</summary>
    private IEnumerable<string> Clashes()
    {
        // Needs the notes in order of their start: the inner loop stops at the first note that
        // begins when the outer one has ended.
        for (int i = 0; i < _pitched.Length; i++)
            for (int k = i + 1; k < _pitched.Length && _pitched[k].Start < _pitched[i].End; k++)
            {
                (Note a, Note b) = (_pitched[i], _pitched[k]);
                double seconds = (Math.Min(a.End, b.End) - b.Start) * _score.StepSeconds;
                if (seconds >= 0.25 && Math.Abs(a.Pitch - b.Pitch) is 1 or 13 or 25)
                    yield return $"clash {Place(b.Start)}: {a.Track} {Pitch.Name(a.Pitch)} with {b.Track} {Pitch.Name(b.Pitch)} for {seconds:0.0} s";
            }
    }

    private IEnumerable<string> Parallels()
    {
        for (int i = 1; i < performance.Harmonies.Count; i++)
        {
            (Harmony from, Harmony to) = (performance.Harmonies[i - 1], performance.Harmonies[i]);
            // The bass goes in front, so index 0 is the bass and 1 to 4 are the voices, the same
            // numbers as in the jump remarks below.
            foreach ((int lower, int upper) in Voicing.Parallels([from.Bass, .. from.Voices], [to.Bass, .. to.Voices]))
                yield return $"parallel {Place(to.Start)}: voices {lower} and {upper}, {from.Chord.Name} to {to.Chord.Name}";
            for (int v = 0; v < 4; v++)
                if (Math.Abs(to.Voices[v] - from.Voices[v]) > 5)
                    yield return $"jump {Place(to.Start)}: voice {v + 1} by {to.Voices[v] - from.Voices[v]}";
        }
    }

    /// <summary>Melodies that move together and stay a pure fifth or octave apart.</summary>
    private IEnumerable<string> MelodyParallels()
    {
        // GroupBy keeps the order within a track, so neighbours in a line follow each other in
        // time.
        Note[][] lines = [.. _pitched.Where(note => note.Role == 'w').GroupBy(note => note.Track).Select(track => track.ToArray())];
        for (int a = 0; a < lines.Length; a++)
            for (int b = a + 1; b < lines.Length; b++)
                for (int i = 1; i < lines[a].Length; i++)
                {
                    int k = Array.FindIndex(lines[b], note => note.Start == lines[a][i].Start);
                    // Compares only where both lines step together: no common start, no earlier
                    // note, or earlier notes with different starts end the comparison.
                    if (k < 1 || lines[b][k - 1].Start != lines[a][i - 1].Start)
                        continue;
                    if (Voicing.Parallels([lines[b][k - 1].Pitch, lines[a][i - 1].Pitch], [lines[b][k].Pitch, lines[a][i].Pitch]).Any())
                        yield return $"parallel {Place(lines[a][i].Start)}: {lines[a][i].Track} and {lines[b][k].Track}";
                }
    }

    /// <summary>
    /// A bar's fingerprint for Monotony: track, pitch and place within the bar. Lengths are left
    /// out, so bars that differ only in them count as alike.
    /// </summary>
    private string Bar(int bar) => string.Join(' ', performance.Notes
        .Where(note => (int)(note.Start / _score.StepsPerBar) == bar)
        .Select(note => $"{note.Track}{note.Pitch}@{note.Start % _score.StepsPerBar}"));

    /// <summary>
    /// A note held over from an earlier bar fills this one too.
    /// </summary>
    private IEnumerable<string> EmptyBars() =>
        Enumerable.Range(0, _score.Bars)
            .Where(bar =>
                !performance.Notes.Any(note => note.Start < (bar + 1) * _score.StepsPerBar && note.End > bar * _score.StepsPerBar))
            .Select(bar => $"empty bar {bar + 1}");

    private IEnumerable<string> Monotony()
    {
        // Counts from zero, so bar 2 is the third: the first remark possible is "bars 1 to 3".
        // Four equal bars give two remarks.
        for (int bar = 2; bar < _score.Bars; bar++)
            if (Bar(bar) == Bar(bar - 1) && Bar(bar) == Bar(bar - 2))
                yield return $"bars {bar - 1} to {bar + 1} are alike";
    }

    private IEnumerable<string> Ranges()
    {
        foreach (IGrouping<string, Note> track in _pitched.GroupBy(note => note.Track))
            if (track.Min(note => note.Pitch) < Deep || track.Max(note => note.Pitch) > Shrill)
                yield return $"range of {track.Key}: {Pitch.Name(track.Min(note => note.Pitch))} to {Pitch.Name(track.Max(note => note.Pitch))}";
    }

    /// <summary>
    /// Notes from the source, a beat or longer, that neither belong to the chord nor lie a whole tone above one of its notes.
    /// </summary>
    private IEnumerable<string> OutsideHarmony()
    {
        foreach (Note note in _pitched.Where(note => note.Role == 'w' && note.Length >= 4))
        {
            // Takes the chord sounding at the note's start, even if the note outlasts it. The
            // harmonies must be in order of time and reach past the note, or First picks wrongly
            // or throws.
            Harmony harmony = performance.Harmonies.First(harmony => harmony.End > note.Start);
            // Ten semitones up is two down and an octave up: D (62) over a C chord is tested as C
            // (72).
            if (!harmony.Chord.Has(note.Pitch) && !harmony.Chord.Has(note.Pitch + 10))
                yield return $"foreign {Place(note.Start)}: {note.Track} {Pitch.Name(note.Pitch)} over {harmony.Chord.Name}";
        }
    }
}
