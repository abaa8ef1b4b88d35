/*
 * Lists the bundles of the shop's activity page and leads from a tap to the purchase. Fill
 * replaces the cards, remembers which bundles are listed, and opens the one that a shortcut asked
 * for. ActivityItemOnClick opens the pass window or the content window; the latter calls
 * ShopItemSelected, which buys through Mall. The remembered IDs are reported when the page is
 * entered and again when it is disabled.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The shop's page of packages. A tap shows the contents of one.</summary>
public sealed class UIMallActivityPage : IUIMallPageBase
{
    [FromTemplate] private readonly UIScrollView _scrollRect = null!;
    [FromTemplate] private readonly UIMallActivityItem _uiActivityItemRes = null!;

    /// <summary>
    /// Cards copied by Fill. The list doesn't hold the template, so the next Fill can destroy all
    /// of it.
    /// </summary>
    private readonly List<UIMallActivityItem> _uiActivityItemList = [];
    private List<long> _viewedPackageIDList = [];

    public void ShopItemSelected(UIMallWindow.ShopData sData, long shopItemDesignID) => Buy(sData, shopItemDesignID).Forget();

    protected override async Task Fill()
    {
        foreach (UIMallActivityItem item in _uiActivityItemList)
            item.Object.Destroy();
        _uiActivityItemList.Clear();
        // Read and removed at once, so the shortcut works for one filling only. The default of -1
        // stands for no wish.
        long wanted = GameData.GetData(ZDefine.KEY_SHORTCUT_MALL_SHOP_SETTING_ID, -1L);
        GameData.RemoveData(ZDefine.KEY_SHORTCUT_MALL_SHOP_SETTING_ID);

        // A bundle needs a shelf or a pass to have something to show. One that is sold out
        // disappears only if its CloseSetting is on; otherwise it stays as a sold-out card.
        UIMallWindow.ShopData[] bundles =
            [.. Mall.ShopSettingList.Where(shop => shop.Design.PageType?.CatCase == PageType.CatOneofCase.Activity
                && (shop.Shelf != null || shop.Pass != null) && !(shop.IsSoldOut() && shop.Design.CloseSetting))];
        foreach (UIMallWindow.ShopData bundle in bundles)
        {
            SceneObject copy = _uiActivityItemRes.Object.Copy();
            copy.SetActive(true);
            var item = copy.Get<UIMallActivityItem>()!;
            item.SetOnClickAction(ActivityItemOnClick);
            item.Assign(bundle);
            _uiActivityItemList.Add(item);
        }

        _viewedPackageIDList = [.. bundles.Select(bundle => bundle.DesignID)];
        await Wait.NextFrame(Destroyed); // after one frame the list has its length
        _scrollRect.VerticalPosition = 1;
        // The player may have left during the awaited frame, and then no window may open. The
        // search covers the listed bundles only, so a shortcut to a filtered one does nothing.
        if (!Mall.IsLeft && bundles.FirstOrDefault(bundle => bundle.DesignID == wanted) is { } named)
            ActivityItemOnClick(named);
    }

    protected override void OnEntered()
    {
        new ZentorEventUIMallActivityEnteredArgs().SendEvent();
        new ZentorEventMallPackageViewedArgs(_viewedPackageIDList, true).SendEvent();
    }

    protected override void OnDisabled()
    {
        // Nothing is sent if no bundle was listed, or if there is no event manager any more when
        // the page is switched off.
        if (_viewedPackageIDList.Count > 0 && GameEventManager.HasInstance())
            new ZentorEventMallPackageViewedArgs(_viewedPackageIDList, false).SendEvent();
    }

    /// <summary>Opens the package's window, unless it is sold out.</summary>
    private async Task Buy(UIMallWindow.ShopData bundle, long item)
    {
        // Buys the item and closes the content window once the bundle has nothing left. The stock
        // is looked at after the purchase has been awaited, as it would still show the old state
        // before; a bundle with stock keeps its window open.
        await Mall.PurchaseShopItem(bundle, item);
        if (bundle.IsSoldOut() && UIWindowManager.Instance is { } windows)
            await windows.CloseWindow(ZDefine.WINDOW_MALL_ACTIVITY_CONTENT);
    }

    private void ActivityItemOnClick(UIMallWindow.ShopData bundle)
    {
        if (bundle.Pass is { } pass)
            UIWindowManager.Instance!.OpenWindow<UIGrowthPackageWindow>(window =>
                window.Assign(pass.ElitePass, bundle.DesignID, pass.ShopItemID)).Forget();
        else
            ZUtility.Open<UIMallActivityContentWindow>(window =>
            {
                window.SetSubItemOnClickAction(ShopItemSelected);
                window.Assign(bundle);
            });
    }
}
