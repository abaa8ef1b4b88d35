using System.Globalization;

namespace Zentor.Game.Tutorial;

/// <summary>A span of time in UTC whose ends may be open. As text: "2026-01-31 08:00:00Z~2026-02-28 08:00:00Z".</summary>
public readonly record struct DateTimeRange(DateTime? Start, DateTime? End)
{
    /// <summary>Reads a range; an invalid text gives an empty one.</summary>
    public static DateTimeRange Parse(string text)
    {
        string[] ends = text.Split('~', 2, StringSplitOptions.TrimEntries);
        DateTime? start = null, end = null;
        if (ends[0].Length > 0 && (start = Read(ends[0])) == null || ends.Length > 1 && ends[1].Length > 0 && (end = Read(ends[1])) == null)
            return default;
        return new DateTimeRange(start, end);
    }

    public static bool TryParseUTC(string text, out DateTime time) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out time);

    public override string ToString() => (Start is { } start ? Write(start) : "") + (End is { } end ? "~" + Write(end) : "");

    private static DateTime? Read(string text) => TryParseUTC(text, out DateTime time) ? time : null;

    private static string Write(DateTime time) => time.ToString("u", CultureInfo.InvariantCulture);
}

public static class DateTimeRangeExtensions
{
    /// <summary>Whether the time lies in the range, its end excluded. Nothing lies in an empty range.</summary>
    public static bool IsBetween(this DateTime time, DateTimeRange range) =>
        range != default && !(time < range.Start) && !(time >= range.End);
}
