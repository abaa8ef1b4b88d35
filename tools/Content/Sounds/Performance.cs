/*
 * Turns a score into a timed list of harmonies and notes, all within the constructor. First it
 * lays chords and patterns over the sections; the notes then hold only a role, such as "third of
 * the chord", unless the source names the pitch. Next come the bass line and the four voices of
 * each harmony, which need all chords and the written melody. Only then can Sound replace each
 * role with pitches, and the result is sorted for Mixer.
 */
namespace Zentor.Content.Sounds;

/// <summary>All notes of a piece: patterns laid over sections, steps turned into notes of the chord of the moment.</summary>
public sealed class Performance
{
    /// <summary>
    /// Must differ from the step letters in LayBar, or a written note would be taken for a step.
    /// </summary>
    private const char Written = 'w'; // the source gives the note by name

    public Score Score { get; }
    public List<Harmony> Harmonies { get; } = [];
    public List<Note> Notes { get; } = [];

    public Performance(Score score)
    {
        Score = score;
        int bar = 0;
        foreach (Section section in score.Order)
        {
            LayChords(section, bar);
            foreach (string[] play in section.Plays)
                LayPatterns(section, bar, play);
            bar += section.Bars;
        }

        FindBass();
        // For each harmony, the written notes that sound for at least 2 sixteenths of it. In a
        // harmony from 0 to 16, a note from 15 to 19 overlaps by 1 and is left out.
        int[][] melody = [.. Harmonies.Select(harmony => Notes
            .Where(note => note.Role == Written && Math.Min(note.End, harmony.End) - Math.Max(note.Start, harmony.Start) >= 2)
            .Select(note => note.Pitch).ToArray())];
        int[][] voices = Voicing.Solve([.. Harmonies.Select(harmony => harmony.Chord)],
            [.. Harmonies.Select(harmony => harmony.Bass)], melody, score.VoicingLow, score.VoicingHigh);
        for (int i = 0; i < voices.Length; i++)
            Harmonies[i].Voices = voices[i];
        // Copied first, because the sounding notes go into the same list.
        Note[] steps = [.. Notes];
        Notes.Clear();
        foreach (Note note in steps)
            Notes.AddRange(Sound(note));
        Notes.Sort((a, b) => (a.Start, a.Track, a.Pitch).CompareTo((b.Start, b.Track, b.Pitch)));
    }

    private void LayChords(Section section, int firstBar)
    {
        for (int i = 0; i < section.Bars; i++)
        {
            Chord[] chords = section.Chords[i];
            // The chords of a bar share it equally: two in 16 steps last 8 each.
            double start = (firstBar + i) * Score.StepsPerBar, length = (double)Score.StepsPerBar / chords.Length;
            for (int k = 0; k < chords.Length; k++)
                Harmonies.Add(new Harmony(section.Name, start + k * length, start + (k + 1) * length, chords[k]));
        }
    }

    private void LayPatterns(Section section, int firstBar, string[] names)
    {
        // The names take turns until the section is full, and the last pattern is cut at its end.
        // With patterns of 2 and 4 bars, a section of 8 bars plays 2, 4 and 2.
        for (int bar = 0, next = 0; bar < section.Bars; next++)
        {
            Pattern pattern = Score.Patterns[names[next % names.Length]];
            // A pattern without lines is a bar of rest.
            int length = pattern.Lines.Count == 0 ? 1 : pattern.Length;
            foreach ((string track, string[] bars, Line source) in pattern.Lines)
            {
                // Where this line's notes begin in the list, so that "-" can hold a note over a
                // bar line but never one of another track or an earlier pattern.
                int first = Notes.Count;
                for (int i = 0; i < length && bar + i < section.Bars; i++)
                {
                    // Runs from 0 in the first bar to 1 in the last; a single bar would divide by
                    // zero. A force from 60 to 100 over 5 bars is 0.8 in the third.
                    double place = section.Bars == 1 ? 0 : (bar + i) / (section.Bars - 1.0);
                    double force = (section.Force.From + (section.Force.To - section.Force.From) * place) / 100;
                    // A line with fewer bars than the pattern starts over.
                    string text = bars[i % bars.Length];
                    // One colon anywhere in the bar makes it a list of named notes; otherwise each
                    // character is a step.
                    IEnumerable<(string What, double Length)> steps = text.Contains(':') ? ReadNotes(text, source) : ReadSteps(text);
                    LayBar(track, steps, (firstBar + bar + i) * Score.StepsPerBar, force, first, source);
                }
            }

            bar += length;
        }
    }

    /// <summary>
    /// Spaces are only for the reader. Eight characters in a bar of 16 last 2 sixteenths each.
    /// </summary>
    private IEnumerable<(string, double)> ReadSteps(string text)
    {
        string steps = text.Replace(" ", "");
        return steps.Select(step => (step.ToString(), (double)Score.StepsPerBar / steps.Length));
    }

    private IEnumerable<(string, double)> ReadNotes(string text, Line source)
    {
        // A length holds until the next one: "C4:6 E4 G4:4" is 6 + 6 + 4 = 16.
        double length = 4, sum = 0;
        foreach (string word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] parts = word.Split(':');
            if (parts.Length > 1)
                length = source.Number(parts[1]);
            sum += length;
            yield return (parts[0], length);
        }

        // Checked only when LayBar has read the last word, since this is an iterator.
        if (Math.Abs(sum - Score.StepsPerBar) > 0.01)
            throw source.Error($"a bar has {sum} sixteenths: {text}");
    }

    private void LayBar(string track, IEnumerable<(string What, double Length)> steps, double at, double force, int first, Line source)
    {
        foreach ((string what, double length) in steps)
        {
            if (what == "-")
            {
                // Lengthens each note of this line that ends right here, so a whole chord is held
                // at once. After a rest nothing matches, and the hold stays silent.
                for (int i = first; i < Notes.Count; i++)
                    if (Math.Abs(Notes[i].End - at) < 0.001)
                        Notes[i] = Notes[i] with { Length = Notes[i].Length + length };
            }
            else if (what.Length == 1 && "Xxo".Contains(what[0]))
                Notes.Add(new Note(track, 0, at, length, force * (what[0] == 'X' ? 1.1 : what[0] == 'x' ? 0.85 : 0.5), what[0]));
            else if (what.Length == 1 && "c12345678rtfsun".Contains(what[0]))
                Notes.Add(new Note(track, 0, at, length, force * Accent(at), what[0]));
            else if (what != ".")
                foreach (string name in what.Split('+'))
                    Notes.Add(new Note(track, Pitch.Parse(name, source), at, length, force * Accent(at), Written));
            at += length;
        }
    }

    /// <summary>
    /// The strongest beat that fits wins: in bars of 16, step 20 is no multiple of 16 or 8 but one
    /// of 4, so it gets 0.94.
    /// </summary>
    private double Accent(double at) =>
        at % Score.StepsPerBar == 0 ? 1 : at % 8 == 0 ? 0.97 : at % 4 == 0 ? 0.94 : at % 2 == 0 ? 0.88 : 0.82;

    /// <summary>Each bass note lies as near as possible to the last one, so that the line walks.</summary>
    private void FindBass()
    {
        // Starts from the middle of the range, which must contain each bass note's pitch class, or
        // MinBy throws. Distance counts first and the lower pitch wins a tie: from 40, pitch 34
        // scores 60 + 3 and pitch 46 scores 60 + 4.
        int last = (Score.BassLow + Score.BassHigh) / 2;
        foreach (Harmony harmony in Harmonies)
            harmony.Bass = last = Enumerable.Range(Score.BassLow, Score.BassHigh - Score.BassLow + 1)
                .Where(pitch => pitch % 12 == harmony.Chord.Bass).MinBy(pitch => Math.Abs(pitch - last) * 10 + pitch / 10);
    }

    /// <summary>Gives a step its pitch. Held over a change of chord it moves along, unless the note stays.</summary>
    private IEnumerable<Note> Sound(Note note)
    {
        if (note.Role is Written or 'X' or 'x' or 'o')
            return [note];
        // A whole chord becomes four notes, one for each voice, and each goes through Sound by
        // itself.
        if (note.Role == 'c')
            return Enumerable.Range(0, 4).SelectMany(voice => Sound(note with { Role = (char)('1' + voice), Force = note.Force }));
        var found = new List<Note>();
        for (int i = 0; i < Harmonies.Count; i++)
        {
            // The part of the note inside this harmony. A note from 12 to 20 over a change at 16
            // is split into 12 to 16 and 16 to 20, and joined again below if both get the same
            // pitch.
            double start = Math.Max(note.Start, Harmonies[i].Start), end = Math.Min(note.End, Harmonies[i].End);
            if (end <= start)
                continue;
            int pitch = PitchOf(note.Role, i) + 12 * Score.Tracks[note.Track].Octave;
            if (found.Count > 0 && found[^1].Pitch == pitch)
                found[^1] = found[^1] with { Length = end - found[^1].Start };
            else
                found.Add(note with { Pitch = pitch, Start = start, Length = end - start });
        }

        return found;
    }

    private int PitchOf(char role, int index)
    {
        Harmony now = Harmonies[index];
        // After the last harmony comes the first, so a loop's end leads back to its start.
        int next = Harmonies[(index + 1) % Harmonies.Count].Bass;
        return role switch
        {
            >= '1' and <= '4' => now.Voices[role - '1'],
            >= '5' and <= '8' => now.Voices[role - '5'] + 12,
            'r' => now.Bass,
            'u' => now.Bass + 12,
            't' => Above(now, 2, 5),
            'f' => Above(now, 6, 8),
            's' => Above(now, 9, 11),
            _ => Approach(now, next),
        };
    }

    /// <summary>The chord's note in this span above the bass; the root's octave where the chord has none.</summary>
    private static int Above(Harmony now, int from, int to)
    {
        // The lowest match wins. In a sus4 chord over its root, steps 2 to 4 are missing, so the
        // third becomes step 5.
        for (int step = from; step <= to; step++)
            if (now.Chord.Has(now.Bass + step))
                return now.Bass + step;
        return now.Bass + 12;
    }

    /// <summary>The step before the next bass note, from our side if that doesn't rub against the chord.</summary>
    private int Approach(Harmony now, int next)
    {
        // The side from which the line comes: from bass 36 to 41 it is -1, so 40 is tried first.
        // It is 0 when the bass stays, and then no side is tried.
        int way = Math.Sign(now.Bass - next);
        foreach (int side in (int[])(way == 0 ? [] : [way, -way]))
        {
            int pitch = next + side;
            // Moves further from the next bass until the pitch is in the scale or the chord.
            while (!Score.Scale.Contains(pitch % 12) && !now.Chord.Has(pitch))
                pitch += side;
            // Rejects a pitch with a voice one semitone above it, octaves aside.
            if (!now.Voices.Any(voice => (voice - pitch) % 12 == 1))
                return pitch;
        }

        return Above(now, 6, 8);
    }
}
