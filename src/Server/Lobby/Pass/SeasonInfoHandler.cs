/*
 * Reports the player's season and the time at which its weekly missions change.
 */
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class SeasonInfoHandler(Seasons seasons) : IPlayerHandler<NetSeasonInfo, NetSeasonInfoAck>
{
    public void Prepare(Player player) => Notices.Clear(player, News.Missions);

    public RESULT Handle(Player player, NetSeasonInfo request, ref NetSeasonInfoAck ack)
    {
        // Of must run before WeekEnds, which reads the season that Of may just have begun. Having
        // no season is no error.
        if (seasons.Of(player) is { } season)
            ack = ack with { SeasonID = season.SerialNumber, WeekRefresh = seasons.WeekEnds(player) };
        return RESULT.SUCCEED;
    }
}
