/*
 * Exchanges items by the recipes of the design sheet. The request is resolved to an item, Prices
 * names the cost for this player, and Trades takes the payment and gives the reward. The cost is
 * read before Raise is called, so the player pays exactly what was checked.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Exchanges items: canisters for energy, blueprints for aircraft, stones for energy.</summary>
public sealed class SynthesisHandler(AllDataSheet design, Prices prices, Trades trades, Deeds deeds)
    : IPlayerHandler<NetSynthesis, NetSynthesisAck>
{
    public RESULT Handle(Player player, NetSynthesis request, ref NetSynthesisAck ack)
    {
        // The request names an owned stack of items, or the one recipe that needs none.
        long item = request.ItemEntityID == ZDefine.ITEM_ENERGY_CHARGING_BY_STONE
            ? request.ItemEntityID
            : player.Find<ItemEntity>(request.ItemEntityID)?.Template ?? 0;
        // A stack that the player doesn't own has become item 0 by now. An item with SynthesisID 0
        // has no recipe and is refused, too.
        if (design.Items.GetValueOrDefault(item) is not { SynthesisID: not 0 } row)
            return RESULT.ERROR_SYNTHESIS_ITEM_NOT_FOUND;
        if (prices.Of(player, item) is not { Count: > 0 } cost)
            return RESULT.ERROR_SYNTHESIS_TARGET_NOT_FOUND;
        if (!trades.CanPay(player, cost))
            return RESULT.ERROR_SYNTHESIS_COST_NOT_ENOUGH;

        // The order matters: initializers run as written, so the payment is taken before the
        // reward is given.
        ack = ack with { Cost = trades.Pay(player, cost), Reward = trades.Give(player, row.SynthesisID) };
        prices.Raise(player, item);
        if (row.Type == ItemType.DesignDiagram)
            deeds.Add(player, UnlockType.CatOneofCase.CompletePlaneBlueprint, 1);
        return RESULT.SUCCEED;
    }
}
