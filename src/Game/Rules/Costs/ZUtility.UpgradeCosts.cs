using System.Globalization;
using Zentor.Core;
using Zentor.Design;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    public static ZGiveCostData? GetGiveCostDataOfUpgrade(long upgradeDesignID)
    {
        if (Sheets.Upgrades.TryGetValue(upgradeDesignID, out Upgrade? upgrade))
            return GetGiveCostData(upgrade.UpgradeCost);
        Log.Error($"Invalid upgrade design ID {upgradeDesignID}");
        return new ZGiveCostData();
    }

    /// <summary>Price by price as the design data lists them; null when it can't be bought.</summary>
    public static List<ZGiveCostItem>? GetGiveCost(long upgradeID)
    {
        long cost = Row(Sheets.Upgrades, upgradeID, "Upgrades").UpgradeCost;
        return cost < 0 || !Sheets.Give.TryGetValue(cost, out Give? give)
            ? null
            : [.. give.GiveCostID.SelectMany(id => Row(Sheets.GiveCost, id, "GiveCost").OC?.ID ?? []).Select(price => new ZGiveCostItem(price.ID, (long)price.Number, 0))];
    }

    /// <summary>Notes how many of each item the player has. Coins and stones are read from the account instead.</summary>
    public static List<ZGiveCostItem>? GetGiveCostOwnedItem(List<ZGiveCostItem>? costs)
    {
        if (costs == null)
            return null;
        List<ZItemData> owned = GetOwnedItem();
        for (int i = 0; i < costs.Count; i++)
            if (costs[i].ID is not (ZDefine.ITEM_COIN or ZDefine.ITEM_STONE) && owned.Find(item => item.DesignID == costs[i].ID) is { } found)
                costs[i] = costs[i] with { itemMax = found.Entity!.Count };
        return costs;
    }

    /// <summary>Whether the player can pay an upgrade now. Prices of one kind count together.</summary>
    public static bool IsUpgradeConsumedItemEnough(long upgradeID) =>
        GetGiveCostOwnedItem(GetGiveCost(upgradeID)) is { } costs && costs.GroupBy(cost => cost.ID).All(prices => prices.Sum(price => price.Number) <= prices.Key switch
        {
            ZDefine.ITEM_COIN => Account.Coin,
            ZDefine.ITEM_STONE => Account.Stone,
            _ => prices.First().itemMax,
        });

    /// <summary>The first price of something that has one; 0 for none.</summary>
    public static long GetGiveRequiredItemAmount(long giveDesignID, out long requiredItemID)
    {
        KeyValuePair<long, long> first = GetGiveCostData(giveDesignID)?.Item.FirstOrDefault() ?? default;
        requiredItemID = first.Key;
        return first.Key == 0 ? 0 : first.Value;
    }

    /// <summary>"10~20" and "10-20" are two numbers, "7" is one. Null for anything else.</summary>
    public static int[]? ParstGiveCount(string text)
    {
        string[] parts = text.Split('~', '-');
        int[] counts = new int[parts.Length];
        for (int i = 0; i < parts.Length; i++)
            if (!int.TryParse(parts[i], NumberStyles.Integer, CultureInfo.InvariantCulture, out counts[i]))
            {
                Log.Info($"Unable to parse {parts[i]} to int.");
                return null;
            }

        return counts;
    }
}
