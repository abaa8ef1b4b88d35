/*
 * Leaves the purchase to Shops.Buy, which checks and books it, and answers with its result; a
 * refused purchase comes back with an empty reward list.
 */
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class BuyShopItemHandler(Shops shops) : IPlayerHandler<NetBuyShopItem, NetBuyShopItemAck>
{
    public RESULT Handle(Player player, NetBuyShopItem request, ref NetBuyShopItemAck ack)
    {
        RESULT bought = shops.Buy(player, request.ShopID, request.itemID, request.num, out RewardItem[] rewards);
        ack = ack with { Rewards = rewards };
        return bought;
    }
}
