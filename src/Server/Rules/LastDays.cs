using Zentor.Server.State;

namespace Zentor.Server.Rules;

/// <summary>
/// The last few days on which something happened, so that it doesn't happen again when the clock is moved to and fro. The latest
/// alone wouldn't do: after a clock that was a year ahead nothing would happen for a year.
/// </summary>
internal static class LastDays
{
    private const int Kept = 4;

    public static bool Has(Player player, Record kind, long day) => Enumerable.Range(0, Kept).Any(place => player.Records[kind, place] == day);

    public static void Add(Player player, Record kind, long day)
    {
        if (Has(player, kind, day))
            return;
        for (int place = Kept - 1; place > 0; place--)
            player.Records[kind, place] = player.Records[kind, place - 1];
        player.Records[kind, 0] = day;
    }
}
