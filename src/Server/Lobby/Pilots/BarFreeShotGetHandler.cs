/*
 * Hands out the free bar tickets once the wait is over and starts the next wait. Both refusals
 * come before the first change, since PlayerRequests throws when a handler changes the player and
 * then refuses.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class BarFreeShotGetHandler(AllDataSheet design, Bar bar, Items items, GameClock clock)
    : IPlayerHandler<NetBarFreeShotGet, NetBarFreeShotGetAck>
{
    public RESULT Handle(Player player, NetBarFreeShotGet request, ref NetBarFreeShotGetAck ack)
    {
        GameConfig config = design.GameConfigs;
        if (bar.SecondsToTicket(player) > 0)
            return RESULT.ERROR_STILL_CD;
        // Looks at the count before the gift, so several tickets at once may lift it above the
        // maximum.
        if (player.Account.BarFreeShot >= config.MaxWineTicket)
            return RESULT.ERROR_OUT_OF_RANGE;
        items.Give(player, ZDefine.ITEM_BAR_FREE_SHOT, (int)config.GetWineTicketNum);
        player.Account.BarFreeShotRefreshDate = clock.Now + config.WineTicketResetTime;
        ack = ack with { remainingSec = config.WineTicketResetTime, FreeShotGet = (int)config.GetWineTicketNum };
        return RESULT.SUCCEED;
    }
}
