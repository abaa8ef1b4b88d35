using Zentor.Server.State;

namespace Zentor.Server.Rules;

/// <summary>
/// Remembers the last few days of an event, so that it isn't repeated when the clock is set back and forth. The latest day alone
/// isn't enough: after a clock that was a year ahead there would be no event for a year.
/// </summary>
internal static class LastDays
{
    private const int Kept = 4;

    public static bool Has(Player player, Record kind, long day) =>
        Enumerable.Range(0, Kept).Any(place => player.Records[kind, place] == day);

    public static void Add(Player player, Record kind, long day)
    {
        if (Has(player, kind, day))
            return;
        for (int place = Kept - 1; place > 0; place--)
            player.Records[kind, place] = player.Records[kind, place - 1];
        player.Records[kind, 0] = day;
    }
}
