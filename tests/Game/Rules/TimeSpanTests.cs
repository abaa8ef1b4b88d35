/*
 * Tests how waiting times and durations are written and when the next day begins. The unit names
 * come from the string table, so the two text tests call NameUnits first. The day's reset hour
 * comes from GameConfigs.
 */
using Zentor.Design;
using Zentor.Game.Rules;

namespace Zentor.Game.Tests.Rules;

public sealed class TimeSpanTests : RulesFixture
{
    [Theory]
    [InlineData(90061, "1d 1h")]
    [InlineData(172799, "1d 23h")] // a second short of two days is rounded down
    [InlineData(3600, "1h 0m")]
    [InlineData(60, "1m 0s")]
    [InlineData(59.9, "59s")]
    [InlineData(-172800, "0s")]
    public void Times_to_wait_have_two_units(double seconds, string expected)
    {
        NameUnits();
        // The two largest units are shown and the rest is cut off: 90061 seconds are 1d 1h 1m 1s.
        // A time already past gives "0s".
        Assert.Equal(expected, ZUtility.GetTimeSpanString(TimeSpan.FromSeconds(seconds)));
    }

    [Theory]
    [InlineData(600, "10min")]
    [InlineData(7200, "2h")]
    [InlineData(5400, "1h 30m")]
    [InlineData(86400, "1d 0h")]
    [InlineData(90, "1m 30s")]
    public void What_takes_whole_minutes_or_hours_says_no_more(int seconds, string expected)
    {
        NameUnits();
        // Whole minutes below an hour have a string of their own, "min".
        Assert.Equal(expected, ZUtility.GetDurationString(seconds));
    }

    [Theory]
    [InlineData(0, "23:59:30", 30)]
    [InlineData(0, "00:00:00", 86400)]
    [InlineData(5, "04:00:00", 3600)]
    [InlineData(5, "05:00:01", 86399)]
    public void The_next_day_begins_at_the_reset_hour(int resetHour, string now, int expected)
    {
        // TimeZone serves as the reset hour. Exactly at that hour a full day remains, not 0.
        Sheets.GameConfigs.TimeZone = resetHour;
        Assert.Equal(expected, ZUtility.GetRemainedSecondToNextDay(System.DateTime.Parse("2025-01-31 " + now)));
    }

    private void NameUnits()
    {
        foreach ((long id, string unit) in
            new[] { (800000120, "d"), (800000121, "h"), (800000122, "m"), (800000123, "s"), (810003762, "min") })
        {
            // The same text in each language keeps the result independent of the one in use.
            Sheets.StringTable[id] = new LocalizedString { EnUs = "{0}" + unit, ZhCn = "{0}" + unit, ZhTw = "{0}" + unit };
        }
    }
}
