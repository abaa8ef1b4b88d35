using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>The client asks every minute. The answer is empty: changes that time has made are added to every answer.</summary>
public sealed class GetPlayerUpdateHandler : IPlayerHandler<NetGetPlayerUpdate, NetGetPlayerUpdateAck>
{
    public RESULT Handle(Player player, NetGetPlayerUpdate request, ref NetGetPlayerUpdateAck ack) =>
        request.AccId == player.Id ? RESULT.SUCCEED : RESULT.ERROR_UNAUTHORIZED;
}
