using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class AirplaneBuyHandler(AllDataSheet design, Items items) : IPlayerHandler<NetAirplaneBuy, NetAirplaneBuyAck>
{
    /// <summary>
    /// Whoever has so many buys no more. A changed game gets coins without end, and each sign-in sends all aircraft while everybody else
    /// waits.
    /// </summary>
    private const int Most = 1000;

    public RESULT Handle(Player player, NetAirplaneBuy request, ref NetAirplaneBuyAck ack)
    {
        if (design.Airplanes.GetValueOrDefault(request.AirplaneID) is not { StoreType: StoreType.Permanent } row)
            return RESULT.ERROR_DATA_NOT_EXIST;
        if (Currency.PriceOf(request.Enum_ItemType, row.Coin, row.Stone) is not var (money, price))
            return RESULT.ERROR_UNAVAILABLE;
        if (items.Held(player, money) < price)
            return RESULT.ERROR_SHORT_OF_RESOURCE;
        if (player.Account.AirplaneBackpack?.Count >= Most)
            return RESULT.ERROR_OUT_OF_RANGE;

        items.Take(player, money, price);
        ack = ack with { AirplaneEntityID = items.AddAircraft(player, request.AirplaneID).SerialNumber };
        return RESULT.SUCCEED;
    }
}
