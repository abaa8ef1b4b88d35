/*
 * Clears one bit of the account's notification flags, or all of them at once.
 */
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class ClearServerNotifyHandler : IPlayerHandler<NetClearServerNotify, NetClearServerNotifyAck>
{
    public RESULT Handle(Player player, NetClearServerNotify request, ref NetClearServerNotifyAck ack)
    {
        bool isAll = request.FlagType == EClearServerNotifyType.ClearServerNotify_ALL;
        // C# shifts a long by the low six bits of the count alone, so index 64 would clear bit 0.
        if (!isAll && request.FlagIndex is < 0 or > 63)
            return RESULT.ERROR_OUT_OF_RANGE;
        // Flags 1010 in binary with index 1 leave 1000.
        long left = isAll ? 0 : player.Account.ServerNotify & ~(1L << request.FlagIndex);
        if (left != player.Account.ServerNotify)
            player.Account.ServerNotify = left;
        return RESULT.SUCCEED;
    }
}
