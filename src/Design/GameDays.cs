namespace Zentor.Design;

/// <summary>
/// The game's days are numbered from 1970 on and begin at an hour of their own in UTC. Client and servers count them alike.
/// </summary>
public static class GameDays
{
    public const int DaySeconds = 24 * 60 * 60, WeekDays = 7;

    private const int HourSeconds = 60 * 60;

    /// <param name="second">Since 1970 UTC, as all moments here.</param>
    public static long DayOf(this AllDataSheet design, long second) => (long)Math.Floor((second - Begins(design)) / (double)DaySeconds);

    public static long BeginOf(this AllDataSheet design, long day) => day * DaySeconds + Begins(design);

    /// <summary>
    /// The date where the day begins at four in the morning. Nine hours later, from Hawaii to New Zealand, it is the same date in UTC.
    /// </summary>
    public static DateTimeOffset DateOf(this AllDataSheet design, long day) =>
        DateTimeOffset.FromUnixTimeSeconds(design.BeginOf(day) + 9 * HourSeconds);

    public static DayOfWeek WeekDayOf(this AllDataSheet design, long day) => design.DateOf(day).DayOfWeek;

    /// <summary>The first day of its week.</summary>
    public static long MondayOf(this AllDataSheet design, long day) => day - ((int)design.WeekDayOf(day) + WeekDays - 1) % WeekDays;

    private static long Begins(AllDataSheet design) => (design.GameConfigs?.TimeZone ?? 0) * HourSeconds;
}
