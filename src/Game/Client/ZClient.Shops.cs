/*
 * Loads shops and draws from the lobby, buys items and performs draws. The three shop loaders send
 * the same kind of request but keep their answers under different cache keys, so the choice of
 * method decides which cached answer can come back. BuyShopItem and Gachapon aren't cached: they
 * take an account snapshot, send the request and, on success, translate the design id into
 * analytics sources. Gachapon also sends the game events itself, while BuyShopItem leaves them to
 * its caller.
 */
using Zentor.Game.Platform;
using Zentor.Networking;
using CurrencyCollect = Zentor.Game.Platform.QVAnalytics.CurrencyCollectSourceType;
using CurrencyUse = Zentor.Game.Platform.QVAnalytics.CurrencyUseSourceType;
using ResourceCollect = Zentor.Game.Platform.QVAnalytics.ResourceCollectSourceType;

namespace Zentor.Game.Client;

// Shops and draws.
public sealed partial class ZClient
{
    /// <summary>Loads shops. The cached answer is returned for any shop: force a refresh when another one is needed.</summary>
    public Task<NetGetShopsAck> GetShops(bool _bIsGetAll, long _ShopID, bool forceRefresh)
    {
        Log($"GetShops, _bIsGetAll: {_bIsGetAll}, _ShopID: {_ShopID}, forceRefresh: {forceRefresh}");
        return TryAndCache(ShopsCache, () => Lobby.GetShops(new NetGetShops(GetHeader(), _bIsGetAll, _ShopID)), forceRefresh);
    }

    /// <summary>
    /// Asks with the "all" flag set and shop id 0. Its separate key keeps this answer apart from
    /// those of GetShops and GetShop.
    /// </summary>
    public Task<NetGetShopsAck> GetAllShops(bool forceRefresh)
    {
        Log($"GetAllShops, forceRefresh: {forceRefresh}");
        return TryAndCache(AllShopsCache, () => Lobby.GetShops(new NetGetShops(GetHeader(), true, 0)), forceRefresh);
    }

    /// <summary>
    /// The cache key is made from the shop id, so switching between shops needs no forced refresh
    /// here, unlike with GetShops.
    /// </summary>
    public Task<NetGetShopsAck> GetShop(long shopID, bool forceRefresh)
    {
        Log($"GetShop, shop ID: {shopID}, forceRefresh: {forceRefresh}");
        return TryAndCache(ShopCache(shopID), () => Lobby.GetShops(new NetGetShops(GetHeader(), false, shopID)), forceRefresh);
    }

    /// <summary>Buys one item. The caller drops the cached shops and sends the events.</summary>
    public async Task<NetBuyShopItemAck> BuyShopItem(long _ShopID, long _itemID)
    {
        QVAnalytics.MakeAccountSnapshot();
        NetBuyShopItemAck ack = await Try(() => Lobby.BuyShopItem(new NetBuyShopItem(GetHeader(), _ShopID, _itemID, 1)));
        if (ack.Succeed())
        {
            // The first match wins, so an item is logged once at most. The bounds cover ids
            // 38200100 to 38200105 as planes and 38200200 to 38200202 as daily offers. For
            // example, 38200105 that is neither a level nor a rank reward is logged as a plane
            // sale, while 38200106 is bought just the same but leaves no flow entry. A new item
            // outside these ranges needs a branch of its own to be logged.
            if (QVAnalytics.IsLevelRewardShopItem(_itemID))
                QVAnalytics.LogResourceFlow(CurrencyCollect.Level_Packs, CurrencyUse.Purchase_Item, ResourceCollect.Level_Packs);
            else if (QVAnalytics.IsRankRewardShopItem(_itemID))
                QVAnalytics.LogResourceFlow(CurrencyCollect.Rank_Packs, CurrencyUse.Purchase_Item, ResourceCollect.Rank_Packs);
            else if (_itemID is > 38200099 and < 38200106)
                QVAnalytics.LogResourceFlow(cuType: CurrencyUse.Purchase_Plane, rcType: ResourceCollect.Fighter_Plane_Sale);
            else if (_itemID is > 38200199 and <= 38200202)
                QVAnalytics.LogResourceFlow(cuType: CurrencyUse.Purchase_Item, rcType: ResourceCollect.Daily_Offer);
        }

        return ack;
    }

    /// <summary>Loads draws. The cached answer is returned for any draw: force a refresh when another one is needed.</summary>
    public async Task<NetGachaInfoAck> GachaInfo(long[] gachaIDList, bool forceRefresh)
    {
        // GachaCache doesn't depend on gachaIDList, so without forceRefresh the ids may have no
        // influence on the answer.
        NetGachaInfoAck ack = await TryAndCache(
            GachaCache, () => Lobby.GachaInfo(new NetGachaInfo(GetHeader(), gachaIDList)), forceRefresh);
        if (ack.Succeed())
        {
            // Runs for cached answers too; their remaining seconds count from when the server
            // answered, not from this call.
            Log($"GachaInfo, remainingSec2Refresh = {ack.remainingSec2Refresh}");
            Log("GachaInfo, Gacha2EntityList:");
            foreach ((int i, ID2ID pair) in ack.Gacha2EntityList.Index())
                Log($"No.{i}, ID1 = {pair.ID1}, ID2 = {pair.ID2}");
        }

        return ack;
    }

    public async Task<NetGachaponAck> Gachapon(long gachaDesignID, EGachaType egType)
    {
        QVAnalytics.MakeAccountSnapshot();
        NetGachaponAck ack = await Try(() => Lobby.Gachapon(new NetGachapon(GetHeader(), gachaDesignID, egType)));
        // A failed draw ends here, before any reward is logged or any event is sent.
        if (!ack.Succeed())
            return ack;

        Log($"Gachapon, GachaEntityID = {ack.GachaEntityID}");
        Log("Gachapon, Rewards:");
        foreach ((int i, RewardItem reward) in ack.Rewards.Index())
            Log($"No.{i}, Category = {reward.cid.Category}, ID = {reward.cid.ID}, Amount = {reward.num}");
        // The events go out before the draw is matched to analytics sources, so listeners also
        // hear of draws that the table below doesn't know.
        SendResourceEvents();
        new ZentorEventShopGachaponedArgs(gachaDesignID, egType).SendEvent();

        (CurrencyUse paid, ResourceCollect got) = (gachaDesignID, egType) switch
        {
            (36000000, _) => (CurrencyUse.Advanced_Shipments, ResourceCollect.Advanced_Fighter_Plane_Vouchers),
            (36000001, _) => (CurrencyUse.Standard_Shipments, ResourceCollect.Standard_Fighter_Plane_Vouchers),
            (36000002, EGachaType.EGachaType_Free or EGachaType.EGachaType_NFree) =>
                (CurrencyUse.Supply_Drop, ResourceCollect.Supply_Drop_Free),
            (36000002, EGachaType.EGachaType_AD) => (CurrencyUse.Supply_Drop, ResourceCollect.Supply_Drop_AD),
            (36000002, _) => (CurrencyUse.Supply_Drop, ResourceCollect.Supply_Drop),
            (36000003, EGachaType.EGachaType_Free or EGachaType.EGachaType_NFree) =>
                (CurrencyUse.Persionnel_Item, ResourceCollect.Personnel_Item_Free),
            (36000003, EGachaType.EGachaType_AD) => (CurrencyUse.Persionnel_Item, ResourceCollect.Personnel_Item_AD),
            (36000003, _) => (CurrencyUse.Persionnel_Item, ResourceCollect.Personnel_Item),
            _ => (CurrencyUse.Unknown, ResourceCollect.Unknown),
        };
        // Draws 36000000 and 36000001 ignore the type, while the other two tell free, ad and
        // remaining draws apart. For example, 36000002 with EGachaType_AD gives Supply_Drop and
        // Supply_Drop_AD, and with a type not named there it falls to the plain Supply_Drop pair.
        // An id such as 36000004 reaches the last arm, gives Unknown and isn't logged.
        if (got != ResourceCollect.Unknown)
            QVAnalytics.LogResourceFlow(cuType: paid, rcType: got);
        return ack;
    }
}
