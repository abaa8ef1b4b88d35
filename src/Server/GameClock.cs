using Zentor.Design;

namespace Zentor.Server;

/// <summary>The servers' time in whole seconds since 1970 UTC, and the days of the game, which begin at an hour of their own.</summary>
/// <param name="built">When the program was made; a moment before that was never the present.</param>
public sealed class GameClock(TimeProvider time, AllDataSheet design, DateTimeOffset built = default)
{
    public const int DaySeconds = GameDays.DaySeconds;

    public long Now => time.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>
    /// Whether the computer has lost the time, as it does with an empty battery. It will be right again, so no term, event or
    /// wait may end until then.
    /// </summary>
    public bool IsLost => time.GetUtcNow() < built;

    /// <summary>The number of the present day.</summary>
    public long Day => DayOf(Now);

    /// <summary>When the next day begins.</summary>
    public long Tomorrow => design.BeginOf(Day + 1);

    /// <summary>The day with which the present week began.</summary>
    public long Monday => design.MondayOf(Day);

    /// <summary>
    /// Whether two day numbers mean the same first day of a term. A number stored elsewhere or before summer time may differ by
    /// one, since the day began at another hour.
    /// </summary>
    public static bool IsSameTerm(long day, long other) => Math.Abs(day - other) <= 1;

    public long DayOf(long second) => design.DayOf(second);
}
