namespace Zentor.Content.Sounds;

/// <summary>Keeps every sample under a ceiling. It looks ahead, and round the end of a loop, so gain never jumps.</summary>
public static class Limiter
{
    private const float Ceiling = 0.84f; // -1.5 dB: the wave between two samples may be higher than both
    private const int Window = 220;       // 5 ms

    public static void Run(Stereo sound, bool loop)
    {
        int length = sound.Length;
        var lowest = new float[length]; // gain wanted by any sample of the next 5 ms
        Array.Fill(lowest, 1);
        for (int i = 0; i < length; i++)
        {
            float peak = Math.Max(Math.Abs(sound.Left[i]), Math.Abs(sound.Right[i]));
            if (peak <= Ceiling)
                continue;
            for (int k = loop ? i - Window : Math.Max(0, i - Window); k <= i; k++)
                lowest[(k + length) % length] = Math.Min(lowest[(k + length) % length], Ceiling / peak);
        }

        double sum = 0;
        for (int k = -Window; k < 0; k++)
            sum += lowest[loop ? k + length : 0];
        for (int i = 0; i < length; i++)
        {
            sum += lowest[i];
            float gain = (float)(sum / (Window + 1));
            sound.Left[i] *= gain;
            sound.Right[i] *= gain;
            int leaving = i - Window;
            sum -= lowest[leaving >= 0 ? leaving : loop ? leaving + length : 0];
        }
    }
}
