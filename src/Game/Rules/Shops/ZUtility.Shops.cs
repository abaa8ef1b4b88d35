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

    /// <summary>Set once the player was led to the game's page, where it can be rated.</summary>
    private const string StorePageKey = "S.App.Store";

    private static string? StorePage => Configuration.ResolveConfiguration<ServerConfiguration>()?.StoreUrl;

    /// <summary>Offers that bring more than usual, by shop item; null before the first <see cref="UpdatePromotion"/>.</summary>
    public static IReadOnlyDictionary<long, PromotionInfo>? MallPromotionInfoTable { get; private set; }

    /// <summary>How often the player has used them.</summary>
    public static IReadOnlyDictionary<long, IdNumber>? MallPromotionCountTable { get; private set; }

    public static async Task UpdatePromotion()
    {
        Dictionary<long, PromotionInfo> offers = [];
        Dictionary<long, IdNumber> counts = [];
        (MallPromotionInfoTable, MallPromotionCountTable) = (offers, counts);
        NetOpenPromotionAck ack = await ZClient.Instance!.GetOpenPromotion(Account.ID.ID, [(int)PromotionType.ShopBonus], true);
        if (!ack.Succeed())
            return;
        foreach (PromotionInfo offer in ack.PromotionList.SelectMany(group => group.Data))
            offers[offer.TargetID] = offer;
        foreach (IdNumber count in ack.AccountCount.SelectMany(group => group.Data))
            counts[count.id] = count;
    }

    /// <summary>Whether the player can still buy the thing with its bonus.</summary>
    public static bool CheckNeedUpdatePromotion(long shopItemDesignID) =>
        MallPromotionInfoTable is { } offers && offers.TryGetValue(shopItemDesignID, out PromotionInfo offer)
        && (MallPromotionCountTable?.GetValueOrDefault(shopItemDesignID).num ?? 0) < offer.Limit;

    /// <summary>
    /// Buys one for what it costs in the game. Purchases, reward windows and other shows wait for each other, so a callback
    /// that shows something must not be waited for.
    /// </summary>
    public static async Task<bool> ServerBuyShopItem(long shopSettingDesignID, long shopItemDesignID, Action<RewardItem[]>? onSuccess, Action? onFailure)
    {
        Log.Info($"Server Buy Shop Item, shopDesignID = {shopSettingDesignID}, shopItemDesignID = {shopItemDesignID}");
        using ZMonitor.Lockable turn = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT);
        NetBuyShopItemAck ack = await ZClient.Instance!.BuyShopItem(shopSettingDesignID, shopItemDesignID);
        // Also after a refusal: what was known about the stock was wrong then.
        ZClient.Instance.SetCacheDirty($"GetShop_{shopSettingDesignID}");
        ZClient.Instance.SetCacheDirty("GetAllShops");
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
            Log.Error(error, nameof(UpdatePromotion)); // what was bought is bought
        }

        onSuccess?.Invoke(ack.Rewards);
        new ZentorEventResourceChangedArgs().SendEvent();
        new ZentorEventItemEntityChangedArgs().SendEvent();
        new ZentorEventShopItemPurchasedArgs(shopSettingDesignID, shopItemDesignID).SendEvent();
        return true;
    }

    public static bool IsAppStoreOpened() => Account.GetParsedPrefs().ContainsKey(StorePageKey);

    /// <summary>Whether there is a page that the player hasn't seen.</summary>
    public static bool IsAppStoreOffered() => StorePage is { Length: > 0 } && !IsAppStoreOpened();

    /// <summary>Opens the game's own page, once for each account. Without an address nothing happens, and it isn't noted either.</summary>
    public static async Task DoOpenAppStore()
    {
        if (!IsAppStoreOffered())
            return;
        Browser.Open(StorePage!);
        await ZClient.Instance!.SetPrefs(StorePageKey, "TRUE");
    }
}
