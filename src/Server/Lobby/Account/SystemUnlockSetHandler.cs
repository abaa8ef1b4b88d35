using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Opens a part of the lobby. The client asks once it sees that the condition holds.</summary>
public sealed class SystemUnlockSetHandler(AllDataSheet design) : IPlayerHandler<NetSystemUnlockSet, NetSystemUnlockSetAck>
{
    public RESULT Handle(Player player, NetSystemUnlockSet request, ref NetSystemUnlockSetAck ack)
    {
        if (!design.SystemUnlock.ContainsKey(request.SystemUnlockID))
            return RESULT.ERROR_DATA_NOT_EXIST;
        if (player.Account.SystemUnlocks?.Any(id => id.ID == request.SystemUnlockID) != true)
            SystemUnlocks.Add(player, request.SystemUnlockID);
        return RESULT.SUCCEED;
    }
}
