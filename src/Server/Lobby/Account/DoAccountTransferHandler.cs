using System.Globalization;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Brings another account to this device. The client starts anew and logs in to it.</summary>
public sealed class DoAccountTransferHandler(Transfers transfers, Sessions sessions, ServerSettings settings)
    : IPlayerHandler<NetDoAccountTransfer, NetDoAccountTransferAck>
{
    public RESULT Handle(Player player, NetDoAccountTransfer request, ref NetDoAccountTransferAck ack)
    {
        long account = transfers.Take(request.Code, player.DeviceCode);
        if (account == 0)
            return RESULT.ERROR_DATA_NOT_EXIST;
        if (account != player.Id)
            sessions.End(account); // the device that had it before
        ack = ack with
        {
            NewAccid = account,
            AccountData = Secrets.Scramble(account.ToString(CultureInfo.InvariantCulture), settings.TransferKey),
        };
        return RESULT.SUCCEED;
    }
}
