/*
 * Binds a social ID to the player's account or removes the binding. Handle checks the device and
 * the form of the ID, then either unbinds or has the ID proved and looks for the account that
 * holds it. Another holder loses the ID only if the request forces it. Set makes each change in
 * the Accounts table and in the loaded account, which have to agree.
 */
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Ties a sign-in elsewhere to the account, so that it can be found again from any device.</summary>
public sealed class BindSocialIdHandler(StateFile file, Players players, Login.Devices devices, Login.SocialIDs socialIDs)
    : IPlayerHandler<NetBindSocial, NetBindSocialAck>
{
    private const byte Force = 1;
    private const byte Unbind = 2;
    private const int Longest = 256;

    public RESULT Handle(Player player, NetBindSocial request, ref NetBindSocialAck ack)
    {
        if (request.RCode != player.DeviceCode || !devices.Knows(request.RCode, request.UID))
            return RESULT.ERROR_UNAUTHORIZED;
        if (request.SocialID.Length > Longest || (request.SocialID.Length == 0 && request.ForceBind != Unbind))
            return RESULT.ERROR_INVALID_PARAM;

        if (request.ForceBind == Unbind)
        {
            // An empty ID unbinds whatever is bound; a given one has to match it.
            if (request.SocialID.Length > 0 && request.SocialID != player.Account.SocialID)
                return RESULT.ERROR_NOT_MATCH;
            Set(player, null);
            return RESULT.SUCCEED;
        }

        if (socialIDs.Proved(request.SocialID, request.header.JsonData).Length == 0)
            return RESULT.ERROR_UNAUTHORIZED;
        long? bound = file.Value("SELECT Id FROM Accounts WHERE SocialID = $0", request.SocialID) as long?;
        if (bound == player.Id)
            return RESULT.SUCCEED;
        if (bound is { } other)
        {
            if (request.ForceBind != Force)
                return RESULT.ERROR_ITEM_DUPLICATE;
            // The old holder gives the ID up before the player gets it, so two rows don't hold it
            // at once.
            Player before = players.Find(other)!;
            Set(before, null);
            players.Save(before);
        }

        Set(player, request.SocialID);
        return RESULT.SUCCEED;
    }

    private void Set(Player player, string? socialID)
    {
        file.Execute("UPDATE Accounts SET SocialID = $1 WHERE Id = $0", player.Id, socialID);
        player.Account.SocialID = socialID ?? "";
    }
}
