/*
 * Turns a give record into amounts per item by following its cost rows; missing rows are logged
 * and skipped, and rows for tables other than "Item" add nothing.
 */
using Zentor.Core;
using Zentor.Design;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>Null when there is no such record.</summary>
    public static ZGiveCostData? GetGiveCostData(long giveDesignID)
    {
        if (!Sheets.Give.TryGetValue(giveDesignID, out Give? give))
        {
            Log.Error($"Invalid give design ID {giveDesignID}");
            return null;
        }

        var cost = new ZGiveCostData();
        // Prices in the same item add up: 100 and 50 are stored as 150.
        foreach (long id in give.GiveCostID)
        {
            if (!Sheets.GiveCost.TryGetValue(id, out GiveCost? row))
                Log.Error($"Invalid give cost design ID {id}");
            else if (row.Table == "Item")
                foreach (IDNumber price in row.OC?.ID ?? [])
                    cost.Item[price.ID] = cost.Item.GetValueOrDefault(price.ID) + (long)price.Number;
        }

        return cost;
    }
}
