/*
 * Renames a player, or refuses a name that is invalid or not free for them and suggests another in
 * the ack.
 */
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class PlayerChangeNameHandler(Names names) : IPlayerHandler<NetPlayerChangeName, NetPlayerChangeNameAck>
{
    public RESULT Handle(Player player, NetPlayerChangeName request, ref NetPlayerChangeNameAck ack)
    {
        if (!names.IsValid(request.NewName) || !names.IsFreeFor(player, request.NewName))
        {
            ack = ack with { recommendNewName = names.Free(player, request.NewName) };
            // Validity decides first: a name that is both invalid and taken counts as a bad
            // parameter, not a duplicate.
            return names.IsValid(request.NewName) ? RESULT.ERROR_ITEM_DUPLICATE : RESULT.ERROR_INVALID_PARAM;
        }

        names.Change(player, request.NewName);
        return RESULT.SUCCEED;
    }
}
