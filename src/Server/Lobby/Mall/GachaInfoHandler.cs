/*
 * Tells the client the seconds until the next day and, for each requested gacha that the design
 * knows, the serial number of the player's record. A gacha never drawn gets 0, and asking creates
 * no record.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class GachaInfoHandler(AllDataSheet design, GameClock clock) : IPlayerHandler<NetGachaInfo, NetGachaInfoAck>
{
    public RESULT Handle(Player player, NetGachaInfo request, ref NetGachaInfoAck ack)
    {
        ack = ack with
        {
            remainingSec2Refresh = clock.Tomorrow - clock.Now,
            Gacha2EntityList = [.. request.GachaIDList.Distinct().Where(design.Gacha.ContainsKey)
                .Select(id => new ID2ID(id, GachaStates.Find(player, id)?.SerialNumber ?? 0))],
        };
        return RESULT.SUCCEED;
    }
}
