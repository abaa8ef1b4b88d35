/*
 * Turns the shop rows of the design data into reminders that come some hours before an offer ends.
 * Offers picks the rows that count and gives each its key, text and lead time.
 * RegisterShopOfferNotification joins them with the remaining times from the server and passes
 * them to Keep, which replaces or removes the stored reminder. SaveList then derives its lists
 * from the reminders that are stored, so it has to run after that loop.
 */
using System.Globalization;
using Zentor.Core;
using Zentor.Design;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Windows;

// Reminders of shop offers that end soon.
public sealed partial class UIOptionNoticeWindow
{
    private const int
        NewcomerOffer = ZDefine.LOCALIZATION_LOCAL_NOTIFICATION_NEW_AVAIATOR,
        RankOffer = ZDefine.LOCALIZATION_LOCAL_NOTIFICATION_RANK_PROMOTION,
        LevelOffer = ZDefine.LOCALIZATION_LOCAL_NOTIFICATION_LEVEL_UP_BUNDLE;

    /// <summary>
    /// These also become part of the source name given to Keep, such as
    /// RegisterLevelUpBundleNotification.
    /// </summary>
    private const string RankKind = "RankPromotionOffer", LevelKind = "LevelUpBundle";

    /// <summary>Seconds before the end of the offer at which the reminders come.</summary>
    private const int DayBefore = 24 * 60 * 60, EveningBefore = 8 * 60 * 60;

    /// <param name="shopID">Number of the shop; 0 for all.</param>
    public static async Task RegisterShopOfferNotification(long shopID = 0)
    {
        NetGetShopsAck ack = shopID == 0 ? await ZClient.Instance!.GetAllShops(true) : await ZClient.Instance!.GetShop(shopID, true);
        // After a failed request the earlier reminders and lists stay as they are.
        if (!ack.Succeed())
            return;
        foreach ((long id, string kind, string key, int text, int before) in Offers().Where(offer => shopID == 0 || offer.Shop == shopID))
        {
            SShop shop = (ack.Shops ?? []).FirstOrDefault(shop => shop.id == id);
            // An item with a total of -1 keeps the offer alive whatever its num is. A shop without
            // items counts as sold out, because All is true for an empty list.
            bool isSoldOut = (shop.items ?? []).All(item => item is { total: not -1, num: 0 });
            // A remaining time of 0 makes Keep remove the reminder. With 100000 seconds left and a
            // lead of 28800, it comes in 71200 seconds; with 20000 left there is none.
            Keep(key, text, isSoldOut ? 0 : shop.duration_CD, before, $"Register{kind}Notification");
        }

        SaveList(RankKind, ZDefine.KEY_RANK_PROMOTION_OFFER_COUNT, ZDefine.KEY_RANK_PROMOTION_OFFER_INDEX);
        SaveList(LevelKind, ZDefine.KEY_LEVEL_UP_BUNDLE_OFFER_COUNT, ZDefine.KEY_LEVEL_UP_BUNDLE_OFFER_INDEX);
    }

    /// <summary>Saves which shops have a reminder of this kind, for programs that read the player's settings.</summary>
    private static void SaveList(string kind, string count, string entry)
    {
        // Looks at all offers, even after a call for a single shop, so the list stays complete.
        long[] shops = [.. Offers().Where(offer => offer.Kind == kind && GameData.HasData(offer.Key)).Select(offer => offer.Shop)];
        // Entries from a longer earlier list aren't deleted here, so a reader must stop at this
        // count.
        SaveManager.SetInt(count, shops.Length);
        foreach ((int i, long shop) in shops.Index())
            SaveManager.SetInt(string.Format(CultureInfo.InvariantCulture, entry, i), (int)shop);
    }

    private static IEnumerable<(long Shop, string Kind, string Key, int Text, int Before)> Offers()
    {
        foreach ((long shop, ShopSetting row) in ZentorDocument.Instance!.ShopSetting)
        {
            switch (ZContentManager.Assets.GetShopSetting(shop).PackageType)
            {
                case UIPackageType.Level:
                    yield return (shop, LevelKind,
                        string.Format(CultureInfo.InvariantCulture, ZDefine.KEY_NOTIFICATION_LEVEL_UP_BUNDLE, shop),
                        LevelOffer, EveningBefore);
                    break;
                case UIPackageType.Commission:
                    yield return (shop, RankKind,
                        string.Format(CultureInfo.InvariantCulture, ZDefine.KEY_NOTIFICATION_RANK_PROMOTION_OFFER, shop),
                        RankOffer, EveningBefore);
                    break;
                case UIPackageType.Normal when row is { ActivityType: false, Duration: > 0 }:
                    // The key holds no shop number, unlike the two above, so such shops share one
                    // reminder.
                    yield return (shop, "NewAvaiatorOffer", ZDefine.KEY_NOTIFICATION_NEW_AVAIATOR_OFFER, NewcomerOffer, DayBefore);
                    break;
            }
        }
    }
}
