namespace Zentor.Tests;

/// <summary>The time of servers that live at another moment. It runs on from there, and a test can let time pass.</summary>
public sealed class MovedClock(DateTimeOffset begin) : TimeProvider
{
    private TimeSpan _ahead = begin - DateTimeOffset.UtcNow;

    public void Pass(TimeSpan time) => _ahead += time;

    public override DateTimeOffset GetUtcNow() => DateTimeOffset.UtcNow + _ahead;
}
