using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Legendary pilots take their next star when the player asks for it.</summary>
public sealed class WingmanStarUpgradeHandler(Bar bar) : IPlayerHandler<NetWingmanStarUpgrade, NetWingmanStarUpgradeAck>
{
    public RESULT Handle(Player player, NetWingmanStarUpgrade request, ref NetWingmanStarUpgradeAck ack) =>
        player.Find<WingmanEntity>(request.WingmanID) is not { } pilot ? RESULT.ERROR_INVALID_ENTITY
        : bar.TryRaise(player, pilot) ? RESULT.SUCCEED
        : RESULT.ERROR_SHORT_OF_RESOURCE;
}
