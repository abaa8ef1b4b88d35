/*
 * Sets the skin that an aircraft wears, once the player is found to have both the aircraft and a
 * right to the skin.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>The first skin of an aircraft comes with it.</summary>
public sealed class AirplaneSkinPaintHandler(Parts parts) : IPlayerHandler<NetAirplaneSkinPaint, NetAirplaneSkinPaintAck>
{
    public RESULT Handle(Player player, NetAirplaneSkinPaint request, ref NetAirplaneSkinPaintAck ack)
    {
        if (player.Find<AirplaneEntity>(request.AirplaneEntityID) is not { } aircraft)
            return RESULT.ERROR_INVALID_ENTITY;
        Airplane row = parts.RowOf(aircraft);
        // With SkinID [7, 8], 0 and 7 pass here at once; 8 also needs an AirplanePainting, and 9
        // is refused even if the player owns it.
        bool isOwn = request.AirplaneSkinID == 0 || row.SkinID.FirstOrDefault() == request.AirplaneSkinID;
        if (!isOwn && (!row.SkinID.Contains(request.AirplaneSkinID) || player.Find<AirplanePainting>(request.AirplaneSkinID) is null))
            return RESULT.ERROR_NOT_MATCH;
        aircraft.Skin = request.AirplaneSkinID;
        return RESULT.SUCCEED;
    }
}
