/*
 * Shows what a shop bundle holds and passes on the wish to buy. The caller hands over a purchase
 * action and the bundle; Assign fills the common head and picks one of two layouts by the shelf's
 * form type. The one-grid layout shows the goods of the shelf's first item with a single buy
 * button, the other one a copied card per offer. Shop and resource events redraw the one-grid
 * layout from the same _sData. Closing drops the copies, the bundle and the action, so both must
 * be set again for the next opening.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Shows the contents of a package before it is bought. A package with several offers has a list of them.</summary>
public sealed class UIMallActivityContentWindow : UIGenericWindow
{
    /// <summary>
    /// Longest row of items. Up to 3 offers fit on the top shelf of the low window; a 4th needs the
    /// second shelf and the full height, so Assign, ShowOffers and InFront all count with it.
    /// </summary>
    private const int RowLength = 3;

    /// <summary>Space beside a row.</summary>
    private const float Margin = 40;

    private const long Free = ZDefine.LOCALIZATION_DEPLOYMENT_MESSION_REFRESH_COST_FREE, LeftAfterwards = 810006051;

    [FromTemplate] private readonly UIMallPackageEffect _seal = null!;
    [FromTemplate] private readonly UIArtwork _effect = null!;
    [FromTemplate] private readonly UIImage _parcel = null!;
    [FromTemplate] private readonly UIText _textTitle = null!;
    [FromTemplate] private readonly UIText _textDesc = null!;
    [FromTemplate] private readonly SceneObject _goPeriod = null!;
    [FromTemplate] private readonly Countdown _textPeriod = null!;

    [FromTemplate] private readonly SceneObject _goOneGridContentRoot = null!;
    [FromTemplate] private readonly UIMallOneGridSubItem _uiOneGridSubItemRes = null!;
    [FromTemplate] private readonly UIRow _goOneGridItemRootTop = null!;
    [FromTemplate] private readonly UIRow _goOneGridItemRootBottom = null!;
    [FromTemplate] private readonly UIText _textOneGridLimit = null!;
    [FromTemplate] private readonly UIText _textOneGridLeft = null!;
    [FromTemplate] private readonly SceneObject _goOneGridDiscount = null!;
    [FromTemplate] private readonly UIText _textOneGridDiscount = null!;
    [FromTemplate] private readonly UIButton _btnConfirmOneGrid = null!;
    [FromTemplate] private readonly UIImage _imageRequiredItem = null!;
    [FromTemplate] private readonly UIText _textRequiredItemAmount = null!;

    [FromTemplate] private readonly SceneObject _goSixGridContentRoot = null!;
    [FromTemplate] private readonly UIMallSixGridSubItem _uiSixGridSubItemRes = null!;
    [FromTemplate] private readonly SceneObject _goItemRootTop = null!;
    [FromTemplate] private readonly SceneObject _goItemRootBottom = null!;
    [FromTemplate] private readonly SceneObject _secondShelf = null!;

    [FromTemplate] private readonly RectTransform _sheet = null!;

    /// <summary>Height of the window when one row is enough.</summary>
    [FromTemplate] private readonly float _lowHeight = 0;

    /// <summary>
    /// Copies made by Copy, for whichever layout is shown. The templates are not in it, so
    /// ClearItems can destroy everything it finds here.
    /// </summary>
    private readonly List<SceneObject> _items = [];
    /// <summary>
    /// Full height of the sheet, read in OnWindowAwake before Assign overwrites the sheet's size.
    /// Read later, it could be the low height.
    /// </summary>
    private float _height;
    private UIMallWindow.ShopData? _sData;
    private Action<UIMallWindow.ShopData, long>? _subItemOnClickAction;

    /// <summary>
    /// False while no bundle is assigned, as a null on the way doesn't equal OneGrid. The event
    /// handlers rely on this after closing, when _sData is null.
    /// </summary>
    private bool IsOneGrid => _sData?.Shelf?.ShopFormType?.CatCase == ShopFormType.CatOneofCase.OneGrid;

    /// <summary>
    /// The item that the one-grid layout sells, or 0 for a missing or empty shelf. Its users look
    /// it up with GetValueOrDefault, so an ID without an entry makes them return early instead of
    /// throwing.
    /// </summary>
    private long First => _sData?.Shelf?.ShopItemID.FirstOrDefault() ?? 0;

    public void SetSubItemOnClickAction(Action<UIMallWindow.ShopData, long> action) => _subItemOnClickAction = action;

    public void Assign(UIMallWindow.ShopData sData)
    {
        _sData = sData;
        ZShopSettingContent content = ZContentManager.Assets.GetShopSetting(sData.DesignID);
        _textTitle.Text = content.Name;
        _textDesc.Text = content.Description;
        _seal.Assign(content);
        _effect.Show(content.PackageEffectPrefabAddr);
        ZUtility.SetCachedSprite(_parcel, content.PackageContentImageAddr, false).Forget();
        // With no time left the period is hidden and no countdown starts, so nothing closes the
        // window from there.
        long left = sData.GetRemainedSecond();
        _goPeriod.SetActive(left > 0);
        if (left > 0)
            _textPeriod.Begin(left, ShopGoods.WhatEnds(sData), CloseIfSeen);
        ClearItems();
        _goOneGridContentRoot.SetActive(IsOneGrid);
        _goSixGridContentRoot.SetActive(!IsOneGrid);
        // One grid gets the full height whatever it holds. Otherwise 3 offers give the low height
        // and 4 the full one; a missing shelf compares as false and gives the low one.
        _sheet.Size = new System.Numerics.Vector2(_sheet.Size.X,
            IsOneGrid || sData.Shelf?.ShopItemID.Count > RowLength ? _height : _lowHeight);
        if (IsOneGrid)
            ShowOneGridContent();
        else
            ShowOffers();
        new ZentorEventMallActivityPackageViewedArgs(sData.DesignID).SendEvent();
    }

    protected override void OnWindowAwake()
    {
        _height = _sheet.Size.Y;
        _btnConfirmOneGrid.Click.Add(Buy);
        this.Listen(EGameEvent.RESOURCE_CHANGED, ShowPrice);
        // The copies show whether the item is sold out, so a change of stock rebuilds them and not
        // only the price.
        this.Listen(EGameEvent.SHOP_UPDATED, () =>
        {
            if (IsOneGrid)
                ShowOneGridContent();
        });
        this.Listen(EGameEvent.DAY_CHANGED, CloseIfSeen); // the shop has other stock now, which this window wouldn't follow
    }

    protected override void OnClosed()
    {
        ClearItems();
        _textPeriod.Stop(); // or it would close the window when it opens again for another bundle
        _sData = null;
        _subItemOnClickAction = null;
    }

    /// <summary>Number of items in the front row. The others are behind.</summary>
    private static int InFront(int count) => count switch
    {
        <= RowLength => count,
        < 2 * RowLength => 2,
        2 * RowLength => RowLength,
        _ => 1,
    };

    /// <summary>Makes a row smaller that is wider than the window.</summary>
    private void FitIn(UIRow row) =>
        row.Rect.LocalScale = new System.Numerics.Vector3(MathF.Min(1, (_sheet.Size.X - Margin) / row.ContentWidth));

    private void CloseIfSeen()
    {
        // The countdown and the change of day can both ask for this, so a window that isn't
        // running is left alone.
        if (IsRunning)
            Close().Forget();
    }

    private void ShowOneGridContent()
    {
        // This runs again at shop updates, so the old copies must go before new ones join the
        // rows.
        ClearItems();
        if (_sData!.ServerShopItemTable.GetValueOrDefault(First) is not { Design: { } offer } item)
            return;
        // InFront splits the goods by their number, and the first of the list get the bottom row:
        // 3 all stand there, 5 make 2 there and 3 on top, 6 make 3 and 3, 7 make 1 and 6.
        List<ZGiveReceivableItem> things = ZUtility.GetGiveReceivableItemList(offer.GiveID);
        foreach ((int i, ZGiveReceivableItem thing) in things.Index())
            Copy(_uiOneGridSubItemRes, (i < InFront(things.Count) ? _goOneGridItemRootBottom : _goOneGridItemRootTop).Object)
                .Assign(thing, item.IsSoldOut());
        // Has to follow the copying, because the scale depends on the row's content. On a sheet
        // 600 wide, a row of 700 is scaled to (600 - 40) / 700 = 0.8; a narrow row keeps 1.
        FitIn(_goOneGridItemRootTop);
        FitIn(_goOneGridItemRootBottom);
        _goOneGridDiscount.SetActive(offer.Discount != 0);
        _textOneGridDiscount.Text = ShopGoods.DiscountText(offer.Discount);
        ShowPrice();
    }

    private void ShowPrice()
    {
        // RESOURCE_CHANGED can arrive with no bundle or with the other layout. IsOneGrid is tested
        // first, which also makes sure that _sData isn't null behind it.
        if (!IsOneGrid || _sData!.ServerShopItemTable.GetValueOrDefault(First) is not { Design: { } offer } item)
            return;
        // The result is the price, and money receives the ID of the item to pay with. A price of 0
        // hides the picture, shows the text for free and counts as payable in CanPay.
        long amount = ZUtility.GetGiveRequiredItemAmount(offer.GiveID, out long money);
        _imageRequiredItem.Object.SetActive(amount > 0);
        if (amount > 0)
            ZUtility.SetImageAsync(_imageRequiredItem, money).Forget();
        ZUtility.ShowCost(_textRequiredItemAmount, amount > 0 ? NumberTexts.Grouped[amount] : LocalizationManager.Get(Free),
            ShopGoods.CanPay(money, amount));
        _textOneGridLimit.Text = ShopGoods.StockOf(item.ServerShopItemData.num, item.ServerShopItemData.total);
        _btnConfirmOneGrid.Interactable = !item.IsSoldOut();
        // Balance after the purchase: 500 owned at a price of 300 leaves 200. The text stays empty
        // when the player has too little, when the item is free or when it is sold out.
        long left = ZItemManager.Instance!.GetOwnedItemCount(money) - amount;
        _textOneGridLeft.Text = left < 0 || amount <= 0 || item.IsSoldOut() ? ""
            : LocalizationManager.Format(LeftAfterwards, NumberTexts.Grouped[left]);
    }

    private void Buy()
    {
        if (_sData?.ServerShopItemTable.GetValueOrDefault(First)?.Design is not { } offer)
            return;
        // "is var amount" matches whatever is returned; it keeps the price in amount once the call
        // has set money. If the player can pay, the caller's action does the purchase, otherwise a
        // window for the missing item opens.
        if (ShopGoods.CanPay(ZUtility.GetGiveRequiredItemAmount(offer.GiveID, out long money) is var amount ? money : 0, amount))
            _subItemOnClickAction?.Invoke(_sData, First);
        else
            ZUtility.ShowMallGeneralContentWindow(money, false, amount);
    }

    private void ShowOffers()
    {
        // Without a form type there is no layout to fill, so the shelves stay empty. Past this
        // check the shelf can't be null, because its form type was read through it.
        if (_sData!.Shelf?.ShopFormType?.CatCase is null or ShopFormType.CatOneofCase.None)
        {
            Log.Error($"Unexpected shop form type {_sData.Shelf?.ShopFormType?.CatCase} ... abort");
            return;
        }

        bool isLong = _sData.Shelf?.ShopItemID.Count > RowLength;
        _secondShelf.SetActive(isLong);
        foreach ((int i, long id) in (_sData.Shelf?.ShopItemID ?? []).Index())
        {
            UIMallSixGridSubItem item = Copy(_uiSixGridSubItemRes, i < RowLength ? _goItemRootTop : _goItemRootBottom);
            // The field is read at the tap and not now, so the cards follow an action that is set
            // after Assign.
            item.SetOnClickAction((shop, wanted) => _subItemOnClickAction?.Invoke(shop, wanted));
            item.Assign(_sData, id);
        }
    }

    private T Copy<T>(T template, SceneObject row) where T : Component
    {
        // The copy is switched on in case its template is off, and noted in _items so that
        // ClearItems finds it. The template must carry a T, as a missing one isn't checked here.
        SceneObject copy = template.Object.Copy(row);
        copy.SetActive(true);
        _items.Add(copy);
        return copy.Get<T>()!;
    }

    private void ClearItems()
    {
        foreach (SceneObject item in _items)
        {
            item.SetActive(false); // it is destroyed after this frame, and takes no room in its row until then
            item.Destroy();
        }

        _items.Clear();
    }
}
