namespace Zentor.Design;

/// <summary>
/// Seasons and the arena's terms repeat without new design data. The dates of their events
/// give the first term; the next ones are as long and follow at once. A term begins with
/// the game's day that contains its first moment, so that daily counts change with it.
/// </summary>
public static class Terms
{
    /// <summary>
    /// From <paramref name="Began"/> up to <paramref name="Ends"/>, in seconds
    /// since 1970. Number 0 is the term in the design data.
    /// </summary>
    public readonly record struct Term(long Number, long Began, long Ends);

    /// <summary>The running term of an event; null for an event that doesn't repeat.</summary>
    public static Term? TermOf(this AllDataSheet design, Activity row, long now)
    {
        if (row.StartDateTime == null || row.EndDateTime == null || !ComesRound(design, row.ActivityType))
            return null;
        long first = row.StartDateTime.ToUnixSeconds(), length = row.EndDateTime.ToUnixSeconds() - first;
        if (length <= 0)
            return null;
        // The last second of today: a term that begins today has begun with the day.
        long tonight = design.BeginOf(design.DayOf(now) + 1) - 1;
        long number = (long)Math.Floor((tonight - first) / (double)length);
        return new Term(number, DayAt(number), DayAt(number + 1));

        long DayAt(long term) => design.BeginOf(design.DayOf(first + term * length));
    }

    private static bool ComesRound(AllDataSheet design, ActivityType? type) =>
        type is { PVPEnable: not 0 }
        || (type?.CatCase == ActivityType.CatOneofCase.ShopEnable
            && type.ShopEnable.ID.Any(shop => design.ShopSetting.GetValueOrDefault(shop)?.PageType?.Pass != null));
}
