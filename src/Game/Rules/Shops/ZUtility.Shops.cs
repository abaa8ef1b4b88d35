using Zentor.Core;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Networking;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    public enum PromotionType
    {
        GachaCost = 1,
        ShopCost,
        ShopBonus,
    }

    /// <summary>Key that is saved when the player was led to the game's page in the shop, to rate it.</summary>
    private const string StorePageKey = ZDefine.KEY_SERVER_PREF_APP_STORE;

    private static string? StorePage => Configuration.ResolveConfiguration<ServerConfiguration>()?.StoreUrl;

    /// <summary>Shop items with a bonus, by their id; null before the first <see cref="UpdatePromotion"/>.</summary>
    public static IReadOnlyDictionary<long, PromotionInfo>? MallPromotionInfoTable { get; private set; }

    /// <summary>Number of times that the player has used each bonus.</summary>
    public static IReadOnlyDictionary<long, IdNumber>? MallPromotionCountTable { get; private set; }

    public static async Task UpdatePromotion()
    {
        Dictionary<long, PromotionInfo> offers = [];
        Dictionary<long, IdNumber> counts = [];
        MallPromotionInfoTable = offers;
        MallPromotionCountTable = counts;
        NetOpenPromotionAck ack = await ZClient.Instance!.GetOpenPromotion(Account.ID.ID, [(int)PromotionType.ShopBonus], true);
        if (!ack.Succeed())
            return;
        foreach (PromotionInfo offer in ack.PromotionList.SelectMany(group => group.Data))
            offers[offer.TargetID] = offer;
        foreach (IdNumber count in ack.AccountCount.SelectMany(group => group.Data))
            counts[count.id] = count;
    }

    /// <summary>True when the player can still buy the item with its bonus.</summary>
    public static bool CheckNeedUpdatePromotion(long shopItemDesignID) =>
        MallPromotionInfoTable is { } offers && offers.TryGetValue(shopItemDesignID, out PromotionInfo offer)
        && (MallPromotionCountTable?.GetValueOrDefault(shopItemDesignID).num ?? 0) < offer.Limit;

    /// <summary>
    /// Buys one item. Purchases, reward windows and other displays wait for each other, so don't await a callback that shows a window: it
    /// would wait for ever.
    /// </summary>
    public static async Task<bool> ServerBuyShopItem(
        long shopSettingDesignID, long shopItemDesignID, Action<RewardItem[]>? onSuccess, Action? onFailure)
    {
        Log.Info($"Server Buy Shop Item, shopDesignID = {shopSettingDesignID}, shopItemDesignID = {shopItemDesignID}");
        using ZMonitor.Lockable turn = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT);
        NetBuyShopItemAck ack = await ZClient.Instance!.BuyShopItem(shopSettingDesignID, shopItemDesignID);
        // Also after a refusal, which means that the cached stock was wrong.
        ZClient.Instance.SetCacheDirty(ZClient.ShopCache(shopSettingDesignID));
        ZClient.Instance.SetCacheDirty(ZClient.AllShopsCache);
        if (!ack.Succeed())
        {
            Log.Error($"ServerBuyShopItem failed, shopSettingDesginID = {shopSettingDesignID}, shopItemDesignID = {shopItemDesignID}");
            onFailure?.Invoke();
            return false;
        }

        try
        {
            await UpdatePromotion();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error(error, nameof(UpdatePromotion)); // the purchase itself has succeeded
        }

        onSuccess?.Invoke(ack.Rewards);
        new ZentorEventResourceChangedArgs().SendEvent();
        new ZentorEventItemEntityChangedArgs().SendEvent();
        new ZentorEventShopItemPurchasedArgs(shopSettingDesignID, shopItemDesignID).SendEvent();
        return true;
    }

    public static bool IsAppStoreOpened() => Account.GetParsedPrefs().ContainsKey(StorePageKey);

    /// <summary>True when there is a page in the shop that the player hasn't visited.</summary>
    public static bool IsAppStoreOffered() => StorePage is { Length: > 0 } && !IsAppStoreOpened();

    /// <summary>Opens the game's page in the shop, once for each account. Without an address it does nothing and saves nothing.</summary>
    public static async Task DoOpenAppStore()
    {
        if (!IsAppStoreOffered())
            return;
        Browser.Open(StorePage!);
        await ZClient.Instance!.SetPrefs(StorePageKey, "TRUE");
    }
}
