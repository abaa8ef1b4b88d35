/*
 * Renders tones by adding up the layers of a recipe. Play works through a layer in blocks of 32
 * samples: pitch, modulation index, cutoff and tremolo are set once a block, the voices fill two
 * buffers, and filter and envelope are applied sample by sample on the way into the target. The
 * target is added to and never cleared, so many notes can share it.
 */
namespace Zentor.Content.Sounds;

/// <summary>Plays notes of a recipe into a sound.</summary>
/// <param name="target">The sound to which the notes are added.</param>
/// <param name="wrap">Notes that are longer than the sound continue at its start.</param>
/// <param name="period">For effects that loop: samples after which every oscillator must be back at its start; 0 for no loop.</param>
public sealed class Synth(Stereo target, bool wrap, int period = 0)
{
    public const int ControlStep = 32; // samples between two looks at glides, vibrato and filter

    public void Play(Recipe recipe, Tone tone, uint seed, bool first = true)
    {
        foreach (Layer layer in recipe.Layers)
        {
            // The seed moves on even for a layer that is skipped, so the others sound the same
            // whether or not this is the first note. Adding 1 matters because Hash turns 0 into 0.
            seed = Hash(seed + 1);
            if (first || !layer.Once)
                Play(layer, tone, seed);
        }
    }

    private void Play(Layer layer, Tone tone, uint seed)
    {
        var voices = new Voice[layer.Voices];
        for (int v = 0; v < voices.Length; v++)
            voices[v] = new Voice(layer, v, seed, tone.Velocity);
        bool centred = voices.Length == 1 && layer.Pan == 0; // both channels are equal: calculate one
        Filter filterLeft = new(layer.Pass), filterRight = new(layer.Pass);
        // Scales the cutoff: the factor is 1 at velocity 0.8 and 261.6 Hz, and 2 to the power
        // 0.32, about 1.25, at velocity 1.
        double brightness = Math.Pow(2, 1.6 * (tone.Velocity - 0.8)) * Math.Pow(tone.Frequency / 261.6, layer.Follow);

        // A struck layer rings for its attack and decay whatever the tone's length. The least
        // attack, 22 samples, avoids a click.
        double attack = Math.Max(layer.Attack, 0.0005), held = layer.Struck ? attack + layer.Decay : tone.Length;
        double release = layer.Struck ? 0 : Math.Max(layer.Release, 0.003);
        int attackEnd = (int)(attack * Stereo.Rate), heldEnd = (int)(held * Stereo.Rate), total = (int)((held + release) * Stereo.Rate);
        // A factor for each sample that leaves 0.001 of the distance to the sustain level after
        // the decay time.
        double fall = Math.Pow(0.001, 1 / (Math.Max(layer.Decay, 0.001) * Stereo.Rate));
        double fade = Math.Pow(0.001, 1 / (Math.Max(release, 0.003) * Stereo.Rate));
        double level = 0, modulator = 0;

        int at = (int)Math.Round((tone.Start + layer.At) * Stereo.Rate);
        // Adding the length first allows a start up to one length before zero.
        if (wrap)
            at = (at + target.Length) % target.Length;
        // Allocated once outside the loop, because stack memory is only given back when the method
        // returns.
        Span<double> left = stackalloc double[ControlStep], right = stackalloc double[ControlStep], shift = stackalloc double[ControlStep];
        for (int block = 0; block < total; block += ControlStep)
        {
            // In a loop, Closed moves a frequency to whole cycles: with a period of 4410 samples,
            // 443 Hz makes 44.3 cycles and becomes 440 Hz.
            double time = (double)block / Stereo.Rate, frequency = Closed(Frequency(layer, tone, time));
            // Dividing by 2 pi turns the index from radians into cycles, the unit in which the
            // modulator's phase is counted.
            double index = layer.FmIndex.At(time) / (2 * Math.PI);
            for (int i = 0; i < ControlStep && index > 0; i++)
            {
                modulator += frequency * layer.FmRatio / Stereo.Rate;
                shift[i] = index * Math.Sin(2 * Math.PI * modulator);
            }

            // Voices add to the buffers, so these must be empty before each block.
            left.Clear();
            right.Clear();
            foreach (ref Voice voice in voices.AsSpan())
                voice.Add(left, right, shift, Closed(frequency * voice.Detune) / Stereo.Rate, period == 0 ? block : block % period);

            if (layer.Pass != Pass.None)
            {
                filterLeft.Set(layer.Cutoff.At(time) * brightness, layer.Resonance);
                filterRight.Set(layer.Cutoff.At(time) * brightness, layer.Resonance);
            }

            // Tremolo only lowers the level, swinging between 1 and 1 minus the depth.
            double tremolo = layer.TremoloDepth == 0 ? 1
                : 1 - layer.TremoloDepth * (0.5 + 0.5 * Math.Sin(2 * Math.PI * Closed(layer.TremoloRate) * time));
            for (int i = 0; i < ControlStep && block + i < total; i++, at++)
            {
                if (at >= target.Length)
                {
                    if (!wrap)
                        return;
                    at = 0;
                }

                // Release is tested first and multiplies whatever level was reached, so a tone
                // that ends during its attack fades from there without a jump.
                if (block + i >= heldEnd)
                    level *= fade;
                else if (block + i < attackEnd)
                    level = (double)(block + i) / attackEnd;
                else
                    level = layer.Sustain + (level - layer.Sustain) * fall;
                float outLeft = (float)(filterLeft.Run(left[i]) * level * tremolo);
                target.Left[at] += outLeft;
                target.Right[at] += centred ? outLeft : (float)(filterRight.Run(right[i]) * level * tremolo);
            }
        }
    }

    private double Frequency(Layer layer, Tone tone, double time)
    {
        double frequency = layer.Pitch?.At(time) ?? tone.Frequency * layer.Ratio.At(time);
        // Slides from the previous pitch: at time 0 the whole interval is left, and after the
        // slide time exp(-4), about 2 percent of it.
        if (layer.Slide > 0 && tone.From > 0)
            frequency *= Math.Pow(tone.From / tone.Frequency, Math.Exp(-4 * time / layer.Slide));
        if (layer.VibratoCents > 0 && time > layer.VibratoDelay)
        {
            // The depth grows over 0.4 seconds after the delay. 17.31 cents end at 0.01, a swing
            // of 1 percent each way.
            double depth = layer.VibratoCents / 1731 * Math.Min(1, (time - layer.VibratoDelay) / 0.4); // 1731 cents = a factor of e
            frequency *= 1 + depth * Math.Sin(2 * Math.PI * Closed(layer.VibratoRate) * time);
        }

        return frequency;
    }

    /// <summary>The nearest frequency with a whole number of cycles in the loop.</summary>
    private double Closed(double hertz) =>
        period == 0 ? hertz : Math.Round(hertz * period / Stereo.Rate) * Stereo.Rate / period;

    /// <summary>
    /// Mixes the bits so that neighbouring seeds give unrelated values. It has no state: the same
    /// seed gives the same result in each build.
    /// </summary>
    public static uint Hash(uint x)
    {
        x = (x ^ (x >> 16)) * 0x7feb352d;
        x = (x ^ (x >> 15)) * 0x846ca68b;
        return x ^ (x >> 16);
    }
}
