using Zentor.Design;

namespace Zentor.Server;

/// <summary>The servers' time in whole seconds since 1970 UTC, and the days of the game, which begin at an hour of their own.</summary>
public sealed class GameClock(TimeProvider time, AllDataSheet design)
{
    public const int DaySeconds = 24 * 60 * 60;

    private readonly long _dayBegins = (design.GameConfigs?.TimeZone ?? 0) * 60 * 60;

    public long Now => time.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>The number of the present day.</summary>
    public long Day => DayOf(Now);

    /// <summary>When the next day begins.</summary>
    public long Tomorrow => (Day + 1) * DaySeconds + _dayBegins;

    /// <summary>Of the present day, which carries the name that its noon has.</summary>
    public DayOfWeek WeekDay => DateTimeOffset.FromUnixTimeSeconds(Tomorrow - DaySeconds / 2).DayOfWeek;

    /// <summary>
    /// Whether these are the numbers of one day on which a term began. The day begins elsewhere at another hour, and with summer time:
    /// what was kept there may be one more or less.
    /// </summary>
    public static bool IsSameTerm(long day, long other) => Math.Abs(day - other) <= 1;

    public long DayOf(long second) => (long)Math.Floor((second - _dayBegins) / (double)DaySeconds);
}
