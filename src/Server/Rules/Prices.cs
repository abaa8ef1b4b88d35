/*
 * Works out what an item costs now and remembers how often it was bought. Of only reads the
 * counts, so Raise has to be called for each purchase, or the price stays where it is.
 */
using System.Globalization;
using Zentor.Design;
using Zentor.Server.State;

namespace Zentor.Server.Rules;

/// <summary>Prices that grow with each purchase of the day. The account shows the counts as "id:count", separated by commas.</summary>
public sealed class Prices(AllDataSheet design, Trades trades)
{
    /// <summary>Null when the item has no price.</summary>
    public Dictionary<long, int>? Of(Player player, long item)
    {
        if (design.Items.GetValueOrDefault(item) is not { } row || trades.CostOf(row.SynthesisID) is not { } cost)
            return null;
        // Only the part paid in stones grows. A base of 50 that grows by 20 costs 110 after 3
        // purchases, or 100 if MaxCost is 100. A base above MaxCost isn't lowered.
        if (row.CostGrowing is { } growing && cost.TryGetValue(ZDefine.ITEM_STONE, out int stones))
            cost[ZDefine.ITEM_STONE] = (int)Math.Min(stones + growing.GrowingCost * Counts(player).GetValueOrDefault(Key(item)),
                Math.Max(growing.MaxCost, stones));
        return cost;
    }

    public void Raise(Player player, long item)
    {
        if (design.Items[item].CostGrowing is null)
            return;
        Dictionary<long, int> counts = Counts(player);
        counts[Key(item)] = counts.GetValueOrDefault(Key(item)) + 1;
        player.Account.CostGrowing = string.Join(',',
            counts.Select(entry => string.Create(CultureInfo.InvariantCulture, $"{entry.Key}:{entry.Value}")));
    }

    /// <summary>
    /// An id listed twice would throw here; Raise writes from a dictionary, so each appears once.
    /// </summary>
    private static Dictionary<long, int> Counts(Player player) =>
        player.Account.CostGrowing.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(entry => entry.Split(':')).ToDictionary(
            pair => long.Parse(pair[0], CultureInfo.InvariantCulture),
            pair => int.Parse(pair[1], CultureInfo.InvariantCulture));

    /// <summary>
    /// Items with the same ID1 share one count; with 0 an item counts for itself.
    /// </summary>
    private long Key(long item) => design.Items[item].ID1 is not 0 and var key ? key : item;
}
