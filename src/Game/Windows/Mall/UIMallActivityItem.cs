/*
 * Fills the card of one shop bundle and reports taps on it. Assign stores the bundle, binds the
 * three highlights to its ID and calls Refresh, which draws everything else; SHOP_UPDATED calls
 * Refresh again for the same bundle. GivesOf collects the rewards behind the card, either from a
 * pass or from the shelf, and Refresh turns them into a few pictures. The card opens no window
 * itself but hands the bundle to the action that its owner has set.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A package in the shop: its name, the time that is left, and the discount.</summary>
public sealed class UIMallActivityItem : Component
{
    /// <summary>
    /// Upper limit for the pictured goods, even if the template has room for more.
    /// </summary>
    private const int Contents = 3;

    [FromTemplate] private readonly UIButton _btn = null!;

    [FromTemplate] private readonly UIImage _parcel = null!;

    /// <summary>Pictures of some of its contents.</summary>
    [FromTemplate] private readonly UIImage[] _contents = null!;

    [FromTemplate] private readonly UIMallPackageEffect _seal = null!;
    [FromTemplate] private readonly UIText _textTitle = null!;
    [FromTemplate] private readonly UIText _textDesc = null!;
    [FromTemplate] private readonly SceneObject _goPeriod = null!;
    [FromTemplate] private readonly Countdown _textPeriod = null!;
    [FromTemplate] private readonly SceneObject _goSoldOut = null!;
    [FromTemplate] private readonly SceneObject _goHintRootOnceOnly = null!;
    [FromTemplate] private readonly SceneObject _goHintRootDiscount = null!;
    [FromTemplate] private readonly UIText _textHintDiscount = null!;
    [FromTemplate] private readonly UIHighlight _uiHighLightNew = null!;
    [FromTemplate] private readonly UIHighlight _uiHighLightFree = null!;
    [FromTemplate] private readonly UIHighlight _uiHighLightRefresh = null!;

    private Action<UIMallWindow.ShopData>? _onClickAction;
    private UIMallWindow.ShopData? _sData;

    public void SetOnClickAction(Action<UIMallWindow.ShopData> action) => _onClickAction = action;

    public void Assign(UIMallWindow.ShopData sData)
    {
        _sData = sData;
        // The keys are made of a node and the bundle's ID, so each bundle has its own marks. They
        // don't depend on stock or time and needn't be set again in Refresh.
        _uiHighLightNew.Assign(ZHighlight.Key(ZHighlight_Shop_Package_New.NODE_KEY_SHOP_PACKAGE_ID_NEW, sData.DesignID));
        _uiHighLightFree.Assign(ZHighlight.Key(ZHighlight_Shop_Package_Free.NODE_KEY_SHOP_PACKAGE_ID_FREE, sData.DesignID));
        _uiHighLightRefresh.Assign(ZHighlight.Key(ZHighlight_Shop_Package_Refresh.NODE_KEY_SHOP_PACKAGE_ID_REFRESH, sData.DesignID));
        Refresh();
    }

    protected override void OnCreated()
    {
        // Registered once; the lambda reads both fields at the tap and so uses the bundle assigned
        // last.
        _btn.Click.Add(() => _onClickAction?.Invoke(_sData!));
        this.Listen(EGameEvent.SHOP_UPDATED, Refresh);
    }

    /// <summary>
    /// A pass leads from its setting over its reward IDs to the reward rows, a normal bundle from
    /// its shelf over the server's table to the designs. IDs without a row are dropped on the way,
    /// so a missing entry costs a picture but doesn't throw.
    /// </summary>
    private static IEnumerable<long> GivesOf(UIMallWindow.ShopData shop) => shop.Pass is { } pass
        ? (ZentorDocument.Instance!.ElitePassSetting.GetValueOrDefault(pass.ElitePass)?.ElitePassRewardID ?? [])
            .Select(ZentorDocument.Instance.ElitePassReward.GetValueOrDefault)
            .OfType<ElitePassReward>().Select(reward => reward.PassRewardID)
        : (shop.Shelf?.ShopItemID ?? []).Select(shop.ServerShopItemTable.GetValueOrDefault)
            .Select(item => item?.Design).OfType<ShopItem>().Select(item => item.GiveID);

    private void Refresh()
    {
        // OnCreated subscribes before Assign has given a bundle, so an update may find none.
        if (_sData is not { } shop)
            return;
        ZShopSettingContent content = ZContentManager.Assets.GetShopSetting(shop.DesignID);
        _textTitle.Text = content.PackageTitle;
        _textDesc.Text = content.PackageDesc;
        _seal.Assign(content);
        ZUtility.SetCachedSprite(_parcel, content.PackageTitleImageAddr, false).Forget();
        // Goods that occur in several rewards are pictured once, at their first place. Rewards
        // with the IDs 7, 7, 9, 4, 5 give 7, 9 and 4.
        ZGiveReceivableItem[] inside = [.. GivesOf(shop).SelectMany(ZUtility.GetGiveReceivableItemList)
            .DistinctBy(thing => thing.DesignID).Take(Contents)];
        // Runs over the pictures and not over the goods, so that pictures left over from a fuller
        // state are hidden.
        for (int i = 0; i < _contents.Length; i++)
        {
            _contents[i].Object.SetActive(i < inside.Length);
            if (i < inside.Length)
                ZUtility.SetImageAsync(_contents[i], inside[i].DesignID).Forget();
        }

        bool isGone = shop.IsSoldOut() && shop.Pass == null; // a pass that was bought still has rewards
        _goSoldOut.SetActive(isGone);
        _btn.Interactable = !isGone;
        _goHintRootOnceOnly.SetActive(shop.ServerShopData.refresh == ZDefine.UNLIMIT_TIME_STAMP);
        // An item without a design counts as 0, and so does an empty table through DefaultIfEmpty,
        // which hides the hint. Discounts of 0.2 and 0.5 differ, so the text for the largest one
        // is used, with 50 to pay and 50 saved; 0.3 throughout uses the plain text with 70 and 30.
        double[] discounts = [.. shop.ServerShopItemTable.Values.Select(item => item.Design?.Discount ?? 0)];
        double most = discounts.DefaultIfEmpty().Max();
        _goHintRootDiscount.SetActive(most > 0);
        _textHintDiscount.Text = ShopGoods.DiscountText(most, isLargest: discounts.Any(discount => discount != most));
        long left = shop.GetRemainedSecond();
        _goPeriod.SetActive(left > 0);
        if (left > 0)
        {
            // When the time is up, a bundle without new stock disappears: the server would refuse to sell it.
            _textPeriod.Begin(left, ShopGoods.WhatEnds(shop), () => Object.SetActive(shop.IsRefilled));
        }
    }
}
