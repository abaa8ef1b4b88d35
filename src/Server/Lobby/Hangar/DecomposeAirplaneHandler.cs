/*
 * Takes the chosen aircraft apart in one go. Surplus decides whether they may go, one combined
 * price is gathered and paid, and then the components and drawn rewards are handed over. Nothing
 * changes before the payment, so a single unsuitable aircraft refuses the whole request.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Takes aircraft apart. That costs coins, and stones for the installed components.</summary>
public sealed class DecomposeAirplaneHandler(AllDataSheet design, Parts parts, Surplus surplus, Items items, Trades trades)
    : IPlayerHandler<NetAirplaneDecompose, NetAirplaneDecomposeAck>
{
    public RESULT Handle(Player player, NetAirplaneDecompose request, ref NetAirplaneDecomposeAck ack)
    {
        if (!surplus.TryFind(player, request.AirplaneList, out AirplaneEntity[] taken))
            return RESULT.ERROR_INVALID_ENTITY;
        var cost = new Dictionary<long, int>();
        foreach (AirplaneEntity aircraft in taken)
        {
            // An aircraft with DecomposeID 0 can't be taken apart. The same id leads to the cost
            // here and to the rewards drawn below.
            if (parts.RowOf(aircraft).DecomposeID == 0 || trades.CostOf(parts.RowOf(aircraft).DecomposeID) is not { } price)
                return RESULT.ERROR_UNAVAILABLE;
            // Costs are added up by item, so that CanPay sees the full sum: two aircraft at 100
            // coins each need 200, not 100 twice.
            foreach ((long item, int count) in price)
                cost[item] = cost.GetValueOrDefault(item) + count;
            cost[ZDefine.ITEM_STONE] = cost.GetValueOrDefault(ZDefine.ITEM_STONE)
                + (int)Parts.AllInstalled(aircraft).Sum(id => design.Items.GetValueOrDefault(id)?.UnloadStone ?? 0);
        }

        if (!trades.CanPay(player, cost))
            return RESULT.ERROR_SHORT_OF_RESOURCE;
        trades.Pay(player, cost);
        // Equal rewards from several aircraft are merged into one entry: 3 and 2 of the same item
        // become 5.
        RewardItem[] yield = [.. taken.SelectMany(aircraft => trades.Draw(parts.RowOf(aircraft).DecomposeID)).GroupBy(reward => reward.cid)
            .Select(same => new RewardItem(same.Key, same.Sum(reward => reward.num)))];
        foreach (AirplaneEntity aircraft in taken)
            foreach (long component in Parts.AllInstalled(aircraft))
            {
                // Not added to the answer's rewards: the window lists installed components itself.
                items.Give(player, component, parts.ItemsPerSlot(parts.RowOf(aircraft)));
            }

        surplus.Remove(player, taken);
        ack = ack with { DecomposeReward = trades.Give(player, yield) };
        return RESULT.SUCCEED;
    }
}
