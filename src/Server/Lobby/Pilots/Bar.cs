using System.Text.Json;
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>The bar: its guests, the free tickets, and how much pilots like the player.</summary>
public sealed class Bar(AllDataSheet design, Items items, GameClock clock, Random random)
{
    /// <summary>The pilots who are in the bar now. They change after a while.</summary>
    public long[] Guests(Player player)
    {
        if (player.Account.BarWingmanRefreshDate <= clock.Now || player.Account.BarWingmanList.Length == 0)
            Refresh(player);
        return Present(player);
    }

    /// <summary>
    /// Whether the player may treat a pilot who isn't known yet.
    /// Those who were there before the present guests may still sit at the player's table.
    /// </summary>
    public bool IsHere(Player player, long pilot) => player.Records[Record.LastGuest, pilot] != 0 || Present(player).Contains(pilot);

    /// <param name="othersOnly">True when the player has paid for new faces: nobody stays whose place another one can take.</param>
    public void Refresh(Player player, bool othersOnly = false)
    {
        long[] last = Present(player);
        foreach ((long pilot, _) in player.Records.Of(Record.LastGuest).ToArray())
            player.Records[Record.LastGuest, pilot] = 0;
        foreach (long pilot in last)
            player.Records[Record.LastGuest, pilot] = 1;

        // Draw guests by weight, each once. As long as there are pilots who haven't joined, the first guest is one of them,
        // and then one below the last star: the others take no drinks, for which the season may ask.
        HashSet<long> joined = [.. player.All<WingmanEntity>(player.Account.WingmanBackpack)
            .Where(pilot => pilot.Star > 0).Select(pilot => pilot.Template)];
        List<(long Id, long Weight)> waiting = [.. design.Wingmen.Where(pilot => pilot.Value.BarScore > 0)
            .Select(pilot => (pilot.Key, pilot.Value.BarScore))];
        // At the first draw include the tutorial's pilots who haven't joined, so that the player still finds them.
        List<long> guests = player.Account.BarWingmanList.Length > 0 ? []
            : [.. design.GameConfigs.TutorialWingman.Where(pilot => !joined.Contains(pilot))];
        waiting.RemoveAll(pilot => guests.Contains(pilot.Id));
        while (guests.Count < design.GameConfigs.BarNumber && waiting.Count > 0)
        {
            List<(long Id, long Weight)> next = guests.Count > 0 ? waiting
                : waiting.FindAll(pilot => !joined.Contains(pilot.Id)) is { Count: > 0 } strangers ? strangers
                : waiting.FindAll(pilot => !player.Account.IsSureOfLastStar(design, pilot.Id)) is { Count: > 0 } thirsty ? thirsty
                : waiting;
            if (othersOnly && next.FindAll(pilot => !last.Contains(pilot.Id)) is { Count: > 0 } others)
                next = others;
            long left = random.NextInt64(next.Sum(pilot => pilot.Weight));
            (long Id, long Weight) chosen = next.Find(pilot => (left -= pilot.Weight) < 0);
            guests.Add(chosen.Id);
            waiting.Remove(chosen);
        }

        player.Account.BarWingmanList = JsonSerializer.Serialize(guests);
        player.Account.BarWingmanRefreshDate = clock.Now + design.GameConfigs.BarRefreshTime;
    }

    public int SecondsToTicket(Player player) => (int)Math.Max(0, player.Account.BarFreeShotRefreshDate - clock.Now);

    /// <summary>Bond points that the pilot gets for a gift.</summary>
    public int Worth(Wingman pilot, long gift) =>
        design.Items.GetValueOrDefault(gift) is { } item ? (int)design.GameConfigs.TacitOf(item, gift, pilot) : 0;

    /// <summary>Enough affection brings the next star; the first one makes the pilot join.</summary>
    public void AddAffection(Player player, WingmanEntity pilot, int points)
    {
        pilot.SExp += points;
        while (TryRaise(player, pilot))
        {
        }
    }

    public bool TryRaise(Player player, WingmanEntity pilot)
    {
        if (design.Wingmen.GetValueOrDefault(pilot.Template)?.StarInfo is not { } stars
            || pilot.Star >= stars.Count - 1 || stars[pilot.Star].STU is not (> 0 and var needed) || pilot.SExp < needed)
        {
            return false;
        }

        pilot.SExp -= (int)needed;
        if (pilot.Star == 0)
            items.AddPilot(player, pilot.Template);
        else
            pilot.Star++;
        return true;
    }

    private static long[] Present(Player player) =>
        player.Account.BarWingmanList is { Length: > 0 } list ? JsonSerializer.Deserialize<long[]>(list)! : [];
}
