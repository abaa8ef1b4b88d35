/*
 * Converts between decibels and amplitude factors.
 */
namespace Zentor.Content.Sounds;

public static class Decibel
{
    public static double ToGain(double decibel) => Math.Pow(10, decibel / 20);
    /// <summary>
    /// The floor turns silence into -180 dB, not minus infinity.
    /// </summary>
    public static double Of(double gain) => 20 * Math.Log10(Math.Max(gain, 1e-9));
}
