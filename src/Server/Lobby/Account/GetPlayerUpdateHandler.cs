using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Asked every minute. What time has changed goes along with every answer; there is nothing more to say.</summary>
public sealed class GetPlayerUpdateHandler : IPlayerHandler<NetGetPlayerUpdate, NetGetPlayerUpdateAck>
{
    public RESULT Handle(Player player, NetGetPlayerUpdate request, ref NetGetPlayerUpdateAck ack) =>
        request.AccId == player.Id ? RESULT.SUCCEED : RESULT.ERROR_UNAUTHORIZED;
}
