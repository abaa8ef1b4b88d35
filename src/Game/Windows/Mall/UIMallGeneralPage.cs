/*
 * Builds one scrolling list with a block for each shop whose page type is General, using the
 * template that fits the shop's form. Fill first destroys the blocks recorded in _gridItemList, so
 * filling again doesn't double them. Taps on the goods come back through ShopItemOnClick, which
 * leaves the purchase to the mall window.
 */
using Zentor.Design;
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>The shop's page of items, sorted into several lists.</summary>
public sealed class UIMallGeneralPage : IUIMallPageBase
{
    [FromTemplate] private readonly UIScrollView _scrollRect = null!;
    [FromTemplate] private readonly SceneObject _goGridItemRoot = null!;
    [FromTemplate] private readonly UIMallOneGridItem _uiOneGridItemRes = null!;
    [FromTemplate] private readonly UIMallSixGridItem _uiSixGridItemRes = null!;

    private readonly List<SceneObject> _gridItemList = [];

    public void ShopItemOnClick(UIMallWindow.ShopData sData, long shopItemDesignID) =>
        Mall.PurchaseShopItem(sData, shopItemDesignID).Forget();

    protected override async Task Fill()
    {
        foreach (SceneObject item in _gridItemList)
            item.Destroy();
        _gridItemList.Clear();
        foreach (UIMallWindow.ShopData shop in Mall.ShopSettingList.Where(shop =>
            shop.Design.PageType?.CatCase == PageType.CatOneofCase.General))
        {
            // A shop without a shelf, or with another form, gets no block and is passed over
            // silently.
            switch (shop.Shelf?.ShopFormType?.CatCase)
            {
                case ShopFormType.CatOneofCase.OneGrid:
                    Copy(_uiOneGridItemRes).Assign(shop, ShopItemOnClick);
                    break;
                case ShopFormType.CatOneofCase.SixGrid:
                    Copy(_uiSixGridItemRes).Assign(shop, ShopItemOnClick);
                    break;
            }
        }

        await Wait.NextFrame(Destroyed); // after one frame the list has its length
        _scrollRect.VerticalPosition = 1;
    }

    protected override void OnEntered() => new ZentorEventUIMallGeneralEnteredArgs().SendEvent();

    private T Copy<T>(T template) where T : Component
    {
        SceneObject copy = template.Object.Copy(_goGridItemRoot);
        copy.SetActive(true);
        // Recorded so that the next Fill can destroy it; a copy missing here would stay in the
        // list for good.
        _gridItemList.Add(copy);
        return copy.Get<T>()!;
    }
}
