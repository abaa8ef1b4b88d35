/*
 * Reads a sound effect from its source and renders it at a set loudness. Read gives the lines it
 * doesn't know to the recipe and collects the notes; Render plays them through Synth, runs the
 * recipe's units, sets the level and limits the peaks. A loop is played for several rounds and
 * only the last is kept, so that tails of earlier rounds sound in it.
 */
namespace Zentor.Content.Sounds;

/// <summary>A sound effect: a recipe, the notes it plays, and how loud it is against the music.</summary>
public sealed class Effect
{
    private const double MusicLoudness = -18;

    private readonly Recipe _recipe = new();
    private readonly List<(int[] Pitches, double Start, double Length)> _notes = [];
    private double _level, _loop;

    public string Name { get; }
    public bool Loop => _loop > 0;

    private Effect(string name) => Name = name;

    public static Effect Read(string path)
    {
        var effect = new Effect(Path.GetFileNameWithoutExtension(path));
        foreach (Line line in Line.Read(path))
        {
            if (line.Take("level"))
                effect._level = line.Number();
            else if (line.Take("loop"))
                effect._loop = line.Milliseconds();
            else if (line.Take("notes"))
                effect.ReadNotes(line);
            else if (!effect._recipe.Read(line))
                throw line.Error("an effect has level, loop, notes, layers and units");
        }

        // Without a notes line, pitch 60 sounds for the whole loop, or for 100 ms.
        if (effect._notes.Count == 0)
            effect._notes.Add(([60], 0, effect.Loop ? effect._loop : 0.1));
        return effect;
    }

    /// <summary>
    /// A length holds until another is given: "C4:200 . E4+G4" plays C4 for 200 ms, rests as long,
    /// then plays both notes at 0.4 s.
    /// </summary>
    private void ReadNotes(Line line)
    {
        double start = 0, length = 0.1;
        while (!line.AtEnd)
        {
            string[] parts = line.Word().Split(':');
            if (parts.Length > 1)
                length = line.Number(parts[1]) / 1000;
            if (parts[0] != ".")
                _notes.Add(([.. parts[0].Split('+').Select(name => Pitch.Parse(name, line))], start, length));
            start += length;
        }
    }

    public Stereo Render()
    {
        // Whole steps, so that glides and filters close too.
        int period = (int)(_loop * Stereo.Rate) / Synth.ControlStep * Synth.ControlStep;
        // Whole rounds of at least 3 s in all: a loop of 2 s gets two.
        int lead = Loop ? period * (int)Math.Ceiling(3.0 * Stereo.Rate / period) : 0;
        double tail = _recipe.Layers.Max(layer => layer.At + layer.Attack + (layer.Struck ? layer.Decay : layer.Release));
        int length = Loop ? lead + period : (int)((_notes.Max(note => note.Start + note.Length) + tail + 2) * Stereo.Rate);
        var sound = new Stereo(length);
        var synth = new Synth(sound, false, period);
        // Outside a loop the period is 0, so only the test for round 0 ends this.
        for (int round = 0; round * (double)period < length && (round == 0 || Loop); round++)
        {
            for (int i = 0; i < _notes.Count; i++)
            {
                (int[] pitches, double start, double hold) = _notes[i];
                bool drone = Loop && hold >= _loop; // sounds all the time: one long note, not one for each round
                if (drone && round > 0)
                    continue;
                double from = i > 0 ? Pitch.Frequency(_notes[i - 1].Pitches[0]) : 0;
                foreach (int pitch in pitches)
                    synth.Play(_recipe, new Tone(start + (double)round * period / Stereo.Rate, drone ? sound.Seconds : hold,
                        Pitch.Frequency(pitch), 0.8, from), (uint)(i * 131 + pitch), first: i == 0 && pitch == pitches[0]);
            }
        }

        if (Loop)
            sound = sound.Slice(lead, period);
        // Runs after the cut, and tells the units the loop's length so that their waves can close;
        // 0 means no loop.
        sound.Run([.. _recipe.Units.Select(make => make((double)period / Stereo.Rate))], Loop);
        if (!Loop)
            sound = sound.Trim(0.02);
        // A sound measured at -24 with level 0 is raised by 6 dB. That can lift peaks, so the
        // limiter comes after it.
        sound.Scale(Decibel.ToGain(MusicLoudness + _level - Loudness.Loudest(sound, 0.2)));
        Limiter.Run(sound, Loop);
        return sound;
    }
}
