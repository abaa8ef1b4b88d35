using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>
/// Gives the content of a chest in the tutorial, once for each player. The content is the exchange of the chest's item.
/// </summary>
public sealed class GetTutorialChestHandler(AllDataSheet design, Trades trades) : IPlayerHandler<NetTutorialChest, NetTutorialChestAck>
{
    public RESULT Handle(Player player, NetTutorialChest request, ref NetTutorialChestAck ack)
    {
        if (design.Items.GetValueOrDefault(request.chestID) is not { Type: ItemType.TutorialChest } chest)
            return RESULT.ERROR_DATA_NOT_EXIST;
        if (player.Account.TutorialChestIDs?.Any(id => id.ID == request.chestID) == true)
            return RESULT.ERROR_UNAVAILABLE;

        ack = ack with { Reward = trades.Give(player, chest.SynthesisID) };
        player.Account.TutorialChestIDs = [.. player.Account.TutorialChestIDs ?? [], new CoreID(Items.Category, request.chestID)];
        return RESULT.SUCCEED;
    }
}
