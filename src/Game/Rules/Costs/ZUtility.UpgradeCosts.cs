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

    /// <summary>The prices of an upgrade, in the order of the design data; null when it can't be bought.</summary>
    public static List<ZGiveCostItem>? GetGiveCost(long upgradeID)
    {
        long cost = Row(Sheets.Upgrades, upgradeID, "Upgrades").UpgradeCost;
        return cost < 0 || !Sheets.Give.TryGetValue(cost, out Give? give)
            ? null
            : [.. give.GiveCostID.SelectMany(id => Row(Sheets.GiveCost, id, "GiveCost").OC?.ID ?? [])
                .Select(price => new ZGiveCostItem(price.ID, (long)price.Number, 0))];
    }

    /// <summary>Sets the number of each item that the player has. Coins and stones aren't set: read those from the account.</summary>
    public static List<ZGiveCostItem>? GetGiveCostOwnedItem(List<ZGiveCostItem>? costs)
    {
        if (costs == null)
            return null;
        List<ZItemData> owned = GetOwnedItem();
        for (int i = 0; i < costs.Count; i++)
            if (costs[i].ID is not (ZDefine.ITEM_COIN or ZDefine.ITEM_STONE)
                && owned.Find(item => item.DesignID == costs[i].ID) is { } found)
            {
                costs[i] = costs[i] with { itemMax = found.Entity!.Count };
            }

        return costs;
    }

    /// <summary>True when the player can pay an upgrade now. Several prices in the same item are added up.</summary>
    public static bool IsUpgradeConsumedItemEnough(long upgradeID) =>
        GetGiveCostOwnedItem(GetGiveCost(upgradeID)) is { } costs
        && costs.GroupBy(cost => cost.ID).All(prices => prices.Sum(price => price.Number) <= prices.Key switch
        {
            ZDefine.ITEM_COIN => Account.Coin,
            ZDefine.ITEM_STONE => Account.Stone,
            _ => prices.First().itemMax,
        });

    /// <summary>Amount and item of the first price; 0 for none.</summary>
    public static long GetGiveRequiredItemAmount(long giveDesignID, out long requiredItemID)
    {
        KeyValuePair<long, long> first = GetGiveCostData(giveDesignID)?.Item.FirstOrDefault() ?? default;
        requiredItemID = first.Key;
        return first.Key == 0 ? 0 : first.Value;
    }

    /// <summary>Reads an amount: "10~20" and "10-20" return two numbers, "7" one. Null for other texts.</summary>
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
