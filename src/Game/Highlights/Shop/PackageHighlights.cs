using System.Globalization;
using System.Text.Json.Nodes;
using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;
using Account = Zentor.Networking.Account;

namespace Zentor.Game.Highlights;

// Badges of packages that are sold for a limited time. A new level or rank of the player can bring others.

public abstract class PackageHighlight : ZHighlight
{
    protected override async Task OnRegister()
    {
        Listen(EGameEvent.COMMISSION_CHANGED, AskAnew);
        ListenToAccount(nameof(Account.Level), AskAnew);
        ListenToWindow(ZDefine.WINDOW_BAR_LEGENDARY, closed: AskAnew); // a legend at the last star has no package any more
        Listen(EGameEvent.DAY_CHANGED, RefreshPackageNode);
        await RefreshPackageNode();
    }

    private void AskAnew()
    {
        HighlightAnswers.Current.RenewShops(); // the last answer doesn't have them
        Start(RefreshPackageNode);
    }

    /// <summary>Creates the nodes of new packages.</summary>
    protected abstract Task RefreshPackageNode();

    /// <summary>The packages or shelves that their page shows. Some are hidden when they are sold out.</summary>
    protected async Task<List<SShop>> GetPackages(PageType.CatOneofCase page = PageType.CatOneofCase.Activity)
    {
        NetGetShopsAck ack = await Ask(() => ZClient.Instance!.GetAllShops(false));
        if (!ack.Succeed())
            throw new NoAnswerException(nameof(NetGetShopsAck)); // an empty list would mean that all have closed
        return [.. (ack.Shops ?? []).Where(shop =>
            ZentorDocument.Instance!.ShopSetting.GetValueOrDefault(shop.id) is { } row && row.PageType?.CatCase == page
            && !(row.CloseSetting && Array.TrueForAll(shop.items ?? [], item => item.num == 0)))];
    }
}

/// <summary>New packages: on the shop until their page is opened, on each package until the page is left.</summary>
public sealed class ZHighlight_Shop_Package_New : PackageHighlight
{
    public const string NODE_KEY_SHOP_PACKAGE_ID_NEW = "Shop.Package.{0}.New";

    private const string Node = "Shop.Package.New";

    private readonly SeenRecord _onShop = new("PackageNew"), _onPackage = new("PackageNew_Item");

    protected override Task OnRegister()
    {
        Group("Shop", "Shop.Package");
        Count(Node, "Shop.Package", async () => _onShop.FindNew(await Packages()).Count);
        Listen<ZentorEventMallPackageViewedArgs>(EGameEvent.MALL_PACKAGE_VIEWED, args =>
        {
            if (args.IsTitle)
                _onShop.See(args.ViewedPackageIDList);
            else
                _onPackage.See(args.ViewedPackageIDList, NODE_KEY_SHOP_PACKAGE_ID_NEW);
            Notify(Node);
        });
        // A player who buys a package has seen it.
        Listen<ZentorEventShopItemPurchasedArgs>(EGameEvent.SHOP_ITEM_PURCHASED,
            args => _onPackage.See([args.ShopSettingDesignID], NODE_KEY_SHOP_PACKAGE_ID_NEW));
        return base.OnRegister();
    }

    protected override async Task RefreshPackageNode()
    {
        CountEach(NODE_KEY_SHOP_PACKAGE_ID_NEW, _onPackage, await Packages());
        Notify(Node);
    }

    private async Task<List<long>> Packages()
    {
        List<long> packages = [.. (await GetPackages()).Select(shop => shop.id)];
        _onShop.Begin(packages);
        _onPackage.Begin(packages);
        return packages;
    }
}

/// <summary>Packages or shelves that contain something free.</summary>
/// <param name="group">Node of their page.</param>
/// <param name="format">Key of each one's node, with {0} for its number.</param>
public abstract class FreeGoodsHighlight(PageType.CatOneofCase page, string group, string format) : PackageHighlight
{
    protected override Task OnRegister()
    {
        Group("Shop.Free", group);
        Listen<ZentorEventShopItemPurchasedArgs>(EGameEvent.SHOP_ITEM_PURCHASED, args => Notify(Key(format, args.ShopSettingDesignID)));
        return base.OnRegister();
    }

    protected override async Task RefreshPackageNode()
    {
        foreach (SShop shop in await GetPackages(page))
        {
            PageType shown = ZentorDocument.Instance!.ShopSetting[shop.id].PageType;
            HashSet<long> free = [.. (shown.General?.ShopItemID ?? shown.Activity?.ShopType?.ShopItemID ?? []).Where(IsFree)];
            if (free.Count > 0)
                Count(Key(format, shop.id), group, async () =>
                    (await GetPackages(page))
                        .Any(now => now.id == shop.id && now.items.Any(item => item.num != 0 && free.Contains(item.id))) ? 1 : 0);
        }
    }

    private static bool IsFree(long item) =>
        ZentorDocument.Instance!.ShopItem.GetValueOrDefault(item) is { NTD: < 1 } row
        && (ZUtility.GetGiveCostData(row.GiveID)?.Item is not { Count: > 0 } cost || cost.GetAt(0).Value == 0);
}

public sealed class ZHighlight_Shop_Package_Free()
    : FreeGoodsHighlight(PageType.CatOneofCase.Activity, "Shop.Package.Free", NODE_KEY_SHOP_PACKAGE_ID_FREE)
{
    public const string NODE_KEY_SHOP_PACKAGE_ID_FREE = "Shop.Package.{0}.Free";
}

public sealed class ZHighlight_Shop_General_Free()
    : FreeGoodsHighlight(PageType.CatOneofCase.General, "Shop.General.Free", NODE_KEY_SHOP_GENERAL_ID_FREE)
{
    public const string NODE_KEY_SHOP_GENERAL_ID_FREE = "Shop.General.{0}.Free";
}

/// <summary>Packages that were refilled since the player last opened them.</summary>
public sealed class ZHighlight_Shop_Package_Refresh : PackageHighlight
{
    public const string NODE_KEY_SHOP_PACKAGE_ID_REFRESH = "Shop.Package.{0}.Refresh";

    private const string Refreshed = "Shop.Package.Refresh", Record = "PackageRefresh";

    /// <summary>Seconds by which two times of the same refill can differ: the servers only tell how long it takes until then.</summary>
    private const long Tolerance = 120;

    /// <summary>Time of each package's next refill, in server seconds.</summary>
    private readonly Dictionary<long, long> _packageRefreshTimeTable = [];

    protected override Task OnRegister()
    {
        Group("Shop", "Shop.Package", Refreshed);
        Listen<ZentorEventMallActivityPackageViewedArgs>(EGameEvent.MALL_ACTIVITY_PACKAGE_VIEWED, args =>
        {
            if (!_packageRefreshTimeTable.TryGetValue(args.ShopSettingID, out long next))
                return;
            See(args.ShopSettingID, next);
            Notify(Key(NODE_KEY_SHOP_PACKAGE_ID_REFRESH, args.ShopSettingID));
        });
        Listen(EGameEvent.UI_MALL_ACTIVITY_ENTERED, RefreshPackageNode); // a flight or a letter may have brought a legend's last badges
        return base.OnRegister();
    }

    protected override async Task RefreshPackageNode()
    {
        List<SShop> packages = await GetPackages();
        foreach (long closed in _packageRefreshTimeTable.Keys.Except(packages.Select(shop => shop.id)).ToArray())
        {
            _packageRefreshTimeTable[closed] = 0; // an event is over, or a legend has all that she needs
            Notify(Key(NODE_KEY_SHOP_PACKAGE_ID_REFRESH, closed));
        }

        foreach (SShop shop in packages)
        {
            if (shop.refresh == ZDefine.UNLIMIT_TIME_STAMP)
                continue;
            _packageRefreshTimeTable[shop.id] = shop.refresh + ZDayChangedNotifier.GetCurrentServerTimeStamp();
            if (Seen(shop.id) == 0)
                See(shop.id, _packageRefreshTimeTable[shop.id]); // a new package has a badge already
            Count(Key(NODE_KEY_SHOP_PACKAGE_ID_REFRESH, shop.id), Refreshed,
                () => Seen(shop.id) is > 0 and var seen && _packageRefreshTimeTable[shop.id] - seen > Tolerance);
        }
    }

    private static string Name(long package) => package.ToString(CultureInfo.InvariantCulture);

    private static long Seen(long package) =>
        ZUtility.GetJson(Record)?[Name(package)] is JsonValue time && time.TryGetValue(out long seen) ? seen : 0;

    private static void See(long package, long next)
    {
        JsonObject record = ZUtility.GetJson(Record) ?? [];
        record[Name(package)] = next;
        ZUtility.UpdateItemRecord(Record, record);
    }
}
