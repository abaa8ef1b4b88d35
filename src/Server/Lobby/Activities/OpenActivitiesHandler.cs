/*
 * Answers with the open events and their seconds left, including those without the banner order
 * that OpenADsHandler asks for. Prepare clears the player's events notice; Handle itself changes
 * nothing on the player.
 */
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class OpenActivitiesHandler(Activities activities) : IPlayerHandler<NetOpenActivities, NetOpenActivitiesAck>
{
    public void Prepare(Player player) => Notices.Clear(player, News.Events);

    public RESULT Handle(Player player, NetOpenActivities request, ref NetOpenActivitiesAck ack)
    {
        ack = ack with
        {
            ActivityInfoList = [.. activities.Open().Select(activity => new ActivityInfo(activity.Id, activity.SecondsLeft))],
        };
        return RESULT.SUCCEED;
    }
}
