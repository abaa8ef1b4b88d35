namespace Zentor.Server.Tests;

/// <summary>Time that passes when a test says so.</summary>
internal sealed class ManualClock : TimeProvider
{
    /// <summary>The program's age for tests: a date in the past, whenever they run.</summary>
    public static readonly DateTimeOffset Built = new(2025, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private DateTimeOffset _now = new(2026, 7, 6, 12, 0, 0, TimeSpan.Zero); // a Monday

    public override DateTimeOffset GetUtcNow() => _now;

    public void Pass(double seconds) => _now += TimeSpan.FromSeconds(seconds);

    public void PassDays(int days) => _now += TimeSpan.FromDays(days);
}
