/*
 * Holds a stereo sound in two float arrays of equal length and offers the operations that work on
 * all of it. Add, Scale and Run change the samples in place, while Slice and Trim return a new
 * sound and leave this one alone.
 */
namespace Zentor.Content.Sounds;

/// <summary>Two channels of samples at 44.1 kHz.</summary>
public sealed class Stereo(int length)
{
    public const int Rate = 44100;

    public float[] Left { get; } = new float[length];
    public float[] Right { get; } = new float[length];
    public int Length => Left.Length;
    public double Seconds => (double)Length / Rate;

    /// <summary>
    /// The other sound must be at least as long as this one; anything beyond this length is
    /// ignored.
    /// </summary>
    public void Add(Stereo other, double gain)
    {
        for (int i = 0; i < Length; i++)
        {
            Left[i] += (float)(other.Left[i] * gain);
            Right[i] += (float)(other.Right[i] * gain);
        }
    }

    public void Scale(double gain)
    {
        for (int i = 0; i < Length; i++)
        {
            Left[i] *= (float)gain;
            Right[i] *= (float)gain;
        }
    }

    public Stereo Slice(int start, int length)
    {
        var slice = new Stereo(length);
        Array.Copy(Left, start, slice.Left, 0, length);
        Array.Copy(Right, start, slice.Right, 0, length);
        return slice;
    }

    public double Peak()
    {
        float peak = 0;
        for (int i = 0; i < Length; i++)
            peak = Math.Max(peak, Math.Max(Math.Abs(Left[i]), Math.Abs(Right[i])));
        return peak;
    }

    /// <summary>Cuts off the inaudible end and fades out.</summary>
    public Stereo Trim(double fadeSeconds)
    {
        double limit = Peak() * Decibel.ToGain(-55);
        int end = Length;
        // Both channels must be below the limit, 55 dB under the peak. At least one sample stays,
        // and total silence is not shortened, since nothing is less than a limit of 0.
        while (end > 1 && Math.Abs(Left[end - 1]) < limit && Math.Abs(Right[end - 1]) < limit)
            end--;
        Stereo result = Slice(0, end);
        int fade = Math.Min(end, (int)(fadeSeconds * Rate));
        // Counts back from the end: the last sample gets 0, and one halfway into the fade gets
        // 0.25.
        for (int i = 0; i < fade; i++)
        {
            float gain = (float)i / fade * i / fade; // squared: dies away as a string does
            result.Left[end - 1 - i] *= gain;
            result.Right[end - 1 - i] *= gain;
        }

        return result;
    }

    /// <summary>Runs the sound through units. A loop is first led in by its own end, so that tails come round to the start.</summary>
    public void Run(IUnit[] units, bool loop)
    {
        if (units.Length == 0)
            return;
        // The lead-in is 8 seconds, taken from the loop's end and repeated if the loop is shorter.
        // Its output is dropped; it only fills the units' memories.
        for (int i = loop ? -8 * Rate : 0; i < Length; i++)
        {
            // Wraps negative positions: with 100000 samples, -1 reads 99999, the sample just
            // before the start.
            int at = i < 0 ? (i % Length + Length) % Length : i;
            (float left, float right) = (Left[at], Right[at]);
            foreach (IUnit unit in units)
                unit.Next(ref left, ref right);
            if (i >= 0)
                (Left[at], Right[at]) = (left, right);
        }
    }
}
