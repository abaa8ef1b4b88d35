/*
 * Sets the account's picture to a helmet, whose ID ImageIndex holds as it is, provided that the
 * helmet is among the player's own.
 */
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class HelmetWareHandler : IPlayerHandler<NetHelmetWare, NetHelmetWareAck>
{
    public RESULT Handle(Player player, NetHelmetWare request, ref NetHelmetWareAck ack)
    {
        if (!player.Account.Helmets().Contains(request.HelmetID))
            return RESULT.ERROR_DATA_NOT_EXIST;
        player.Account.ImageIndex = request.HelmetID;
        return RESULT.SUCCEED;
    }
}
