/*
 * Swaps an errand nobody has been sent on for another, at a price in stones that rises with each
 * swap. Errands.Renew chooses the new row and draws its wishes; this handler finds the mission,
 * checks its status and takes the payment first.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class DispatchRefreshHandler(AllDataSheet design, Errands errands, Items items)
    : IPlayerHandler<NetDispatchRefresh, NetDispatchRefreshAck>
{
    public RESULT Handle(Player player, NetDispatchRefresh request, ref NetDispatchRefreshAck ack)
    {
        if (player.All<DispatchEntity>(player.Account.DispatchBackpack)
            .FirstOrDefault(one => one.SerialNumber == request.DispatchID) is not { } mission)
        {
            return RESULT.ERROR_DATA_NOT_EXIST;
        }

        if (errands.StatusOf(mission) != eDispatchStatus.eDispatchStatus_Standby)
            return RESULT.ERROR_PROCEDURE;
        // With an initial value of 10 and a growing value of 5, the third swap (RefreshCount 2)
        // costs 20.
        int price = (int)Math.Max(0,
            design.GameConfigs.DispatchRefreshInitialValue + design.GameConfigs.DispatchRefreshGrowingValue * mission.RefreshCount);
        if (items.Held(player, ZDefine.ITEM_STONE) < price)
            return RESULT.ERROR_SHORT_OF_RESOURCE;
        items.Take(player, ZDefine.ITEM_STONE, price);
        // Renew leaves this count alone, so the price keeps rising until a reward is fetched.
        mission.RefreshCount++;
        errands.Renew(player, mission);
        return RESULT.SUCCEED;
    }
}
