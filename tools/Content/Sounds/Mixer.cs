/*
 * Turns a Performance into finished stereo sound. Mix renders the tracks in parallel through Play,
 * adds each one to the dry mix and to the echo and reverb buses, runs the buses, then filters,
 * saturates, levels and limits the sum. Play synthesizes the notes of one track with small random
 * shifts, sets it to its level and pans it. Duck works out beforehand, once for all tracks, the
 * curve by which kicks push them down.
 */
namespace Zentor.Content.Sounds;

/// <summary>Plays a piece. Every track is measured and set to its level, so a mix can be written down without hearing it.</summary>
public static class Mixer
{
    public static Stereo Mix(Performance performance)
    {
        Score score = performance.Score;
        double seconds = score.Bars * score.StepsPerBar * score.StepSeconds;
        int length = (int)Math.Round(seconds * Stereo.Rate);
        float[] duck = Duck(performance, length);
        var mix = new Stereo(length);
        var echo = new Stereo(length);
        var reverb = new Stereo(length);
        Track[] tracks = [.. score.Tracks.Values];
        var sounds = new Stereo?[tracks.Length];
        int added = 0;
        Parallel.For(0, tracks.Length, i =>
        {
            Stereo sound = Play(performance, tracks[i], length, duck);
            // The lock also guards added and the three sums. If tracks 1 and 2 finish before track
            // 0, they wait in sounds, and the arrival of 0 adds all three.
            lock (sounds)
            {
                sounds[i] = sound;
                // Add the tracks up in a fixed order: floating-point sums would otherwise differ between builds.
                for (; added < tracks.Length && sounds[added] is { } next; added++)
                {
                    mix.Add(next, 1);
                    echo.Add(next, tracks[added].Echo);
                    reverb.Add(next, tracks[added].Reverb);
                    sounds[added] = null; // some 30 MB
                }
            }
        });

        echo.Run([new Echo(score.EchoSteps * score.StepSeconds, score.EchoFeedback, 1, dry: 0)], score.Loop);
        mix.Add(echo, 1);
        // Echoes get reverb too, so the echo bus must have run by now and the reverb bus must not.
        reverb.Add(echo, 0.3);
        reverb.Run([new Reverb(score.ReverbSeconds, 1, dry: 0)], score.Loop);
        mix.Add(reverb, 1);
        // Even at 0 dB the drive bends peaks: 1 becomes tanh(1), about 0.76. The loudness is
        // therefore measured after it.
        mix.Run([new Cut(Pass.High, 28), new Drive(0)], score.Loop);
        if (!score.Loop)
            mix = mix.Trim(score.Fade);
        mix.Scale(Decibel.ToGain(score.Loudness - Loudness.Whole(mix)));
        Limiter.Run(mix, score.Loop);
        return mix;
    }

    private static Stereo Play(Performance performance, Track track, int length, float[] duck)
    {
        Score score = performance.Score;
        Note[] notes = [.. performance.Notes.Where(note => note.Track == track.Name)];
        var sound = new Stereo(length);
        var synth = new Synth(sound, score.Loop);
        // Seeded by name, so that each build rolls the same dice; string.GetHashCode would differ
        // from run to run.
        uint seed = track.Name.Aggregate(17u, (hash, letter) => Synth.Hash(hash + letter));
        for (int i = 0; i < notes.Length; i++)
        {
            Note note = notes[i];
            uint dice = Synth.Hash(seed + (uint)i);
            // Two chances less 1 lie between -1 and 1, mostly near 0.
            double late = score.LooseTime * (track.Tight ? 0.25 : 1) * (Chance(dice) + Chance(dice + 1) - 1);
            double force = note.Force * (1 + score.LooseForce * (2 * Chance(dice + 2) - 1));
            // A slide needs a note that ends where this one starts, within a hundredth of a
            // sixteenth. This relies on the notes being sorted by start.
            Note? before = i > 0 && Math.Abs(notes[i - 1].End - note.Start) < 0.01 ? notes[i - 1] : null;
            double start = note.Start * score.StepSeconds + late;
            synth.Play(track.Instrument, new Tone(score.Loop ? start : Math.Max(0, start), note.Length * score.StepSeconds,
                Pitch.Frequency(note.Pitch == 0 ? 60 : note.Pitch), force,
                before == null ? 0 : Pitch.Frequency(before.Pitch)), dice);
        }

        sound.Run([.. track.Instrument.Units.Select(make => make(score.Loop ? sound.Seconds : 0))], score.Loop);
        double gain = Decibel.ToGain(track.Level + score.Loudness - Loudness.Whole(sound));
        // A Duck of 6 gives a depth of about 0.5, so a kick halves the sound. Pan -1 to 1 becomes
        // 0 to 90 degrees: in the middle both factors are 1, at a side 1.41 and 0, which keeps the
        // power equal.
        double depth = 1 - Decibel.ToGain(-track.Duck), angle = (track.Pan + 1) * Math.PI / 4;
        for (int i = 0; i < length; i++)
        {
            double now = gain * (1 - depth * duck[i]);
            sound.Left[i] *= (float)(now * Math.Cos(angle) * Math.Sqrt(2));
            sound.Right[i] *= (float)(now * Math.Sin(angle) * Math.Sqrt(2));
        }

        return sound;
    }

    private static double Chance(uint seed) => Synth.Hash(seed) / (double)uint.MaxValue;

    /// <summary>1 at each kick, back to 0 within 220 ms; rises over 4 ms so that nothing clicks.</summary>
    private static float[] Duck(Performance performance, int length)
    {
        var duck = new float[length];
        const int rise = 176, fall = 9700;
        foreach (Note note in performance.Notes.Where(note => note.Track == "kick"))
        {
            int start = (int)(note.Start * performance.Score.StepSeconds * Stereo.Rate);
            for (int i = -rise; i < fall; i++)
            {
                // The fall is squared: halfway down, the value is 0.5 * 0.5 = 0.25.
                float value = i < 0 ? 1 + (float)i / rise : (1 - (float)i / fall) * (1 - (float)i / fall);
                // In C# % keeps the sign, so the length is added: a kick at 0 starts its rise at
                // -176, which becomes length - 176.
                int at = ((start + i) % length + length) % length;
                duck[at] = Math.Max(duck[at], value);
            }
        }

        return duck;
    }
}
