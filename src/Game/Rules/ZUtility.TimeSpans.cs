using System.Globalization;

namespace Zentor.Game.Rules;

// Texts for times, as in countdowns.
public static partial class ZUtility
{
    /// <summary>Word for minutes alone. In Chinese it differs from the one beside hours and seconds.</summary>
    private const long Minutes = 810003762;

    /// <summary>The two largest units, rounded down: "1d 23h". A negative time counts as 0.</summary>
    public static string GetTimeSpanString(TimeSpan span) => span switch
    {
        { Days: > 0 } =>
            $"{Format(ZDefine.LOCALIZATION_COUNT_DOWN_DAY, span.Days)} {Format(ZDefine.LOCALIZATION_COUNT_DOWN_HOUR, span.Hours)}",
        { Hours: > 0 } =>
            $"{Format(ZDefine.LOCALIZATION_COUNT_DOWN_HOUR, span.Hours)} {Format(ZDefine.LOCALIZATION_COUNT_DOWN_MINUTE, span.Minutes)}",
        { Minutes: > 0 } =>
            $"{Format(ZDefine.LOCALIZATION_COUNT_DOWN_MINUTE, span.Minutes)} {Format(ZDefine.LOCALIZATION_COUNT_DOWN_SECOND, span.Seconds)}",
        _ => Format(ZDefine.LOCALIZATION_COUNT_DOWN_SECOND, Math.Max(span.Seconds, 0)),
    };

    /// <summary>Text for a duration that hasn't begun: "10m", "1h 30m", without seconds that are 0.</summary>
    public static string GetDurationString(int seconds) => TimeSpan.FromSeconds(seconds) switch
    {
        { Days: 0, Hours: > 0, Minutes: 0 } span => Format(ZDefine.LOCALIZATION_COUNT_DOWN_HOUR, span.Hours),
        { Days: 0, Hours: 0, Minutes: > 0, Seconds: 0 } span => Format(Minutes, span.Minutes),
        var span => GetTimeSpanString(span),
    };

    public static string GetTimeSpanString(int seconds) => GetTimeSpanString(TimeSpan.FromSeconds(seconds));

    public static string GetTimeSpanString(int secondsAfter, int secondsBefore) => GetTimeSpanString(secondsAfter - secondsBefore);

    public static string GetTimeSpanString(DateTime after, DateTime before) => GetTimeSpanString(after - before);

    /// <summary>The time as on a clock: "05:12:40".</summary>
    public static string GetClockString(int seconds) => $"{seconds / 3600:00}:{seconds / 60 % 60:00}:{seconds % 60:00}";

    /// <summary>
    /// The date of the game's present day, which begins with the player's morning:
    /// by UTC it would change in the middle of an American evening.
    /// </summary>
    public static DateTimeOffset GetGameDate() =>
        Design.GameDays.DateOf(Sheets, Design.GameDays.DayOf(Sheets, ZDayChangedNotifier.GetCurrentServerTimeStamp()));

    /// <summary>Seconds until missions, shops and free draws are renewed, by this device's clock.</summary>
    public static int GetRemainedSecondToNextDay() => GetRemainedSecondToNextDay(DateTime.UtcNow);

    /// <summary>Time of day at which they are renewed, in the player's time zone: "04:00".</summary>
    public static string GetDayBeginString() =>
        DateTime.UtcNow.Date.AddHours(Sheets.GameConfigs.TimeZone).ToLocalTime().ToString("HH:mm", CultureInfo.InvariantCulture);

    public static int GetRemainedSecondToNextDay(DateTime now)
    {
        DateTime reset = now.Date.AddHours(Sheets.GameConfigs.TimeZone);
        return (int)((now < reset ? reset : reset.AddDays(1)) - now).TotalSeconds;
    }
}
