using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>The banners that greet a player: all open events that have a place in the order.</summary>
public sealed class OpenADsHandler(Activities activities) : IPlayerHandler<NetOpenADs, NetOpenADsAck>
{
    public RESULT Handle(Player player, NetOpenADs request, ref NetOpenADsAck ack)
    {
        ack = ack with
        {
            ActivityInfoList = [.. activities.Open().Where(activity => activity.Row.ADOrder > 0)
                .Select(activity => new ActivityInfo(activity.Id, activity.SecondsLeft))],
        };
        return RESULT.SUCCEED;
    }
}
