using Zentor.Design;

namespace Zentor.Server;

/// <summary>The servers' time in whole seconds since 1970 UTC, and the days of the game, which begin at an hour of their own.</summary>
public sealed class GameClock(TimeProvider time, AllDataSheet design)
{
    public const int DaySeconds = GameDays.DaySeconds;

    public long Now => time.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>The number of the present day.</summary>
    public long Day => DayOf(Now);

    /// <summary>When the next day begins.</summary>
    public long Tomorrow => design.BeginOf(Day + 1);

    public DayOfWeek WeekDay => design.WeekDayOf(Day);

    /// <summary>The day with which the present week began.</summary>
    public long Monday => design.MondayOf(Day);

    /// <summary>
    /// Whether these are the numbers of one day on which a term began. The day begins elsewhere at another hour, and with summer time:
    /// what was kept there may be one more or less.
    /// </summary>
    public static bool IsSameTerm(long day, long other) => Math.Abs(day - other) <= 1;

    public long DayOf(long second) => design.DayOf(second);
}
