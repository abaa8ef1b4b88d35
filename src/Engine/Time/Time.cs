namespace Zentor.Engine;

/// <summary>The clocks of the frame. Game time follows <see cref="Scale"/>, real time doesn't.</summary>
public static class Time
{
    /// <summary>Seconds of game time between two fixed updates.</summary>
    public const float FixedStep = 0.02f;

    /// <summary>A frame never counts for more game time than this, however long the machine was busy.</summary>
    public const float LongestStep = 1f / 3;

    public static float Scale { get; set; } = 1;

    public static int Frame { get; private set; }

    /// <summary>Game seconds that this frame adds.</summary>
    public static float Delta { get; private set; }

    /// <summary>Game seconds since the start.</summary>
    public static double Now { get; private set; }

    public static float RealDelta { get; private set; }

    /// <summary>Real seconds since the start, as of this frame.</summary>
    public static double RealNow { get; private set; }

    internal static void Advance(double seconds)
    {
        Frame++;
        RealDelta = (float)seconds;
        RealNow += seconds;
        Delta = MathF.Min((float)seconds, LongestStep) * Scale;
        Now += Delta;
    }

    internal static void Reset()
    {
        Scale = 1;
        Frame = 0;
        Delta = RealDelta = 0;
        Now = RealNow = 0;
    }
}
