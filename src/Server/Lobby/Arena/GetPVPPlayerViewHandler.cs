using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>A rival's profile. Without a fleet text the client shows its default fleet.</summary>
public sealed class GetPVPPlayerViewHandler(Arena arena, Players players) : IPlayerHandler<NetGetPVPPlayerView, NetGetPVPPlayerViewAck>
{
    public RESULT Handle(Player player, NetGetPVPPlayerView request, ref NetGetPVPPlayerViewAck ack)
    {
        if (players.Find(request.Accid) is { Account: { } account })
        {
            ack = new NetGetPVPPlayerViewAck(default, request.Accid, account.PlayerName, account.Commission, account.ImageIndex, "");
            return RESULT.SUCCEED;
        }

        if (arena.Current() is not { } term)
            return RESULT.ERROR_ACCOUNT_NOT_EXIST;
        Arena.Place[] places = request.isMaster ? arena.Masters(player, term) : arena.Group(player);
        if (places.FirstOrDefault(place => RivalNumbers.First + place.Rank == request.Accid) is not { } rival)
            return RESULT.ERROR_ACCOUNT_NOT_EXIST;
        ack = new NetGetPVPPlayerViewAck(default, request.Accid, rival.Name, rival.Commission, rival.Helmet, "");
        return RESULT.SUCCEED;
    }
}
