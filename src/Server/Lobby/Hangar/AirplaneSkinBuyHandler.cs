/*
 * Sells a player a skin, paid in coins or stones at the price in the design sheet. Unknown skins,
 * skins already owned and short funds are refused before the first change, so a refusal costs
 * nothing.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class AirplaneSkinBuyHandler(AllDataSheet design, Items items) : IPlayerHandler<NetAirplaneSkinBuy, NetAirplaneSkinBuyAck>
{
    public RESULT Handle(Player player, NetAirplaneSkinBuy request, ref NetAirplaneSkinBuyAck ack)
    {
        if (design.AirplaneSkins.GetValueOrDefault(request.AirplaneSkinID) is not { } skin)
            return RESULT.ERROR_DATA_NOT_EXIST;
        if (player.Find<AirplanePainting>(request.AirplaneSkinID) is not null)
            return RESULT.ERROR_ITEM_DUPLICATE;
        // The request picks only the currency. A sheet price of 0 means no offer in that currency,
        // not a free skin.
        if (Currency.PriceOf(request.CurrencyType, skin.Coin, skin.Stone) is not var (money, price))
            return RESULT.ERROR_UNAVAILABLE;
        if (items.Held(player, money) < price)
            return RESULT.ERROR_SHORT_OF_RESOURCE;

        items.Take(player, money, price);
        items.AddSkin(player, request.AirplaneSkinID);
        return RESULT.SUCCEED;
    }
}
