/*
 * Sells aircraft for coins, at their own price plus that of their installed components. Surplus
 * checks the whole list first, so either all are sold or none, and it also removes them.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Sells aircraft with their installed components.</summary>
public sealed class SellingAirplaneHandler(AllDataSheet design, Parts parts, Surplus surplus, Items items)
    : IPlayerHandler<NetAirplaneSelling, NetAirplaneSellingAck>
{
    public RESULT Handle(Player player, NetAirplaneSelling request, ref NetAirplaneSellingAck ack)
    {
        if (!surplus.TryFind(player, request.AirplaneList, out AirplaneEntity[] sold))
            return RESULT.ERROR_INVALID_ENTITY;
        long price = sold.Sum(aircraft =>
        {
            Airplane row = parts.RowOf(aircraft);
            // Each installed id is worth a whole set: at 5 items per slot and a price of 20, it
            // adds 100. Ids that the sheet doesn't list add 0.
            return row.SellingPrice
                + Parts.AllInstalled(aircraft).Sum(id => (design.Items.GetValueOrDefault(id)?.SellingPrice ?? 0) * parts.ItemsPerSlot(row));
        });

        surplus.Remove(player, sold);
        int total = (int)Math.Min(price, int.MaxValue);
        items.Give(player, ZDefine.ITEM_COIN, total);
        ack = ack with { TotalSellingPrice = total };
        return RESULT.SUCCEED;
    }
}
