using Zentor.Core;
using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Windows;

// The servers' shops together with their design rows. Pages, cards and packages read these records; only the window changes them.
public sealed partial class UIMallWindow
{
    /// <summary>An item that a shop sells.</summary>
    public sealed class ShopItemData
    {
        public SShopItem ServerShopItemData;

        /// <summary>Null when the design data has no such row.</summary>
        public ShopItem? Design;

        public PromotionInfo PromotionInfo;
        public IdNumber PromotionCount;

        public bool IsSoldOut() => ServerShopItemData is { total: not -1, num: 0 };

        /// <summary>True when the next purchase comes with a bonus.</summary>
        public bool CanDoFirstPurchaseDiscount() => PromotionCount.num < PromotionInfo.Limit;

        internal void Update(SShopItem item)
        {
            ServerShopItemData = item;
            PromotionInfo = ZUtility.MallPromotionInfoTable?.GetValueOrDefault(item.id, PromotionInfo) ?? PromotionInfo;
            PromotionCount = ZUtility.MallPromotionCountTable?.GetValueOrDefault(item.id, PromotionCount) ?? PromotionCount;
        }
    }

    /// <summary>A shop: a list of items, a package, or a draw.</summary>
    public sealed class ShopData
    {
        public SShop ServerShopData;
        public readonly Dictionary<long, ShopItemData> ServerShopItemTable = [];
        public readonly ShopSetting Design;
        public readonly long DesignID;

        /// <summary>Time of the servers' answer, by their clock.</summary>
        public long SyncdTime;

        private ShopData(long id, ShopSetting design)
        {
            DesignID = id;
            Design = design;
        }

        /// <summary>Settings of a list of items; null for a draw or a pass.</summary>
        public ShopType? Shelf => Design.PageType?.General ?? Design.PageType?.Activity?.ShopType;

        /// <summary>The pass that is sold like a package but has a window of its own.</summary>
        public ElitePassType? Pass => Design.PageType?.Activity?.ElitePassType;

        /// <summary>Loads all shops that are open now, and the events that open them. Null when there is no answer.</summary>
        internal static async Task<ShopData[]?> AskAll()
        {
            Dictionary<long, long> ends = [];
            foreach (ZActivityData activity in await ZUtility.GetShopActivities())
                foreach (long shop in activity.Design!.ActivityType.ShopEnable.ID)
                    ends[shop] = ZDayChangedNotifier.GetCurrentServerTimeStamp() + activity.DesignRemainingTime;

            NetGetShopsAck ack = await ZClient.Instance!.GetAllShops(true);
            if (!ack.Succeed())
                return null;
            ShopData[] shops = [.. (ack.Shops ?? []).Select(Of).OfType<ShopData>()];
            foreach (ShopData shop in shops)
                shop.ActivityEnds = ends.TryGetValue(shop.DesignID, out long end) ? end : null;
            return shops;
        }

        /// <summary>Null when the design data has no such shop.</summary>
        public static ShopData? Of(SShop shop)
        {
            if (ZentorDocument.Instance!.ShopSetting.GetValueOrDefault(shop.id) is not { } row)
            {
                Log.Error($"Invalid shop setting design ID {shop.id}");
                return null;
            }

            var data = new ShopData(shop.id, row);
            data.Update(shop);
            return data;
        }

        /// <summary>Takes the stock from an answer about this shop alone. One that has closed isn't in it, and sells nothing.</summary>
        internal void Update(NetGetShopsAck ack)
        {
            if (!ack.Succeed())
                return;
            foreach (ShopItemData item in ServerShopItemTable.Values)
                item.ServerShopItemData = item.ServerShopItemData with { num = 0 };
            foreach (SShop shop in (ack.Shops ?? []).Where(shop => shop.id == DesignID))
                Update(shop);
        }

        internal void Update(SShop shop)
        {
            ServerShopData = shop;
            SyncdTime = ZDayChangedNotifier.GetCurrentServerTimeStamp();
            foreach (SShopItem item in shop.items ?? [])
            {
                if (!ServerShopItemTable.TryGetValue(item.id, out ShopItemData? known))
                {
                    ServerShopItemTable[item.id] = known =
                        new ShopItemData { Design = ZentorDocument.Instance!.ShopItem.GetValueOrDefault(item.id) };
                    if (known.Design is null)
                        Log.Error($"Invalid shop item design ID {item.id}");
                }

                known.Update(item);
            }
        }

        /// <summary>Number of the shop's draw; 0 for other shops.</summary>
        public long Gacha => Design.PageType is { CatCase: PageType.CatOneofCase.Gacha } page ? page.Gacha : 0;

        /// <summary>End of the event that opens the shop, by the servers' clock; null for none.</summary>
        public long? ActivityEnds { get; private set; }

        /// <summary>True when all items are sold out.</summary>
        public bool IsSoldOut() => ServerShopItemTable.Values.All(item => item.IsSoldOut());

        /// <summary>True when the remaining time ends with new stock; false when the shop closes then.</summary>
        public bool IsRefilled => !Design.ActivityType && Design.Duration == -1;

        /// <summary>Seconds until the shop closes or its stock is renewed; below 0 for neither.</summary>
        public long GetRemainedSecond() =>
            Design.ActivityType && ActivityEnds is { } end ? end - ZDayChangedNotifier.GetCurrentServerTimeStamp()
            : Design.ActivityType || Design.Duration != -1
                ? SyncdTime + ServerShopData.duration_CD - ZDayChangedNotifier.GetCurrentServerTimeStamp()
            : Design.NumberLimit?.CatCase == ActivityNumberLimit.CatOneofCase.Day
                ? SyncdTime + ServerShopData.refresh - ZDayChangedNotifier.GetCurrentServerTimeStamp()
            : -1;
    }

    /// <summary>A kind of draw.</summary>
    /// <param name="Entity">The player's progress in it; null before the first draw.</param>
    public sealed record GachaData(long DesignID, Gacha Design, GachaEntity? Entity);
}
