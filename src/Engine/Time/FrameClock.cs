namespace Zentor.Engine;

/// <summary>
/// Measures the real time between frames, with the time for which the computer slept: on most systems a stopwatch stands still then, and
/// whatever the player had open would go on counting from the evening before.
/// </summary>
public sealed class FrameClock(TimeProvider time)
{
    /// <summary>Seconds by which the date may run ahead within a frame and count as set right, not as sleep.</summary>
    private const double Correction = 5;

    private long _last = time.GetTimestamp();
    private DateTimeOffset _date = time.GetUtcNow();

    /// <returns>Seconds since the last call, or since the start.</returns>
    public double Next()
    {
        long now = time.GetTimestamp();
        DateTimeOffset date = time.GetUtcNow();
        double awake = time.GetElapsedTime(_last, now).TotalSeconds, all = (date - _date).TotalSeconds;
        _last = now;
        _date = date;
        return all > awake + Correction ? all : awake;
    }
}
