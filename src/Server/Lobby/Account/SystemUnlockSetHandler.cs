using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Opens a part of the lobby. The client asks once it sees that the condition holds.</summary>
public sealed class SystemUnlockSetHandler(AllDataSheet design, Conditions conditions, SystemUnlocks systems)
    : IPlayerHandler<NetSystemUnlockSet, NetSystemUnlockSetAck>
{
    public RESULT Handle(Player player, NetSystemUnlockSet request, ref NetSystemUnlockSetAck ack)
    {
        if (design.SystemUnlock.GetValueOrDefault(request.SystemUnlockID) is not { } system)
            return RESULT.ERROR_DATA_NOT_EXIST;
        if (!conditions.Holds(player, system.UnlockID))
            return RESULT.ERROR_NO_UNLOCK;
        systems.Add(player, request.SystemUnlockID);
        return RESULT.SUCCEED;
    }
}
