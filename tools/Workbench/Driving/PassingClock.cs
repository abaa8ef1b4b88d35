namespace Zentor.Workbench.Driving;

/// <summary>The machine's time plus the time that a script has skipped.</summary>
public sealed class PassingClock(TimeSpan ahead) : TimeProvider
{
    public TimeSpan Ahead { get; private set; } = ahead;

    public override DateTimeOffset GetUtcNow() => DateTimeOffset.UtcNow + Ahead;

    public void Pass(long seconds) => Ahead += TimeSpan.FromSeconds(seconds);
}
