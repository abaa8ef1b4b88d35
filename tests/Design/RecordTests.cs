/*
 * Checks two helpers on the messages of the design document: ToUnixSeconds, which reads a DateTime
 * message as UTC, and the lookup of a LocalizedString by language code. DateTime, Date and Time
 * are the document's own messages here, not the types of .NET.
 */
namespace Zentor.Design.Tests;

public sealed class RecordTests
{
    [Theory]
    [InlineData(1970, 1, 2, 0, 86400)]
    [InlineData(2024, 2, 29, 12, 1709208000)]
    [InlineData(2040, 1, 1, 0, 2208988800)] // beyond 32 bits
    public void A_date_is_read_as_UTC(int year, int month, int day, int hour, long seconds) =>
        Assert.Equal(seconds,
            new DateTime { Date = new Date { Y = year, M = month, D = day }, Time = new Time { H = hour } }.ToUnixSeconds());

    [Fact]
    public void A_date_that_does_not_exist_is_refused()
    {
        Assert.Throws<ArgumentOutOfRangeException>(() =>
            new DateTime { Date = new Date { Y = 2023, M = 2, D = 29 }, Time = new Time() }.ToUnixSeconds());
        // The date exists, but the message has no Time, which is refused and not taken as
        // midnight.
        Assert.Throws<FormatException>(() => new DateTime { Date = new Date { Y = 2023, M = 2, D = 28 } }.ToUnixSeconds());
    }

    [Fact]
    public void A_text_is_found_by_the_code_of_its_language()
    {
        var text = new LocalizedString { EnUs = "Tea", ZhTw = "茶" };
        Assert.Equal(["en_us", "zh_cn", "zh_tw"], LocalizedString.Languages);
        // A language without a text gives an empty string, a code that isn't a language gives
        // null.
        Assert.Equal(("Tea", "", "茶", null), (text.In("en_us"), text.In("zh_cn"), text.In("zh_tw"), text.In("fr_fr")));
    }
}
