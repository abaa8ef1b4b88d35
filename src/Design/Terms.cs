namespace Zentor.Design;

/// <summary>
/// Seasons and the arena's terms come round for ever: nobody has to write the next one. The dates of the event that sells the pass,
/// and of the arena's, tell the first term; each other one is as long and follows at once. A term begins with the game's day in
/// which its moment lies: whatever is counted by the day changes with it.
/// </summary>
public static class Terms
{
    /// <summary>From <paramref name="Began"/> up to <paramref name="Ends"/>, in seconds since 1970. Number 0 is the one that was written.</summary>
    public readonly record struct Term(long Number, long Began, long Ends);

    /// <summary>The running term of an event; null for one that doesn't come round.</summary>
    public static Term? TermOf(this AllDataSheet design, Activity row, long now)
    {
        if (row.StartDateTime == null || row.EndDateTime == null || !ComesRound(design, row.ActivityType))
            return null;
        long first = row.StartDateTime.ToUnixSeconds(), length = row.EndDateTime.ToUnixSeconds() - first;
        if (length <= 0)
            return null;
        long tonight = design.BeginOf(design.DayOf(now) + 1) - 1; // a moment later today has begun its term already
        long number = (long)Math.Floor((tonight - first) / (double)length);
        return new Term(number, DayAt(number), DayAt(number + 1));

        long DayAt(long term) => design.BeginOf(design.DayOf(first + term * length));
    }

    private static bool ComesRound(AllDataSheet design, ActivityType? type) =>
        type?.CatCase == ActivityType.CatOneofCase.PVPEnable
        || (type?.CatCase == ActivityType.CatOneofCase.ShopEnable && type.ShopEnable.ID.Any(shop => design.ShopSetting.GetValueOrDefault(shop)?.PageType?.Pass != null));
}
