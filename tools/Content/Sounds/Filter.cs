/*
 * Filters one channel: Set turns cutoff and resonance into coefficients, and Run carries _s1 and
 * _s2 from sample to sample. Set leaves those two alone, so it can be called in mid-sound.
 */
namespace Zentor.Content.Sounds;

/// <summary>State-variable filter, 12 dB per octave; stays stable while its cutoff moves.</summary>
public struct Filter(Pass pass)
{
    private double _a1, _a2, _a3, _damping, _s1, _s2;

    public void Set(double hertz, double resonance)
    {
        // The clamp keeps the angle below a quarter turn, where the tangent would run to infinity.
        double g = Math.Tan(Math.PI * Math.Clamp(hertz, 10, 20000) / Stereo.Rate);
        _damping = 1 / resonance;
        _a1 = 1 / (1 + g * (g + _damping));
        _a2 = g * _a1;
        _a3 = g * _a2;
    }

    public double Run(double input)
    {
        double v3 = input - _s2;
        double band = _a1 * _s1 + _a2 * v3;
        double low = _s2 + _a2 * _s1 + _a3 * v3;
        _s1 = 2 * band - _s1;
        _s2 = 2 * low - _s2;
        return pass switch
        {
            Pass.Low => low,
            Pass.High => input - _damping * band - low,
            Pass.Band => _damping * band,
            _ => input,
        };
    }
}
