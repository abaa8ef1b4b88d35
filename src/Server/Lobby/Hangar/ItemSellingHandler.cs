/*
 * Sells items from a player's stacks for coins. The first pass checks the entries and adds up the
 * price, the second takes the items, so one bad entry refuses the whole sale.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class ItemSellingHandler(AllDataSheet design, Items items) : IPlayerHandler<NetItemSelling, NetItemSellingAck>
{
    public RESULT Handle(Player player, NetItemSelling request, ref NetItemSellingAck ack)
    {
        long total = 0;
        foreach (IdNumber sale in request.ItemNumList)
        {
            if (player.Find<ItemEntity>(sale.id) is not { } stack || sale.num < 1 || sale.num > stack.Count)
                return RESULT.ERROR_SHORT_OF_RESOURCE;
            if (design.Items.GetValueOrDefault(stack.Template) is not { SellingPrice: > 0 } item)
                return RESULT.ERROR_UNAVAILABLE;
            total += item.SellingPrice * sale.num;
        }

        // A stack may be named only once, since the loop above compares each entry with the
        // untouched stack: 6 and 6 from a stack of 10 would both pass.
        if (request.ItemNumList.Length == 0 || request.ItemNumList.DistinctBy(sale => sale.id).Count() != request.ItemNumList.Length)
            return RESULT.ERROR_INVALID_PARAM;
        foreach (IdNumber sale in request.ItemNumList)
            items.TakeFromStack(player, player.Find<ItemEntity>(sale.id)!, sale.num);
        // The sum is capped to fit an int, and the answer reports the capped amount that was paid.
        int price = (int)Math.Min(total, int.MaxValue);
        items.Give(player, ZDefine.ITEM_COIN, price);
        ack = ack with { TotalSellingPrice = price };
        return RESULT.SUCCEED;
    }
}
