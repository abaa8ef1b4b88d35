using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Where everything is paid, whatever window it was chosen in: one purchase after the other, each with all that is shown for it.</summary>
internal static class MallCounter
{
    private const long PurchasedTitle = 800000414, PurchasedMessage = 800000419;

    /// <param name="buy">Asks the servers and refreshes what has changed; null when they refused, which the player has been told.</param>
    /// <param name="show">Presents what was gained. The next purchase waits for it.</param>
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

    /// <summary>Buys one thing of a shop.</summary>
    /// <param name="refresh">Asks anew what the shop has left.</param>
    public static async Task<RewardItem[]?> Buy(UIMallWindow.ShopData shop, long shopItemDesignID, Func<Task> refresh)
    {
        RewardItem[]? gained = null;
        bool isBought = await ZUtility.ServerBuyShopItem(shop.DesignID, shopItemDesignID, rewards => gained = rewards, null);
        try
        {
            await refresh();
            if (isBought)
                await UIOptionNoticeWindow.RegisterShopOfferNotification(shop.DesignID);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error(error, "The shop's stock"); // old figures are no reason to hide what was bought
        }

        return gained;
    }

    /// <param name="shop">It may have a show of its own before the list; 0 for none.</param>
    public static async Task ShowGainedItems(IEnumerable<RewardItem> rewards, long shop = 0)
    {
        if (shop != 0)
            await Celebrate(ZContentManager.Assets.GetShopSetting(shop).RewardPrefabAddr);
        await ZUtility.ShowRewardWindow(ZDefine.WINDOW_MALL_REWARD, ZUtility.LinesOf(rewards), LocalizationManager.Get(PurchasedTitle), LocalizationManager.Get(PurchasedMessage));
    }

    /// <summary>Over whatever window the thing was bought in.</summary>
    private static async Task Celebrate(AssetReferenceGameObject artwork)
    {
        if (artwork.AssetGUID.Length == 0 || UIWindowManager.Instance?.TopWindow is not { } window || await GameTools.LoadAsync<TimelineDirector>(artwork) is not { } template || window.IsDestroyed)
            return;
        TimelineDirector show = template.Instantiate<TimelineDirector>(window.Object);
        try
        {
            await Wait.Seconds(show.Duration, window.Disabled);
        }
        catch (OperationCanceledException)
        {
            // The window was on its way out. What was bought is told all the same.
        }
        finally
        {
            if (show.Exists())
                show.Object.Destroy();
        }
    }
}
