/*
 * Tells a player how many seconds remain until the next free bar tickets; the number offered stays
 * 0 until that wait is exactly 0.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class BarFreeShotCoolDownHandler(AllDataSheet design, Bar bar)
    : IPlayerHandler<NetBarFreeShotCoolDown, NetBarFreeShotCoolDownAck>
{
    public RESULT Handle(Player player, NetBarFreeShotCoolDown request, ref NetBarFreeShotCoolDownAck ack)
    {
        int wait = bar.SecondsToTicket(player);
        ack = ack with { remainingSec = wait, FreeShotAvailable = wait == 0 ? (int)design.GameConfigs.GetWineTicketNum : 0 };
        return RESULT.SUCCEED;
    }
}
