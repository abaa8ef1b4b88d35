/*
 * Looks up one pilot by number, first among the invented rivals, then among the accounts, and
 * answers with profile and fleet text in the same form for both.
 */
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>The public profile and fleet of a player or rival in the arena.</summary>
public sealed class GetPVPPlayerViewHandler(Rivals rivals, FleetViews fleets, Players players)
    : IPlayerHandler<NetGetPVPPlayerView, NetGetPVPPlayerViewAck>
{
    public RESULT Handle(Player player, NetGetPVPPlayerView request, ref NetGetPVPPlayerViewAck ack)
    {
        // Rival numbers start at 1L << 40, and Rivals.Find gives null for smaller ones, so an
        // ordinary account number falls through to the players.
        if (rivals.Find(request.Accid) is { } rival)
            ack = new NetGetPVPPlayerViewAck(default, rival.Number, rival.Name, rival.Commission, rival.Helmet, fleets.Of(rival));
        else if (players.Find(request.Accid) is { Account: { } account } other)
            ack = new NetGetPVPPlayerViewAck(default, other.Id, account.PlayerName,
                account.Commission, account.ImageIndex, fleets.Of(other));
        else
            return RESULT.ERROR_ACCOUNT_NOT_EXIST;
        return RESULT.SUCCEED;
    }
}
