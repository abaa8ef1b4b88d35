using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Ui;
using Vector2 = System.Numerics.Vector2;

namespace Zentor.Game.Windows;

/// <summary>The shop's page of items, sorted into several lists.</summary>
public sealed class UIMallGeneralPage : IUIMallPageBase
{
    /// <summary>Seconds of the way to the next free thing, roughly.</summary>
    private const float ScrollSeconds = 0.3f;

    /// <summary>Kept free above and below a list to which the page scrolls.</summary>
    private static readonly Vector2 _pad = new(20);

    [FromTemplate] private readonly UIScrollView _scrollRect = null!;
    [FromTemplate] private readonly ScrollRectAnimator _animator = null!;
    [FromTemplate] private readonly SceneObject _goGridItemRoot = null!;
    [FromTemplate] private readonly UIMallOneGridItem _uiOneGridItemRes = null!;
    [FromTemplate] private readonly UIMallSixGridItem _uiSixGridItemRes = null!;

    private readonly List<SceneObject> _gridItemList = [];

    /// <summary>Lists with something free, from above.</summary>
    private List<UIMallSixGridItem> _free = [];

    public void ShopItemOnClick(UIMallWindow.ShopData sData, long shopItemDesignID) => Purchase(sData, shopItemDesignID).Forget();

    protected override async Task Fill()
    {
        foreach (SceneObject item in _gridItemList)
            item.Destroy();
        _gridItemList.Clear();
        foreach (UIMallWindow.ShopData shop in Mall.ShopSettingList.Where(shop => shop.Design.PageType?.CatCase == PageType.CatOneofCase.General))
        {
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
        _free = await FindFree();
        if (_free.Count == 0)
            return;
        UILayout.Rebuild(_scrollRect.Content.Object); // the lists still stand below those that were there before
        _scrollRect.VerticalPosition = ScrollRectUtility.GetTargetPreferredVerticalNormalizedPosition(_scrollRect, _free[0].Rect, _pad);
    }

    protected override void OnEntered() => new ZentorEventUIMallGeneralEnteredArgs().SendEvent();

    /// <summary>Buys it. After something free the page goes on to the next: the tab's red mark stays for that, and it may lie below the view.</summary>
    private async Task Purchase(UIMallWindow.ShopData shop, long item)
    {
        await Mall.PurchaseShopItem(shop, item);
        int before = _free.Count;
        _free = await FindFree();
        if (_free.Count > 0 && _free.Count < before)
            _animator.AnimateVerticalToPreferred(_free[0].Rect, _pad, ScrollSeconds);
    }

    private async Task<List<UIMallSixGridItem>> FindFree()
    {
        List<UIMallSixGridItem> free = [];
        foreach (UIMallSixGridItem list in _gridItemList.Select(item => item.Get<UIMallSixGridItem>()).OfType<UIMallSixGridItem>().ToArray())
            if (await list.HasFree())
                free.Add(list);
        return free.FindAll(list => !list.IsDestroyed);
    }

    private T Copy<T>(T template) where T : Component
    {
        SceneObject copy = template.Object.Copy(_goGridItemRoot);
        copy.SetActive(true);
        _gridItemList.Add(copy);
        return copy.Get<T>()!;
    }
}
