/*
 * Checks how moments are sorted into game days, weeks and the terms of an activity.
 * GameConfig.TimeZone is the hour in UTC at which a day begins; the tests vary it and expect terms
 * and weeks to start on such a boundary. The expected moments are worked out by hand and turned
 * into Unix seconds through At.
 */
namespace Zentor.Design.Tests;

public sealed class GameDaysTests
{
    /// <summary>Terms from Sunday, 4 January 2026, 20:00 UTC on. An hour before a day begins the old term still runs.</summary>
    [Theory]
    [InlineData(3, 4, 3)]
    [InlineData(12, 4, 12)]
    [InlineData(20, 4, 20)]
    [InlineData(21, 3, 21)] // the moment lies at the end of a day
    public void A_term_begins_with_the_day_in_which_its_moment_lies(int dayBegins, int day, int hour)
    {
        var design = new AllDataSheet { GameConfigs = new GameConfig { TimeZone = dayBegins } };
        var arena = new Activity
        {
            ActivityType = new ActivityType { PVPEnable = 1 }, StartDateTime = At(1, 4, 20), EndDateTime = At(2, 1, 20),
        };
        long began = At(1, day, hour).ToUnixSeconds(), length = 28 * GameDays.DaySeconds;
        Assert.Equal(new Terms.Term(0, began, began + length), design.TermOf(arena, began));
        // Terms repeat in both directions, each beginning in the second in which the one before
        // ends. The two dates of the activity only fix term 0 and the length of 28 days.
        Assert.Equal(new Terms.Term(-1, began - length, began), design.TermOf(arena, began - 1));
        Assert.Equal(13, design.TermOf(arena, began + 13 * length)!.Value.Number);
    }

    [Theory]
    [InlineData(3, 5, 3)] // Europe
    [InlineData(12, 5, 12)] // California
    [InlineData(14, 5, 14)] // Hawaii
    [InlineData(15, 4, 15)] // New Zealand in summer
    [InlineData(20, 4, 20)] // China
    public void A_week_begins_with_the_day_that_begins_on_Monday_at_four_in_the_morning(int dayBegins, int day, int hour)
    {
        var design = new AllDataSheet { GameConfigs = new GameConfig { TimeZone = dayBegins } };
        long monday = design.DayOf(At(1, day, hour).ToUnixSeconds());
        // The Sunday before still belongs to the earlier week, and the sixth day after Monday to
        // this one.
        Assert.Equal((monday - 7, monday, monday), (design.MondayOf(monday - 1), design.MondayOf(monday), design.MondayOf(monday + 6)));
    }

    private static DateTime At(int month, int day, int hour) =>
        new() { Date = new Date { Y = 2026, M = month, D = day }, Time = new Time { H = hour } };
}
