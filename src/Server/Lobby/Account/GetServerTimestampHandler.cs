using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>The clock stands in the head of every answer.</summary>
public sealed class GetServerTimestampHandler : IPlayerHandler<NetGetServerTimestamp, NetGetServerTimestampAck>
{
    public RESULT Handle(Player player, NetGetServerTimestamp request, ref NetGetServerTimestampAck ack) => RESULT.SUCCEED;
}
