/*
 * Answers what a reward contains, for packages with fixed content and for draws. The sheet readers
 * start at GiveTypesOf, follow the ids in its entries to GiveScopePro rows, and skip ids without a
 * row. A scope names its things either one by one (OS) or by a filter on columns (CS), and Table
 * tells which sheet they belong to. WhatComesFrom takes another path: it reads the prepared
 * content from the asset manager and adapts it to the player's account.
 */
using System.Globalization;
using Google.Protobuf.Collections;
using Zentor.Design;
using Zentor.Game.App;
using Zentor.Game.Client;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    public const string GIVE_SCOPE_ITEM_CATEGORY = "Items";
    public const string GIVE_SCOPE_AIRCRAFT_CATEGORY = "Airplanes";
    public const string GIVE_SCOPE_PAINT_CATEGORY = "AirplaneSkins";

    /// <summary>The items that a package gives in any case. Random ones aren't listed.</summary>
    public static List<ZGiveReceivableItem> GetGiveReceivableItemList(long giveDesignID)
    {
        var items = new List<ZGiveReceivableItem>();
        foreach (GiveType type in GiveTypesOf(giveDesignID))
        {
            // Just a list with exactly one id counts, since with several it is open which one
            // comes. Otherwise the id is 0, and the lookup below decides.
            long id = type.ST switch
            {
                { CS.ID: [var only] } => only.ID,
                { ObjList.ID: [var only] } => only,
                _ => 0,
            };
            if (!Sheets.GiveScopePro.TryGetValue(id, out GiveScopePro? scope)
                || scope.Table is not (GIVE_SCOPE_ITEM_CATEGORY or GIVE_SCOPE_AIRCRAFT_CATEGORY or GIVE_SCOPE_PAINT_CATEGORY))
            {
                continue;
            }

            // A filter on the item sheet is certain when it has a single column whose value is a
            // number, which is taken as the item's design id. Several columns or several listed
            // things add nothing.
            if (scope.Table == GIVE_SCOPE_ITEM_CATEGORY && scope.CS?.CV is [var column]
                && long.TryParse(column.V, CultureInfo.InvariantCulture, out long item))
            {
                items.Add(new ZGiveReceivableItem(scope.Table, item, (int)(scope.CS.NM?.Value ?? 0)));
            }
            else if (scope.OS?.List is [var thing])
            {
                items.Add(new ZGiveReceivableItem(scope.Table, thing.ID, (int)(thing.NM?.Value ?? 0)));
            }
        }

        return items;
    }

    /// <summary>What a reward brings the player, with amounts like "3" or "2~5"; nothing for a number below 1.</summary>
    /// <param name="isTaken">True when the player has got it: then it is shown as it was.</param>
    public static (long Item, string Amount)[] WhatComesFrom(long giveDesignID, bool isTaken = false)
    {
        const string Perhaps = "0~"; // of several things with such an amount one comes
        if (giveDesignID < 1)
            return [];
        ZGiveContent give = ZContentManager.Assets.GetGive(giveDesignID);
        (long Item, string Amount)[] things =
            [.. give.rewardItemIDs.Select((item, i) => (item, give.itemCount.ElementAtOrDefault(i) ?? ""))];
        if (isTaken || ZClient.Account is not { } account)
            return things;
        // This must precede the search for choices: the entries may become equal only through what
        // the account makes of them.
        things = [.. things.Select(thing => account.WhatComesFor(thing.Item, thing.Amount))];
        (long Item, string Amount)[] choice = [.. things.Where(thing => thing.Amount.StartsWith(Perhaps, StringComparison.Ordinal))];
        // Two entries of the same item with "0~10" become one with "10", placed after the other
        // things. Entries that differ in item or amount stay as they are, and so does a single
        // one.
        return choice.Length > 1 && choice.Distinct().Count() == 1 // the same whichever it is: duskstone in place of each
            ? [.. things.Where(thing => !choice.Contains(thing)), (choice[0].Item, choice[0].Amount[Perhaps.Length..])]
            : things;
    }

    /// <summary>The probabilities of a draw: aircraft by stars, items by type and rarity.</summary>
    public static List<ZGiveProbabilityData> GetGiveProbabilityDataList(long giveDesignID)
    {
        // Keeps the groups in the order in which the draw first names them, which is also the
        // order of the result.
        var groups = new OrderedDictionary<(string, int, string?, string?), ZGiveProbabilityData>();
        // Reads the first give type alone, while GetGiveProbabilityUpDataList goes through all of
        // them.
        foreach (IDNumber entry in GiveTypesOf(giveDesignID).FirstOrDefault()?.ST?.CS?.ID ?? [])
        {
            if (!Sheets.GiveScopePro.TryGetValue(entry.ID, out GiveScopePro? scope) || scope.CS is not { CV.Count: > 0 } columns)
                continue;
            var group = new ZGiveProbabilityData
            {
                Category = scope.Table,
                Amount = (int)(columns.NM?.Value ?? 1),
                Members = [.. columns.RowsOf(Sheets, scope.Table)],
            };
            if (scope.Table == GIVE_SCOPE_AIRCRAFT_CATEGORY)
            {
                // Takes the first Star column that holds a number other than 0; a value that can't
                // be parsed counts as 0 and is passed over.
                group.AircraftStarValue = columns.CV.Where(column => column.C == "Star")
                    .Select(column => int.TryParse(column.V, CultureInfo.InvariantCulture, out int star) ? star : 0)
                    .FirstOrDefault(star => star != 0);
            }
            else if (scope.Table == GIVE_SCOPE_ITEM_CATEGORY)
            {
                group.ItemType = columns.CV.LastOrDefault(column => column.C == "Type")?.V;
                group.ItemRarity = columns.CV.LastOrDefault(column => column.C == "Rarity")?.V;
            }

            // Amount isn't part of the key, so entries that differ just in it are merged, and the
            // first one's Amount remains.
            var key = (group.Category, group.AircraftStarValue, group.ItemType, group.ItemRarity);
            if (!groups.TryAdd(key, group))
            {
                // Union drops members that both entries contain. From here on group must be the
                // stored object, or the weight below would be added to the discarded one: entries
                // of 3 and 5 with one key make 8.
                groups[key].Members = [.. groups[key].Members.Union(group.Members)];
                group = groups[key];
            }

            group.Weight += entry.Number;
        }

        // The total is known only after the last entry, so it is written to the groups in a second
        // pass. Weights 8 and 2 give 10, and thus a share of 0.8 for the first.
        double total = groups.Values.Sum(group => group.Weight);
        foreach (ZGiveProbabilityData group in groups.Values)
            group.TotalWeight = total;
        return [.. groups.Values];
    }

    /// <summary>The aircraft with a raised probability in a draw.</summary>
    public static List<ZGiveProbabilityUpData> GetGiveProbabilityUpDataList(long giveDesignID)
    {
        // OldWeight is the weight of the whole scope entry, NewWeight the aircraft's own Prob from
        // the extension row. An aircraft that several extensions name is listed several times.
        var raised = new List<ZGiveProbabilityUpData>();
        foreach (IDNumber entry in GiveTypesOf(giveDesignID).SelectMany(type => type.ST?.CS?.ID ?? []))
            foreach (long id in Sheets.GiveScopePro.GetValueOrDefault(entry.ID)?.GiveScopeExtendID?.ID ?? [])
                if (Sheets.GiveScopeExtend.TryGetValue(id, out GiveScopeExtend? extension))
                    foreach (ObjExtend one in extension.OE?.List ?? [])
                        raised.Add(new ZGiveProbabilityUpData(
                            extension.Table, one.ID, entry.Number, one.Prob, GetDummyAircraftData(one.ID)));
        return raised;
    }

    /// <summary>
    /// An unknown reward gives an empty list, so callers can loop without a null check. For a known
    /// one it is the row's own list, which callers must not change.
    /// </summary>
    private static RepeatedField<GiveType> GiveTypesOf(long giveDesignID) =>
        Sheets.Give.TryGetValue(giveDesignID, out Give? give) ? give.GiveType : [];
}
