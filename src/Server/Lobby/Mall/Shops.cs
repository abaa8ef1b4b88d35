/*
 * Works out which shops are open to a player, what they hold and how many may still be bought, and
 * books purchases. SecondsLeft decides whether a shop is open and Left how much stock remains;
 * Show and Buy both rest on them. The state is kept in the player's Records: when an offer was
 * first seen, how many pieces were bought and on which day, and which passes are owned. Notice has
 * to be called when a shop is shown, or a limited offer never begins to run out.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Finds the goods on sale and how many of each are left, and carries out purchases.</summary>
public sealed class Shops(AllDataSheet design, Activities activities, Conditions conditions, Trades trades, Deeds deeds, GameClock clock)
{
    private const int Unlimited = -1;
    private const long Endless = -1;

    /// <summary>The shops that are open for a player.</summary>
    public IEnumerable<long> Open(Player player) => design.ShopSetting.Keys.Where(shop => SecondsLeft(player, shop) > 0);

    /// <summary>
    /// The key is tested first because SecondsLeft reads the row by index and needs a known shop.
    /// </summary>
    public bool IsOpen(Player player, long shop) => design.ShopSetting.ContainsKey(shop) && SecondsLeft(player, shop) > 0;

    /// <summary>Limited offers begin to run when the player first sees them.</summary>
    public void Notice(Player player, long shop)
    {
        // A record of 0 means not seen yet. Writing only then keeps later visits from extending
        // the offer.
        if (design.ShopSetting[shop] is { ActivityType: false, Duration: not Endless } && player.Records[Record.ShopOpened, shop] == 0)
            player.Records[Record.ShopOpened, shop] = clock.Now;
    }

    public SShop Show(Player player, long shop)
    {
        ShopSetting row = design.ShopSetting[shop];
        long left = SecondsLeft(player, shop);
        // An event's shop gets new stock when it next opens, so its refresh is its own remaining
        // time; other restocked shops change at the end of the day.
        long refresh = !IsRestocked(row) ? ZDefine.UNLIMIT_TIME_STAMP : row.ActivityType ? left : clock.Tomorrow - clock.Now;
        return new SShop(
            shop, [.. ItemsOf(row).Select(item => new SShopItem(item, Left(player, shop, item), Limit(row, item)))], refresh, left);
    }

    public RESULT Buy(Player player, long shop, long item, int count, out RewardItem[] rewards)
    {
        rewards = [];
        if (!design.ShopSetting.ContainsKey(shop))
            return RESULT.ERROR_SHOP_NOT_EXIST;
        if (!IsOpen(player, shop))
            return RESULT.ERROR_SHOP_NOT_OPENED;
        ShopSetting row = design.ShopSetting[shop];
        if (!ItemsOf(row).Contains(item) || design.ShopItem.GetValueOrDefault(item) is not { } offer)
            return RESULT.ERROR_SHOP_ITEM_NOT_FOUND;
        if (offer.NTD > 0)
            return RESULT.ERROR_SHOP_COST_TYPE_WRONG; // only sold for real money, which this server doesn't take
        if (count < 1 || count > Math.Max(1, row.PageType.CatCase == PageType.CatOneofCase.Pass ? 1 : 99))
            return RESULT.ERROR_SHOP_ITEM_COUNT_WRONG;
        // Unlimited is -1 and must not be compared with the count, or it would refuse every
        // purchase.
        if (Left(player, shop, item) is not Unlimited and var left && count > left)
            return RESULT.ERROR_SHOP_TIMES_NOT_ENOUGH;
        Dictionary<long, int>? cost = trades.CostOf(offer.GiveID, count);
        if (!trades.CanPay(player, cost))
            return RESULT.ERROR_SHOP_COST_NOT_ENOUGH;

        trades.Pay(player, cost!);
        // Each piece is given on its own and equal things are then added up: three pieces that
        // bring 10 of a thing each are answered as one entry of 30.
        rewards = [.. Enumerable.Range(0, count).SelectMany(_ => trades.Give(player, offer.GiveID))
            .GroupBy(reward => reward.cid).Select(same => new RewardItem(same.Key, same.Sum(reward => reward.num)))];
        // BoughtNow must be read before BoughtSince is set to today. If 3 of a daily stock were
        // bought yesterday, it returns 0 now; with the day written first, those 3 would count
        // against today's limit.
        player.Records[Record.Bought, item] = BoughtNow(player, shop, item) + count;
        player.Records[Record.BoughtSince, item] = clock.Day;
        if (PassOf(row) is { } pass)
            player.Records[Record.PassOwned, pass.ElitePass] = 1;
        deeds.Add(player, row.SeasonMissionCondition, count);
        return RESULT.SUCCEED;
    }

    /// <summary>The pass that a shop sells; null for other shops.</summary>
    public static ElitePassType? PassOf(ShopSetting row) => row.PageType?.Pass ?? row.PageType?.Activity?.ElitePassType;

    /// <summary>
    /// General and event shops have a list of goods, a pass shop a single one. Other pages, such as
    /// a gacha, yield nothing, so Buy finds no item there.
    /// </summary>
    private static IEnumerable<long> ItemsOf(ShopSetting row) =>
        (row.PageType?.General ?? row.PageType?.Activity?.ShopType)?.ShopItemID
        ?? (PassOf(row) is { } pass ? [pass.ShopItemID] : Enumerable.Empty<long>());

    private long SecondsLeft(Player player, long shop)
    {
        ShopSetting row = design.ShopSetting[shop];
        // A shop whose single item is of no use to the player closes altogether. With several
        // items it stays open, and Left reports 0 for the useless one.
        if (!conditions.Hold(player, row.UnlockID) || ItemsOf(row).ToArray() is [var only] && IsOfNoUse(player, only))
            return 0;
        if (row.ActivityType)
            return activities.OfShop(shop)?.SecondsLeft ?? 0;
        if (row.Duration == Endless)
            return ZDefine.UNLIMIT_REMAIN_TIME;
        long opened = player.Records[Record.ShopOpened, shop];
        // An offer not seen yet has its full duration. Seen at 1000 with a duration of 3600, it
        // has 600 left at 4000, and from 4600 on the result is 0 or less, which counts as closed.
        return opened == 0 ? row.Duration : opened + row.Duration - clock.Now;
    }

    private int Limit(ShopSetting row, long item) =>
        PassOf(row) is not null ? 1
        : row.NumberLimit?.CatCase == ActivityNumberLimit.CatOneofCase.Unlimited
            || design.ShopItem.GetValueOrDefault(item)?.Time is not > 0 ? Unlimited
        : (int)design.ShopItem[item].Time;

    private int Left(Player player, long shop, long item) =>
        PassOf(design.ShopSetting[shop]) is { } pass ? 1 - (int)player.Records[Record.PassOwned, pass.ElitePass]
        : IsOfNoUse(player, item) ? 0
        : Limit(design.ShopSetting[shop], item) is var limit and not Unlimited ? (int)Math.Max(0, limit - BoughtNow(player, shop, item))
        : Unlimited;

    /// <summary>
    /// True for what the player can't use any more: a thing for which a little duskstone would come,
    /// or drinks and gifts when nobody in the bar takes any.
    /// </summary>
    private bool IsOfNoUse(Player player, long item)
    {
        // The length is tested below because TrueForAll is true for an empty array, which would
        // make an item without contents count as useless.
        RewardItem[] things = trades.Draw(design.ShopItem.GetValueOrDefault(item)?.GiveID ?? 0);
        return things is [{ cid.ID: var thing }] && player.Account.StonesFor(design, thing) > 0
            || things.Length > 0 && Array.TrueForAll(things,
                thing => design.Items.GetValueOrDefault(thing.cid.ID)?.Type is ItemType.BarFreeShot or ItemType.Gift)
            && player.Account.AffectionLeft(design) == 0;
    }

    /// <summary>Number of them that the player has bought of the present stock.</summary>
    private long BoughtNow(Player player, long shop, long item)
    {
        // The count holds only if the last purchase falls into the present stock; a day later than
        // today is treated as outdated too. Goods that aren't restocked keep their count.
        long day = player.Records[Record.BoughtSince, item];
        return IsRestocked(design.ShopSetting[shop]) && (day < StockedOn(shop) || day > clock.Day) ? 0
            : player.Records[Record.Bought, item];
    }

    /// <summary>True for stock that is new each day, in an event's shop each time that it opens.</summary>
    private static bool IsRestocked(ShopSetting row) => row.NumberLimit?.CatCase == ActivityNumberLimit.CatOneofCase.Day;

    private long StockedOn(long shop) =>
        design.ShopSetting[shop].ActivityType && activities.OfShop(shop) is { } open ? open.Since : clock.Day;
}
