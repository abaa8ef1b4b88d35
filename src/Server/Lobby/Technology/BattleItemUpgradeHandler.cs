/*
 * Raises one battle item by a level: the current level is read from the account's list, Upgrades
 * takes the price for it, and the list is written back as JSON.
 */
using System.Text.Json;
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Battle items are no objects: the account lists them with their levels.</summary>
public sealed class BattleItemUpgradeHandler(AllDataSheet design, Upgrades upgrades, Deeds deeds)
    : IPlayerHandler<NetBattleItemUpgrade, NetBattleItemUpgradeAck>
{
    public RESULT Handle(Player player, NetBattleItemUpgrade request, ref NetBattleItemUpgradeAck ack)
    {
        if (!player.Account.BattleItemLevels().TryGetValue(request.BattleItemID, out int level))
            return RESULT.ERROR_DATA_NOT_EXIST;
        // An item without a design row passes null here, so Buy decides that case too; nothing has
        // been changed yet if it refuses.
        RESULT bought =
            upgrades.Buy(player, design.BattleItems.GetValueOrDefault(request.BattleItemID)?.UpgradeSkill.FirstOrDefault(), level);
        if (bought != RESULT.SUCCEED)
            return bought;
        Dictionary<long, int> items = player.Account.BattleItemLevels(); // the purchase may have opened more of them
        // Uses the level that was paid for: an item bought at 3 is stored as 4.
        items[request.BattleItemID] = level + 1;
        player.Account.BattleItems = JsonSerializer.Serialize(items);
        deeds.Add(player, MissisonConditionType.MtechnologyItem, 1);
        return RESULT.SUCCEED;
    }
}
