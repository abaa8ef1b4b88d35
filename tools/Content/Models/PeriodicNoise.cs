namespace Zentor.Content.Models;

/// <summary>Gradient noise that repeats along z, so that both ends of a tile fit together.</summary>
public sealed class PeriodicNoise(int seed, float length)
{
    public float At(float x, float z, float wavelength, float stretch = 1)
    {
        // A whole number of waves must fit the tile, so the wavelength asked for is only nearly met.
        int period = Math.Max(1, (int)MathF.Round(length / (wavelength * stretch)));
        float u = x / wavelength, v = z / length * period;
        int i = (int)MathF.Floor(u), j = (int)MathF.Floor(v);
        float fu = u - i, fv = v - j, su = Ease(fu), sv = Ease(fv);
        return 1.5f * float.Lerp(
            float.Lerp(Slope(i, j, fu, fv), Slope(i + 1, j, fu - 1, fv), su),
            float.Lerp(Slope(i, j + 1, fu, fv - 1), Slope(i + 1, j + 1, fu - 1, fv - 1), su), sv);

        float Slope(int a, int b, float du, float dv)
        {
            (float sin, float cos) = MathF.SinCos(Hash(a, (b % period + period) % period, period) * MathF.Tau);
            return cos * du + sin * dv;
        }
    }

    public float Layers(float x, float z, float wavelength, int octaves, float stretch, bool ridged)
    {
        float sum = 0, weight = 1, total = 0;
        for (int octave = 0; octave < octaves; octave++, wavelength /= 2, weight /= 2)
        {
            float value = At(x + octave * 97, z, wavelength, stretch);
            sum += weight * (ridged ? 1 - 2 * MathF.Abs(value) : value);
            total += weight;
        }

        return sum / total;
    }

    /// <summary>A number from 0 to 1 that is the same for the same place on every machine.</summary>
    public float Hash(int a, int b, int c = 0)
    {
        uint h = (uint)(seed * 374761393 + a * 668265263 + b * 2147483647 + c * 1274126177);
        h = (h ^ h >> 15) * 2246822519;
        h = (h ^ h >> 13) * 3266489917;
        return (h ^ h >> 16) / (float)uint.MaxValue;
    }

    private static float Ease(float t) => t * t * t * (t * (t * 6 - 15) + 10);
}
