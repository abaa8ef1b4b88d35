/*
 * Tells a player how many unclaimed letters are waiting; new and total are the same number.
 */
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class MailCountHandler(Mailbox mails) : IPlayerHandler<NetMailCount, NetMailCountAck>
{
    public RESULT Handle(Player player, NetMailCount request, ref NetMailCountAck ack)
    {
        if (request.Account != player.Id)
            return RESULT.ERROR_UNAUTHORIZED;
        // The cap matters, as a bare cast would turn 65536 into 0.
        var count = (ushort)Math.Min(mails.Count(player.Id), ushort.MaxValue);
        ack = ack with { Account = player.Id, NewCount = count, TotalCount = count };
        return RESULT.SUCCEED;
    }
}
