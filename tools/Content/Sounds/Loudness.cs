/*
 * Measures loudness as the mean power of blocks, after each channel has passed the ear's
 * weighting. Blocks gathers the power in short hops and adds these up to overlapping blocks; Whole
 * averages the blocks that pass two gates, while Loudest takes the strongest one.
 */
namespace Zentor.Content.Sounds;

/// <summary>Loudness as broadcasters measure it (ITU-R BS.1770), in LUFS.</summary>
public static class Loudness
{
    /// <summary>The whole sound; pauses don't count.</summary>
    public static double Whole(Stereo sound)
    {
        double[] blocks = Blocks(sound, 0.4, 0.1);
        double[] heard = [.. blocks.Where(power => Of(power) > -70)];
        // In silence no block is left, and Average would throw.
        if (heard.Length == 0)
            return -70;
        // The second gate lies 10 below the mean of the first, so quiet passages don't pull the
        // result down. The strongest block always passes, so the next Average has input.
        double gate = Of(heard.Average()) - 10;
        return Of(heard.Where(power => Of(power) > gate).Average());
    }

    /// <summary>Loudness of the loudest stretch: the measure for short sounds.</summary>
    public static double Loudest(Stereo sound, double seconds) => Of(Blocks(sound, seconds, 0.01).Max());

    private static double Of(double power) => -0.691 + 10 * Math.Log10(Math.Max(power, 1e-12));

    private static double[] Blocks(Stereo sound, double seconds, double step)
    {
        // A block is a whole number of hops: 0.4 s in steps of 0.1 s makes 4.
        int hop = (int)(step * Stereo.Rate), size = (int)Math.Round(seconds / step);
        var powers = new double[(sound.Length + hop - 1) / hop];
        // Both channels add to the same powers, but each needs new filters, since these carry
        // state.
        foreach (float[] channel in new[] { sound.Left, sound.Right })
        {
            (Biquad shelf, Biquad high) = (Biquad.EarShelf(), Biquad.EarHigh());
            for (int i = 0; i < channel.Length; i++)
            {
                double weighed = high.Run(shelf.Run(channel[i]));
                // Dividing by the length of a whole block here makes the sum of its hops a mean
                // square.
                powers[i / hop] += weighed * weighed / (hop * size);
            }
        }

        // Still divided by the full block: a sound half as long reads 3 dB lower.
        if (powers.Length <= size)
            return [powers.Sum()]; // a shorter sound is quieter, as for the ear
        // 10 hops with 4 to a block give 7 blocks.
        return [.. Enumerable.Range(0, powers.Length - size + 1).Select(i => powers.AsSpan(i, size).ToArray().Sum())];
    }

    /// <summary>The ear's weighting: a shelf of +4 dB above 1.7 kHz, and less bass.</summary>
    private struct Biquad(double b0, double b1, double b2, double a1, double a2)
    {
        private double _s1, _s2;

        public static Biquad EarShelf()
        {
            double k = Math.Tan(Math.PI * 1681.974450955533 / Stereo.Rate), q = 0.7071752369554196;
            double high = Math.Pow(10, 3.999843853973347 / 20), band = Math.Pow(high, 0.4996667741545416), all = 1 + k / q + k * k;
            return new Biquad((high + band * k / q + k * k) / all, 2 * (k * k - high) / all, (high - band * k / q + k * k) / all,
                2 * (k * k - 1) / all, (1 - k / q + k * k) / all);
        }

        public static Biquad EarHigh()
        {
            double k = Math.Tan(Math.PI * 38.13547087602444 / Stereo.Rate), q = 0.5003270373238773, all = 1 + k / q + k * k;
            return new Biquad(1, -2, 1, 2 * (k * k - 1) / all, (1 - k / q + k * k) / all);
        }

        public double Run(double input)
        {
            double output = b0 * input + _s1;
            _s1 = b1 * input - a1 * output + _s2;
            _s2 = b2 * input - a2 * output;
            return output;
        }
    }
}
