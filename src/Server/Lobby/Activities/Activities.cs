using Zentor.Design;

namespace Zentor.Server.Lobby;

/// <summary>Live events: which are open now, and for how long.</summary>
public sealed class Activities(AllDataSheet design, GameClock clock)
{
    private const int WeekDays = 7;

    public IEnumerable<(long Id, Activity Row, int SecondsLeft)> Open()
    {
        foreach ((long id, Activity row) in design.Activity)
            if (SecondsLeft(row) is > 0 and var left)
                yield return (id, row, (int)Math.Min(left, int.MaxValue));
    }

    /// <summary>The open event with this shop, and the day on which it opened; null for none.</summary>
    public (int SecondsLeft, long Since)? OfShop(long shop)
    {
        foreach ((_, Activity row, int left) in Open())
            if (row.ActivityType?.ShopEnable?.ID.Contains(shop) == true)
                return (left, DaysInARow(row).First);
        return null;
    }

    /// <summary>Whether a stage belongs to events alone, and if so, whether one of them is open or always there.</summary>
    public bool? HasStage(long stage)
    {
        bool isListed = design.Activity.Values.Any(row => Lists(row, stage));
        return !isListed ? null
            : Open().Any(activity => Lists(activity.Row, stage))
                || design.GameConfigs.ResidentActivity.Any(id => design.Activity.GetValueOrDefault(id) is { } row && Lists(row, stage));
    }

    private static bool Lists(Activity row, long stage) => row.ActivityType?.StageEnable?.ID.Contains(stage) == true;

    /// <summary>0 or less when closed. Events without an end last a year at a time.</summary>
    private long SecondsLeft(Activity row)
    {
        long now = clock.Now;
        Terms.Term? term = design.TermOf(row, now);
        if (term is null && row.StartDateTime is { } start && start.ToUnixSeconds() > now)
            return 0;
        long left = (term?.Ends ?? row.EndDateTime?.ToUnixSeconds()) is { } end ? end - now : ZDefine.UNLIMIT_REMAIN_TIME;
        if (row.DaySetting.Count > 0)
        {
            if (!IsOpenOn(row, clock.Day))
                return 0;
            left = Math.Min(left, design.BeginOf(DaysInARow(row).Next) - now);
        }

        if (row.DayTimeSetting.Count == 0)
            return left;
        long second = now % GameClock.DaySeconds;
        long slot = row.DayTimeSetting.Select(time => Seconds(time.ST) <= second ? Seconds(time.ET) - second : 0).Append(0).Max();
        return Math.Min(left, slot);
    }

    /// <summary>
    /// The days around today on which an event stays open: the first one, and the one after the last.
    /// An event of all days begins anew each day.
    /// </summary>
    private (long First, long Next) DaysInARow(Activity row)
    {
        long first = clock.Day, next = clock.Day + 1;
        if (Enumerable.Range(0, WeekDays).All(day => IsOpenOn(row, first + day)))
            return (first, next);
        while (IsOpenOn(row, first - 1))
            first--;
        while (IsOpenOn(row, next))
            next++;
        return (first, next);
    }

    /// <summary>1 is Monday; Sunday may be 0 or 7.</summary>
    private bool IsOpenOn(Activity row, long day) => row.DaySetting.Any(open => open % WeekDays == (int)design.WeekDayOf(day));

    private static long Seconds(Time? time) => time is null ? 0 : (time.H * 60 + time.M) * 60 + time.S;
}
