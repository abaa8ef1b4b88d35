/*
 * Lists all open shops or just the requested one. Each is noticed before it is shown, which starts
 * the time of limited offers; a shop that isn't open is left out without an error.
 */
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class GetShopsHandler(Shops shops) : IPlayerHandler<NetGetShops, NetGetShopsAck>
{
    public RESULT Handle(Player player, NetGetShops request, ref NetGetShopsAck ack)
    {
        long[] open = [.. shops.Open(player).Where(shop => request.bIsGetAll || shop == request.ShopID)];
        foreach (long shop in open)
            shops.Notice(player, shop);
        ack = ack with { Shops = [.. open.Select(shop => shops.Show(player, shop))] };
        return RESULT.SUCCEED;
    }
}
