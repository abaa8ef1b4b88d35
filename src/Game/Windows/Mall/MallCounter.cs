using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Runs all purchases, whatever window they come from: one after the other, each with the display of its items.</summary>
internal static class MallCounter
{
    private const long
        PurchasedTitle = ZDefine.LOCALIZATION_MALL_PURCHASE_SUCCESS_TITLE,
        PurchasedMessage = ZDefine.LOCALIZATION_MALL_PURCHASE_SUCCESS_CONTENT;

    /// <param name="buy">Sends the purchase and updates what has changed.
    /// Null when the servers have refused, which the player was told.</param>
    /// <param name="show">Shows the items. The next purchase waits for it.</param>
    public static async Task Serve(Func<Task<RewardItem[]?>> buy, Func<RewardItem[], Task> show)
    {
        using ZMonitor.Lockable turn = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_MALL_PURCHASE);
        RewardItem[]? gained;
        ZLobbyModule.Instance?.ActivateLoadingMask(true);
        try
        {
            gained = await buy();
        }
        finally
        {
            ZLobbyModule.Instance?.ActivateLoadingMask(false);
        }

        if (gained != null)
            await show(gained);
    }

    /// <summary>Buys one item of a shop.</summary>
    /// <param name="refresh">Loads the shop's remaining stock.</param>
    public static async Task<RewardItem[]?> Buy(UIMallWindow.ShopData shop, long shopItemDesignID, Func<Task> refresh)
    {
        RewardItem[]? gained = null;
        bool isBought = await ZUtility.ServerBuyShopItem(shop.DesignID, shopItemDesignID, rewards => gained = rewards, null);
        Log.Info(
            $"PurchaseShopItem{(isBought ? "Success" : "Failure")} shop design ID = {shop.DesignID}, shop item ID = {shopItemDesignID}");
        try
        {
            await refresh();
            if (isBought)
                UIOptionNoticeWindow.RenewOffers(shop.DesignID).Forget(); // nobody waits for reminders
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error(error, "The shop's stock"); // the purchase has succeeded, so its items are shown even with the old stock
        }

        return gained;
    }

    /// <param name="shop">Number of the shop, which may have an animation of its own; 0 for none.</param>
    public static async Task ShowGainedItems(IEnumerable<RewardItem> rewards, long shop = 0)
    {
        if (shop != 0 && UIWindowManager.Instance?.TopWindow is { } window)
            await ZUtility.PlayBeforeRewards(ZContentManager.Assets.GetShopSetting(shop).RewardPrefabAddr, window);
        await ZUtility.ShowRewardWindow(ZDefine.WINDOW_MALL_REWARD, ZUtility.LinesOf(rewards),
            LocalizationManager.Get(PurchasedTitle), LocalizationManager.Get(PurchasedMessage));
    }
}
