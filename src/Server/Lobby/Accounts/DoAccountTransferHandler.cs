/*
 * Redeems a transfer code for the device the player is on and answers with the account's id, plain
 * and scrambled with the configured key.
 */
using System.Globalization;
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby.Accounts;

/// <summary>Brings another account to this device. The client starts anew and logs in to it.</summary>
public sealed class DoAccountTransferHandler(Transfers transfers, ServerSettings settings) : IPlayerHandler<NetDoAccountTransfer, NetDoAccountTransferAck>
{
    public RESULT Handle(Player player, NetDoAccountTransfer request, ref NetDoAccountTransferAck ack)
    {
        long account = transfers.Take(request.Code, player.DeviceCode);
        // Take returns 0 for a wrong, late or used code; otherwise it has already moved the
        // account to this device.
        if (account == 0)
            return RESULT.ERROR_DATA_NOT_EXIST;
        ack = ack with { NewAccid = account, AccountData = Secrets.Scramble(account.ToString(CultureInfo.InvariantCulture), settings.TransferKey) };
        return RESULT.SUCCEED;
    }
}
