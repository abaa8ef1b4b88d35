namespace Zentor.Content.Sounds;

/// <summary>One of a layer's oscillators, a little out of tune and to one side.</summary>
public struct Voice
{
    private readonly Wave _wave;
    private readonly double _duty, _left, _right;
    private readonly uint _seed;
    private double _phase;

    public double Detune { get; }

    public Voice(Layer layer, int number, uint seed, double velocity)
    {
        double side = layer.Voices == 1 ? 0 : 2.0 * number / (layer.Voices - 1) - 1;
        double angle = (Math.Clamp(side * layer.Width + layer.Pan, -1, 1) + 1) * Math.PI / 4;
        double gain = layer.Gain * velocity / Math.Sqrt(layer.Voices);
        (_wave, _duty, _seed) = (layer.Wave, layer.Duty, seed + (uint)number * 7919);
        (_left, _right) = (Math.Cos(angle) * gain, Math.Sin(angle) * gain);
        Detune = Math.Pow(2, side * layer.Detune / 1200);
        // A single voice starts at zero, so that every kick and bass note hits alike.
        _phase = layer.Voices == 1 ? 0 : Synth.Hash(_seed) / (double)uint.MaxValue;
    }

    /// <summary>Adds the next samples.</summary>
    /// <param name="shift">Phase modulation for each sample.</param>
    /// <param name="step">Cycles for each sample.</param>
    /// <param name="time">Samples since the start. Noise depends only on it, so that it can loop.</param>
    public void Add(Span<double> left, Span<double> right, ReadOnlySpan<double> shift, double step, int time)
    {
        for (int i = 0; i < left.Length; i++)
        {
            double phase = _phase + shift[i];
            phase -= Math.Floor(phase);
            double value = _wave switch
            {
                Wave.Sine => Math.Sin(2 * Math.PI * phase),
                Wave.Triangle => 1 - 4 * Math.Abs(phase - 0.5),
                Wave.Saw => 2 * phase - 1 - Corner(phase, step),
                Wave.Pulse => (phase < _duty ? 2 : 0) - 2 * _duty + Corner(phase, step)
                    - Corner(phase < _duty ? phase + 1 - _duty : phase - _duty, step),
                _ => Synth.Hash(_seed + (uint)(time + i) * 2654435761) / (uint.MaxValue / 2.0) - 1,
            };
            left[i] += value * _left;
            right[i] += value * _right;
            _phase += step;
        }

        _phase -= Math.Floor(_phase);
    }

    /// <summary>Rounds the jump of a saw or pulse over two samples: without it high notes whistle.</summary>
    private static double Corner(double phase, double step)
    {
        if (phase < step)
        {
            double t = phase / step;
            return t + t - t * t - 1;
        }

        if (phase > 1 - step)
        {
            double t = (phase - 1) / step;
            return t * t + t + t + 1;
        }

        return 0;
    }
}
