/*
 * Starts the transfer of an account, once the account number and device code in the request both
 * unscramble to the player's own, and returns the transfer's code scrambled with the same key.
 */
using System.Globalization;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class ApplyAccountTransferHandler(Transfers transfers, ServerSettings settings)
    : IPlayerHandler<NetApplyAccountTransfer, NetApplyAccountTransferAck>
{
    public RESULT Handle(Player player, NetApplyAccountTransfer request, ref NetApplyAccountTransferAck ack)
    {
        string key = settings.TransferKey;
        if (Secrets.Unscramble(request.AccountData, key) != player.Id.ToString(CultureInfo.InvariantCulture)
            || Secrets.Unscramble(request.RCodeData, key) != player.DeviceCode)
        {
            return RESULT.ERROR_UNAUTHORIZED;
        }

        // Begin has to come first, as the next line relies on PendingOf finding the transfer.
        string code = transfers.Begin(player.Id, player.DeviceCode);
        ack = ack with { RemainingSec = transfers.PendingOf(player.Id)!.SecondsLeft, TransferCode = Secrets.Scramble(code, key) };
        return RESULT.SUCCEED;
    }
}
