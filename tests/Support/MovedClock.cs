namespace Zentor.Tests;

/// <summary>The time of servers that live at another moment. It runs on from there, and a test can let time pass.</summary>
public sealed class MovedClock(DateTimeOffset begin) : TimeProvider
{
    private TimeSpan _ahead = begin - DateTimeOffset.UtcNow;

    /// <summary>Noon of the next such day in UTC, wherever the test runs: the game's days don't begin at midnight.</summary>
    public static MovedClock On(DayOfWeek day)
    {
        DateTimeOffset noon = DateTime.UtcNow.Date.AddHours(12);
        return new(noon.AddDays((day - noon.DayOfWeek + 7) % 7));
    }

    public void Pass(TimeSpan time) => _ahead += time;

    public override DateTimeOffset GetUtcNow() => DateTimeOffset.UtcNow + _ahead;
}
