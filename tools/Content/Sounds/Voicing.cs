/*
 * Finds the cheapest path through the chords by dynamic programming. Choices lists the playable
 * voicings of each chord; Solve then gives each one the lowest cost of reaching it, made up of
 * Move from the previous chord, Colour for the voicing itself and Clash with the melody. Stored
 * back pointers lead from the cheapest end to the result. Costs are only compared with each other,
 * so changing one weight shifts the balance of the rest.
 */
namespace Zentor.Content.Sounds;

/// <summary>
/// Spreads each chord over four voices so that the whole piece moves in small steps, without parallel fifths and octaves
/// (bass included), and keeps out of the melody's way.
/// </summary>
public static class Voicing
{
    private const int Rounds = 3; // a loop is solved three times in a row, and the middle round is used: it fits at both ends

    /// <summary>
    /// Chords, bass and melody run in parallel, one entry for each chord, and there must be at
    /// least one chord. Each result holds four pitches, lowest first.
    /// </summary>
    public static int[][] Solve(IReadOnlyList<Chord> chords, int[] bass, IReadOnlyList<int[]> melody, int low, int high)
    {
        int count = chords.Count, total = count * Rounds;
        int[][][] choices = [.. chords.Select((chord, i) => Choices(chord, low, high, bass[i]))];
        var costs = new double[total][];
        var from = new int[total][];
        for (int i = 0; i < total; i++)
        {
            // Wraps round, so the first chord of a round follows the last one of the round before.
            int here = i % count, before = (i + count - 1) % count;
            (costs[i], from[i]) = (new double[choices[here].Length], new int[choices[here].Length]);
            for (int a = 0; a < choices[here].Length; a++)
            {
                int[] voices = choices[here][a];
                double best = 0;
                if (i > 0)
                {
                    best = double.MaxValue;
                    for (int b = 0; b < choices[before].Length; b++)
                    {
                        double cost = costs[i - 1][b] + Move(choices[before][b], voices, bass[before], bass[here]);
                        // Remembers which earlier voicing was cheapest; a tie keeps the first
                        // found.
                        if (cost < best)
                            (best, from[i][a]) = (cost, b);
                    }
                }

                costs[i][a] = best + Colour(chords[here], voices, (low + high) / 2.0) + Clash(voices, melody[here]);
            }
        }

        var result = new int[count][];
        int choice = Array.IndexOf(costs[^1], costs[^1].Min());
        // Walks back through the last two rounds. With 4 chords, steps 11 to 8 fill the result and
        // 7 to 4 overwrite it with the middle round.
        for (int i = total - 1; i >= count; i--)
        {
            result[i % count] = choices[i % count][choice];
            choice = from[i][choice];
        }

        return result;
    }

    private static int[][] Choices(Chord chord, int low, int high, int bass)
    {
        int[] notes = [.. Enumerable.Range(low, high - low + 1).Where(pitch => chord.Has(pitch) && pitch > bass + 4)];
        // Root and fifth may be missing from a voicing; every other step of the chord must be
        // there.
        int[] colours = [.. chord.Steps.Where(step => step is not (0 or 7))];
        var found = new List<int[]>();
        foreach (int a in notes)
            foreach (int b in notes.Where(pitch => pitch > a && pitch <= a + 12))
                foreach (int c in notes.Where(pitch => pitch > b && pitch <= b + 9))
                    foreach (int d in notes.Where(pitch => pitch > c && pitch <= c + 9))
                    {
                        int[] voices = [a, b, c, d];
                        bool complete = colours.All(step => voices.Any(pitch => pitch % 12 == (chord.Root + step) % 12));
                        // Bars a semitone or a minor ninth between two voices; a major seventh
                        // (11) is allowed.
                        bool harsh = voices.Any(x => voices.Any(y => y - x is 1 or 13));
                        if (complete && !harsh)
                            found.Add(voices);
                    }

        return found.Count > 0 ? [.. found] : throw new FormatException($"no voicing for {chord.Name}: widen 'voicing'");
    }

    private static double Move(int[] from, int[] to, int bassFrom, int bassTo)
    {
        double cost = 0;
        for (int i = 0; i < 4; i++)
        {
            int way = Math.Abs(to[i] - from[i]);
            // Up to four semitones cost their size, each further one four: a leap of 6 costs 6 + 3
            // * 2 = 12.
            cost += way + (way > 4 ? 3 * (way - 4) : 0);
        }

        return cost + 60 * Parallels([bassFrom, .. from], [bassTo, .. to]).Count();
    }

    /// <summary>Pairs of voices that move in the same direction and stay a perfect fifth or octave apart.</summary>
    public static IEnumerable<(int Lower, int Upper)> Parallels(int[] from, int[] to)
    {
        // C and G (48, 55) moving to D and A (50, 57) is reported: both rise and the interval
        // stays 7. Remainders make a twelfth count as a fifth; a voice that stays still is never
        // part of a pair.
        for (int i = 0; i < from.Length; i++)
            for (int k = i + 1; k < from.Length; k++)
                if (to[i] != from[i] && Math.Sign(to[i] - from[i]) == Math.Sign(to[k] - from[k])
                    && (from[k] - from[i]) % 12 is 0 or 7 && (to[k] - to[i]) % 12 == (from[k] - from[i]) % 12)
                    yield return (i, k);
    }

    private static double Colour(Chord chord, int[] voices, double middle)
    {
        double cost = 0.4 * Math.Abs(voices.Average() - middle);
        if (!voices.Any(pitch => pitch % 12 == (chord.Root + 7) % 12))
            cost += 1;
        // Each doubled note name costs 3, so a triad, which must double one, pays at least that.
        cost += 3 * (4 - voices.Select(pitch => pitch % 12).Distinct().Count());
        return cost + (voices[1] - voices[0] < 3 && voices[0] < 55 ? 4 : 0); // a second in the bass sounds muddy
    }

    /// <summary>
    /// Counts each pair of melody note and voice, whichever is higher; a chord without melody notes
    /// costs nothing here.
    /// </summary>
    private static double Clash(int[] voices, int[] melody) =>
        20 * melody.Sum(note => voices.Count(pitch => Math.Abs(note - pitch) is 1 or 13));
}
