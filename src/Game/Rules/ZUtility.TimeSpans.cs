using System.Globalization;

namespace Zentor.Game.Rules;

// Times to wait, as every countdown shows them.
public static partial class ZUtility
{
    /// <summary>By themselves they have another word in Chinese than beside hours and seconds.</summary>
    private const long Minutes = 810003762;

    /// <summary>The two largest units, the smaller one cut off: "1d 23h". Nothing is left of a time below 0.</summary>
    public static string GetTimeSpanString(TimeSpan span) => span switch
    {
        { Days: > 0 } => $"{Format(ZDefine.LOCALIZATION_COUNT_DOWN_DAY, span.Days)} {Format(ZDefine.LOCALIZATION_COUNT_DOWN_HOUR, span.Hours)}",
        { Hours: > 0 } => $"{Format(ZDefine.LOCALIZATION_COUNT_DOWN_HOUR, span.Hours)} {Format(ZDefine.LOCALIZATION_COUNT_DOWN_MINUTE, span.Minutes)}",
        { Minutes: > 0 } => $"{Format(ZDefine.LOCALIZATION_COUNT_DOWN_MINUTE, span.Minutes)} {Format(ZDefine.LOCALIZATION_COUNT_DOWN_SECOND, span.Seconds)}",
        _ => Format(ZDefine.LOCALIZATION_COUNT_DOWN_SECOND, Math.Max(span.Seconds, 0)),
    };

    /// <summary>How long something will take that hasn't begun: "10m", "1h 30m". Nobody plans with 0 seconds.</summary>
    public static string GetDurationString(int seconds) => TimeSpan.FromSeconds(seconds) switch
    {
        { Days: 0, Hours: > 0, Minutes: 0 } span => Format(ZDefine.LOCALIZATION_COUNT_DOWN_HOUR, span.Hours),
        { Days: 0, Hours: 0, Minutes: > 0, Seconds: 0 } span => Format(Minutes, span.Minutes),
        var span => GetTimeSpanString(span),
    };

    public static string GetTimeSpanString(int seconds) => GetTimeSpanString(TimeSpan.FromSeconds(seconds));

    public static string GetTimeSpanString(int secondsAfter, int secondsBefore) => GetTimeSpanString(secondsAfter - secondsBefore);

    public static string GetTimeSpanString(DateTime after, DateTime before) => GetTimeSpanString(after - before);

    /// <summary>As a clock shows it, to the second: "05:12:40".</summary>
    public static string GetClockString(int seconds) => $"{seconds / 3600:00}:{seconds / 60 % 60:00}:{seconds % 60:00}";

    /// <summary>Until missions, shops and free draws begin anew, by this device's clock.</summary>
    public static int GetRemainedSecondToNextDay() => GetRemainedSecondToNextDay(DateTime.UtcNow);

    /// <summary>The hour at which they do, where the player lives: "04:00".</summary>
    public static string GetDayBeginString() => DateTime.UtcNow.Date.AddHours(Sheets.GameConfigs.TimeZone).ToLocalTime().ToString("HH:mm", CultureInfo.InvariantCulture);

    public static int GetRemainedSecondToNextDay(DateTime now)
    {
        DateTime reset = now.Date.AddHours(Sheets.GameConfigs.TimeZone);
        return (int)((now < reset ? reset : reset.AddDays(1)) - now).TotalSeconds;
    }
}
