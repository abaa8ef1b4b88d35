using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Pictures and texts for items and prices in all windows of the shop.</summary>
internal static class ShopGoods
{
    /// <summary>Amounts from which on the picture shows a larger pile.</summary>
    private static readonly long[] _coinPiles = [1_000, 5_000, 10_000, 30_000, 100_000], _stonePiles = [10, 30, 60, 150, 500];

    public static bool IsMoney(long designID) => designID is ZDefine.ITEM_COIN or ZDefine.ITEM_STONE;

    /// <summary>Picture of an item. Coins and stones have several, for larger and smaller amounts.</summary>
    public static Task<Sprite?> PictureOf(long designID, long amount) => designID switch
    {
        ZDefine.ITEM_COIN => Pile("coins", _coinPiles, amount),
        ZDefine.ITEM_STONE => Pile("stones", _stonePiles, amount),
        _ => ZUtility.GetImage(designID),
    };

    public static string NameOf(long designID) => ZUtility.GetDesignType(designID) switch
    {
        ZUtility.DesignType.Airplane => ZContentManager.Assets.GetAircraft(designID).Name,
        ZUtility.DesignType.AirplaneSkin => ZContentManager.Assets.GetAircraftSkin(designID).Name,
        ZUtility.DesignType.Wingman => ZContentManager.Assets.GetWingman(designID).Name,
        _ => ZContentManager.Assets.GetItem(designID).Name,
    };

    /// <summary>Description of an item's use.</summary>
    public static string DescriptionOf(long designID) => ZUtility.GetDesignType(designID) switch
    {
        ZUtility.DesignType.Airplane => ZContentManager.Assets.GetAircraft(designID).Description,
        ZUtility.DesignType.AirplaneSkin => ZContentManager.Assets.GetAircraftSkin(designID).Description,
        ZUtility.DesignType.Wingman => ZContentManager.Assets.GetWingman(designID).Description,
        _ => ZUtility.DescribeItem(designID),
    };

    /// <summary>Text for an amount: "12,000", "x5", or empty for a single item.</summary>
    public static string AmountOf(long designID, long amount) =>
        IsMoney(designID) ? NumberTexts.Grouped[amount] : amount > 1 ? $"x{NumberTexts.Grouped[amount]}" : "";

    /// <summary>Name and amount: "2,000 Coins", but "Lamp Lens x3", because things have no plural.</summary>
    public static string Tell(long designID, long amount) => IsMoney(designID)
        ? LocalizationManager.Format(SoMuch, NameOf(designID), NumberTexts.Grouped[amount])
        : $"{NameOf(designID)} {AmountOf(designID, amount)}".TrimEnd();

    /// <summary>Shows the details of an item, or of an aircraft.</summary>
    public static void Explain(ZGiveReceivableItem thing)
    {
        if (thing.Category == ZUtility.GIVE_SCOPE_AIRCRAFT_CATEGORY)
            ZUtility.Open<UIHangarAircraftInfoWindow>(window => window.Assign(ZUtility.GetDummyAircraftData(thing.DesignID), 0));
        else
            TooltipManager.Instance?.ShowWindowTooltip(thing.DesignID);
    }

    /// <summary>Text with {0} for the remaining time of a shop: it tells what comes then.</summary>
    public static string WhatEnds(UIMallWindow.ShopData shop) => LocalizationManager.Get(shop.IsRefilled ? Refilled : Leaves);

    public static bool CanPay(long itemID, long amount) => amount <= 0 || ZItemManager.Instance!.GetOwnedItemCount(itemID) >= amount;

    /// <summary>Text for the stock: "3/5 left", "No limit" or "Sold Out", or "Taken" for a free item.</summary>
    public static string StockOf(int left, int total, bool isFree = false) =>
        total == -1 ? LocalizationManager.Get(ZDefine.LOCALIZATION_MALL_UNLIMITED)
        : left == 0 ? LocalizationManager.Get(isFree ? Taken : SoldOut)
        : LocalizationManager.Format(Left, left, total);

    /// <param name="discount">Share by which the price is reduced. The text can use {0} for the percentage to pay or {1} for the one that
    /// is saved.</param>
    public static string DiscountText(double discount, bool isLargest = false) =>
        LocalizationManager.Format(isLargest ? FromShare : Share, Math.Round((1 - discount) * 100), Math.Round(discount * 100));

    private const int
        Refilled = 810006053,
        Leaves = 810006052,
        SoMuch = 810009722,
        Taken = 810006049,
        Share = ZDefine.LOCALIZATION_MALL_DISCOUNT,
        Left = ZDefine.LOCALIZATION_MALL_PURCHASABLE,
        SoldOut = ZDefine.LOCALIZATION_MALL_SOLD_OUT,
        FromShare = ZDefine.LOCALIZATION_MALL_DISCOUNT_UP_TO;

    private static Task<Sprite?> Pile(string name, long[] steps, long amount) =>
        ZUtility.GetCachedSprite($"shop/{name}-{steps.Count(step => amount >= step) + 1}", "");
}
