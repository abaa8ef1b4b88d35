/*
 * Sends the player's upgrades, syntheses, sales and helmet changes to the lobby server, and tells
 * the windows and the analytics about the outcome. Where a method does its own bookkeeping, it
 * takes the account snapshot before the request, and sends resource events and logs the resource
 * flow only after a success. BattleItemUpgrade hands its request, flow types and event to Trade
 * instead. The answer goes back to the caller even when it is a refusal.
 */
using Zentor.Game.Platform;
using Zentor.Networking;
using CurrencyCollect = Zentor.Game.Platform.QVAnalytics.CurrencyCollectSourceType;
using CurrencyUse = Zentor.Game.Platform.QVAnalytics.CurrencyUseSourceType;
using ResourceCollect = Zentor.Game.Platform.QVAnalytics.ResourceCollectSourceType;
using ResourceUse = Zentor.Game.Platform.QVAnalytics.ResourceUseSourceType;

namespace Zentor.Game.Client;

// Special equipment, battle items, items and helmets.
public sealed partial class ZClient
{
    public async Task<NetSpecialEquipmentUpgradeAck> SpecialEquipmentUpgrade(long _SpecialEquipmentEntityID)
    {
        QVAnalytics.MakeAccountSnapshot();
        Log($"SpecialEquipmentUpgrade , AccountID: {_AccountID}, SpecialEquipmentEntityID: {_SpecialEquipmentEntityID}");
        NetSpecialEquipmentUpgradeAck ack =
            await Try(() => Lobby.SpecialEquipmentUpgrade(new NetSpecialEquipmentUpgrade(GetHeader(), _SpecialEquipmentEntityID)));
        if (ack.Succeed())
        {
            Log($"SpecialEquipmentUpgrade: {_SpecialEquipmentEntityID}");
            SendResourceEvents();
            QVAnalytics.LogResourceFlow(cuType: CurrencyUse.Upgrade_Tech, ruType: ResourceUse.Upgrade_Tech);
        }

        // Sent after a refusal too, with the outcome as its argument, so a listener has to check
        // it. When Try throws, no event is sent.
        new ZentorEventSpEquipUpgradeArgs(ack.Succeed()).SendEvent();
        return ack;
    }

    /// <summary>
    /// The request and its header are built only when Trade runs the lambda, whereas the event
    /// object already exists when Trade is called.
    /// </summary>
    public Task<NetBattleItemUpgradeAck> BattleItemUpgrade(long _BattleItemID)
    {
        Log($"BattleItemUpgrade , AccountID: {_AccountID}, _BattleItemID: {_BattleItemID}");
        return Trade(
            () => Lobby.BattleItemUpgrade(new NetBattleItemUpgrade(GetHeader(), _BattleItemID)),
            cuType: CurrencyUse.Upgrade_Tech, ruType: ResourceUse.Upgrade_Tech, events: [new ZentorEventBattleItemUpgradeArgs()]);
    }

    /// <summary>
    /// Opens a canister, builds an aircraft from its blueprints, or buys energy. For energy the id is
    /// <see cref="ZDefine.ITEM_ENERGY_CHARGING_BY_STONE"/> instead of an item's.
    /// </summary>
    public async Task<NetSynthesisAck> Synthesis(long _ItemEntityID)
    {
        (long design, Design.ItemType type) = KindOf(_ItemEntityID); // read first: afterwards the player may not have the item any more
        QVAnalytics.MakeAccountSnapshot();
        NetSynthesisAck ack = await Try(() => Lobby.Synthesis(new NetSynthesis(GetHeader(), _ItemEntityID)));
        if (ack.Succeed())
        {
            Log($"Synthesis , ItemEntityID : {_ItemEntityID} items:\n{string.Concat(ack.Reward.Select(reward => $"{reward.cid.ID} : {reward.num}\n"))}");
            new ZentorEventPlayerInfoArgs().SendEvent();
            SendResourceEvents();
            // At most one flow is logged. The energy purchase is told by the id passed in, a
            // canister by its one design, and blueprints by their type, which many designs can
            // share. Other items log no flow, though the events above have been sent.
            if (_ItemEntityID == ZDefine.ITEM_ENERGY_CHARGING_BY_STONE)
                QVAnalytics.LogResourceFlow(cuType: CurrencyUse.Energy_Recharge, rcType: ResourceCollect.Purchase);
            else if (design == ZDefine.ITEM_ENERGY_CANISTER)
                QVAnalytics.LogResourceFlow(rcType: ResourceCollect.Energy_Cannister, ruType: ResourceUse.Energy_Cannister);
            else if (type == Design.ItemType.DesignDiagram)
                QVAnalytics.LogResourceFlow(rcType: ResourceCollect.Build_From_Blueprints, ruType: ResourceUse.Build_Plane);
        }

        return ack;
    }

    /// <summary>
    /// The first entry's type stands for the whole list in the analytics: a Gift followed by a
    /// Chest is logged as Selling_Gift. An empty list is still sent to the server, but counts as
    /// type Error and logs no flow.
    /// </summary>
    public async Task<NetItemSellingAck> ItemSelling(IdNumber[] itemNumList)
    {
        // Read before the request, because a sold item may not be found afterwards.
        Design.ItemType type = itemNumList.Length > 0 ? KindOf(itemNumList[0].id).Type : Design.ItemType.Error;
        QVAnalytics.MakeAccountSnapshot();
        NetItemSellingAck ack = await Try(() => Lobby.ItemSelling(new NetItemSelling(GetHeader(), itemNumList)));
        if (ack.Succeed())
        {
            SendResourceEvents();
            CurrencyCollect source = type switch
            {
                Design.ItemType.Token => CurrencyCollect.Selling_RDResources,
                Design.ItemType.Components or Design.ItemType.ComponentEnhancements => CurrencyCollect.Selling_Component,
                Design.ItemType.DesignDiagram => CurrencyCollect.Selling_Blueprint,
                Design.ItemType.Gift => CurrencyCollect.Selling_Gift,
                Design.ItemType.TrainingManual or Design.ItemType.SkillBook => CurrencyCollect.Selling_Manual,
                Design.ItemType.Chest => CurrencyCollect.Selling_EnergyCannister,
                _ => CurrencyCollect.Unknown,
            };
            // Types without a source of their own end up as Unknown and are left out of the log.
            if (source != CurrencyCollect.Unknown)
                QVAnalytics.LogResourceFlow(source, ruType: ResourceUse.Sell);
        }

        return ack;
    }

    public async Task<NetHelmetWareAck> HelmetWear(long helmetID)
    {
        NetHelmetWareAck ack = await Try(() => Lobby.HelmetWare(new NetHelmetWare(GetHeader(), helmetID)));
        // Also after a refusal, so that windows that already show the new helmet go back to the old one.
        new ZentorEventHelmetChangedArgs().SendEvent();
        return ack;
    }

    /// <summary>
    /// Finds an item's design and type from its entity id. An id that belongs to no item gives 0
    /// and Error. An item whose design isn't in the document, or that is asked for before there is
    /// a document, keeps its design number but gets the type Error.
    /// </summary>
    private static (long Design, Design.ItemType Type) KindOf(long itemEntityID) =>
        ItemEntity.Resolve(itemEntityID) is { } item
            ? (item.Template, ZentorDocument.Instance?.Items.GetValueOrDefault(item.Template)?.Type ?? Design.ItemType.Error)
            : (0, Design.ItemType.Error);
}
