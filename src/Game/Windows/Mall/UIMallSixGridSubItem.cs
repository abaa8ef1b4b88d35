/*
 * Shows one shop item and handles its purchase click. Assign stores the shop and item ID, and
 * Refresh looks the record up again each time, also after shop or resource events, so changes made
 * to the shop's records in place become visible. Refresh also leaves the contents and price in
 * fields that the click and the long press read later. A click leads to the currency shop,
 * straight to the purchase, or to a confirmation window.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>An item for sale: picture, stock and price. A player who can't pay is led to the shop for the missing currency.</summary>
public sealed class UIMallSixGridSubItem : Pressable
{
    [FromTemplate] private readonly CanvasGroup _cgContent = null!;
    [FromTemplate] private readonly UIButton _btn = null!;
    [FromTemplate] private readonly UIArtwork _effect = null!;
    [FromTemplate] private readonly UIImage _imageIcon = null!;
    [FromTemplate] private readonly UIText _textName = null!;
    [FromTemplate] private readonly SceneObject _goGivePriceRoot = null!;
    [FromTemplate] private readonly UIText _textGivePrice = null!;
    [FromTemplate] private readonly UIImage _imageGivePriceIcon = null!;
    [FromTemplate] private readonly SceneObject _goFreePriceRoot = null!;
    [FromTemplate] private readonly UIText _textLimit = null!;
    [FromTemplate] private readonly SceneObject _goTipSale = null!;
    [FromTemplate] private readonly UIText _textTipSale = null!;
    [FromTemplate] private readonly SceneObject _goTipFirstPurchase = null!;
    [FromTemplate] private readonly UIText _textTipFirstPurchase = null!;
    [FromTemplate] private readonly UIText _textReceivableAmount = null!;
    [FromTemplate] private readonly SceneObject _goAircraftRarity = null!;
    [FromTemplate] private readonly UIRarity _uiAircraftRarity = null!;
    [FromTemplate] private readonly UIButton _btnAircraftInfo = null!;

    private UIMallWindow.ShopData? _sData;
    /// <summary>
    /// Null while the ID has no usable record, which also makes clicks do nothing.
    /// </summary>
    private UIMallWindow.ShopItemData? _item;
    private long _shopItemDesignID;
    private ZGiveReceivableItem? _receivable;
    /// <summary>
    /// Set together with the amount by ShowPrice; an amount of 0 or less counts as free.
    /// </summary>
    private long _requiredItemID;
    private long _requiredItemAmount;
    private Action<UIMallWindow.ShopData, long>? _onClickAction;

    protected override float LongPressSeconds => 1;

    /// <summary>
    /// A long press opens the details, so it must not also start a purchase.
    /// </summary>
    protected override bool ClicksAfterLongPress => false;

    /// <param name="action">Called to buy it, after the player was asked.</param>
    public void SetOnClickAction(Action<UIMallWindow.ShopData, long> action) => _onClickAction = action;

    public void Assign(UIMallWindow.ShopData sData, long shopItemDesignID)
    {
        _sData = sData;
        _shopItemDesignID = shopItemDesignID;
        Refresh();
    }

    public void Refresh()
    {
        // Fails for a missing shop, an ID that the shop's table lacks, and a record without a
        // design row.
        if (_sData?.ServerShopItemTable.GetValueOrDefault(_shopItemDesignID) is not { Design: { } row } item)
        {
            _item = null;
            Object.SetActive(_shopItemDesignID == 0); // the list may have more cells than there are items
            return;
        }

        _item = item;
        // Only the first thing given is shown; with none, ID and amount fall back to 0.
        _receivable = ZUtility.GetGiveReceivableItemList(row.GiveID).FirstOrDefault();
        long shown = _receivable?.DesignID ?? 0, amount = _receivable?.Amount ?? 0;
        ZUtility.Show(_imageIcon, ShopGoods.PictureOf(shown, amount)).Forget();
        _effect.Show(ZContentManager.Assets.GetShopItem(_shopItemDesignID).EffectPrefabAddr);
        _textName.Text = ShopGoods.NameOf(shown);
        _textReceivableAmount.Text = ShopGoods.AmountOf(shown, amount);
        // Must run before the stock text below, which uses the required amount to tell whether the
        // item is free.
        ShowPrice(row.GiveID);

        // A total of -1 never counts as sold out, even when num is 0.
        _cgContent.Alpha = item.IsSoldOut() ? 0.5f : 1;
        _btn.Interactable = !item.IsSoldOut();
        bool hasBonus = item.CanDoFirstPurchaseDiscount();
        // While the bonus lasts, the text counts bonus purchases instead of stock: a limit of 3
        // with 1 used passes 2 and 3.
        _textLimit.Text = hasBonus
            ? ShopGoods.StockOf(item.PromotionInfo.Limit - item.PromotionCount.num, item.PromotionInfo.Limit)
            : ShopGoods.StockOf(item.ServerShopItemData.num, item.ServerShopItemData.total, _requiredItemAmount <= 0);
        _goTipFirstPurchase.SetActive(hasBonus);
        // Value is a multiplier of the whole amount, so 2 with an amount of 100 shows +100, the
        // extra part alone.
        _textTipFirstPurchase.Text = $"+{NumberTexts.Grouped[(int)((item.PromotionInfo.Value - 1) * amount)]}";
        // The bonus hides the sale tip, so the two never appear together.
        _goTipSale.SetActive(!hasBonus && row.Discount != 0);
        _textTipSale.Text = ShopGoods.DiscountText(row.Discount);

        bool isAircraft = _receivable?.Category == ZUtility.GIVE_SCOPE_AIRCRAFT_CATEGORY;
        _goAircraftRarity.SetActive(isAircraft);
        _btnAircraftInfo.Object.SetActive(isAircraft);
        if (isAircraft)
            _uiAircraftRarity.Rarity = (int)(ZentorDocument.Instance!.Airplanes.GetValueOrDefault(shown)?.Star ?? 0);
    }

    public override void InvokeClick() => ButtonOnClick();

    public void ButtonOnClick()
    {
        // Sold out is tested here too, because InvokeClick calls this method without looking at
        // the button's state.
        if (_onClickAction is not { } buy || _sData is not { } shop || _item is not { } item || item.IsSoldOut())
            return;
        // Copied, as are shop and item above, so that a later confirmation buys what was clicked
        // even if the cell has been assigned anew.
        long wanted = _shopItemDesignID;
        if (!ShopGoods.CanPay(_requiredItemID, _requiredItemAmount))
            ZUtility.ShowMallGeneralContentWindow(_requiredItemID, false, _requiredItemAmount);
        else if (_requiredItemAmount < 1)
            buy(shop, wanted);
        else
            ZUtility.Open<UIMallPurchaseConfirmWindow>(window =>
            {
                window.Assign(_receivable?.DesignID ?? 0, _receivable?.Amount ?? 0, _receivable?.Category ?? "",
                    item.ServerShopItemData.total, item.ServerShopItemData.num, _requiredItemID, _requiredItemAmount);
                // The purchase runs only from this action, not when the window opens.
                window.SetConfirmAction(() => buy(shop, wanted));
            });
    }

    protected override void OnCreated()
    {
        _btnAircraftInfo.Click.Add(OnLongPress);
        this.Listen(EGameEvent.SHOP_UPDATED, Refresh);
        // ShowPrice tests again whether the player can pay, and the price is drawn accordingly.
        this.Listen(EGameEvent.RESOURCE_CHANGED, Refresh); // the player may be able to pay now
    }

    /// <summary>Shows the details of an aircraft before it is bought.</summary>
    protected override void OnLongPress()
    {
        // Works for whatever the item gives, not only aircraft, since a long press reaches it
        // without the info button.
        if (_receivable is { } thing)
            ShopGoods.Explain(thing);
    }

    private void ShowPrice(long give)
    {
        _requiredItemAmount = ZUtility.GetGiveRequiredItemAmount(give, out _requiredItemID);
        _goGivePriceRoot.SetActive(_requiredItemAmount > 0);
        _goFreePriceRoot.SetActive(_requiredItemAmount <= 0);
        // A free item skips the price icon and text, whose root has just been hidden.
        if (_requiredItemAmount <= 0)
            return;
        ZUtility.SetImageAsync(_imageGivePriceIcon, _requiredItemID).Forget();
        ZUtility.ShowCost(_textGivePrice, _requiredItemAmount, ShopGoods.CanPay(_requiredItemID, _requiredItemAmount));
    }
}
