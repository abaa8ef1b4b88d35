/*
 * Makes the records of items, helmets, currencies, rewards and backpack categories. Names of
 * components, refits and blueprints are put together from shared texts, whose places are filled
 * with a text id or, where there is none, a plain string. A reward is resolved from its give types
 * through scopes to things, and ends as two arrays, ids and counts, that belong together by
 * position.
 */
using System.Globalization;
using Google.Protobuf.Reflection;
using Zentor.Design;

namespace Zentor.Content.Presentation;

/// <summary>Records of items and rewards.</summary>
internal sealed class ItemRecords : IRecords
{
    // Texts that many items share.
    private const long Blueprint = 82060001, Refit = 82060002, Component = 82060003, ComponentNicknames = 82061000;

    /// <summary>Names of the parts, by their number.</summary>
    private const long PartNames = ZDefine.LOCALIZATION_EQUIPMENT_CATEGORY_ENGINE;

    /// <summary>
    /// The kind "items" joins two sheets, Items and BattleItems; the latter fall back to the
    /// picture of their icon. Gives without any type get no record.
    /// </summary>
    public IEnumerable<(string, IEnumerable<Record>)> Make(Rows rows)
    {
        AllDataSheet data = rows.Document;
        yield return ("items", data.Items
            .Select(row => Named(rows, row.Key, row.Value)
                .With("ShortNameID", ShortName(rows, row.Key, row.Value))
                .With("ImageAddr", ItemPictures.Of(rows, row.Key, row.Value)))
            .Concat(data.BattleItems.Select(row => rows.Of(row.Key)
                .With("ImageAddr", rows.Picture($"item/{row.Key}") is { Length: > 0 } own ? own : $"thing/{row.Value.Icon}"))));
        yield return ("helmets", data.Items.Where(row => row.Value.Type == ItemType.Helmet)
            .Select(row => (row, Picture: ItemPictures.Of(rows, row.Key, row.Value)))
            .Select(helmet => rows.Of(helmet.row.Key)
                .With("SmallImageAddr", helmet.Picture).With("CardImageAddr", helmet.Picture)
                .With("HeadImageAddr", $"helmet-large/{helmet.row.Key}")));
        yield return ("currencies", data.Items.Where(row => row.Value.Type is ItemType.Coin or ItemType.Stone or ItemType.ActionPoint)
            .Select(row => rows.Of(row.Key).With("ImageAddr", ItemPictures.Of(rows, row.Key, row.Value))));
        yield return ("gives", data.Give.Where(row => row.Value.GiveType.Count > 0).Select(row => Reward(data, row.Key, row.Value)));

        // The position here picks the name (82050010, 82050020 and so on), while Order comes from
        // the enum's number, a higher number giving a lower Order. Moving an entry thus changes
        // names, not the sorting.
        ShowInBackpackType[] categories =
            [ShowInBackpackType.SpecialItem, ShowInBackpackType.DesignDiagram, ShowInBackpackType.WingmanTraining, ShowInBackpackType.Gift];
        yield return ("itemSortings", categories.Select((category, place) =>
            new Record((int)category).Named(rows.Text(82050010 + place * 10, 1)).With("Order", (long)(100 - (int)category))));
    }

    private static Record Named(Rows rows, long id, Item item)
    {
        // The names of the parts follow each other from the engine's on, and categories count from
        // 1.
        long part = PartNames + (int)item.WeaponCategory - 1;
        // The arguments fill the places of the shared text, so their order must match it. A
        // component of category 2 is named by text 5, and a value of 0.125 is shown as 12.5%.
        // FirstLevel gives 0 when no level has a slot, which picks text 2 just as level 1 does; it
        // throws if no aircraft has the series, but runs for components only.
        return item.Type switch
        {
            ItemType.Components => new Record(id)
                .Named(rows.Text(Component, 3 + (int)item.WeaponCategory), Series(rows, item))
                .Described(rows.Text(Component, FirstLevel(rows, item) > 1 ? 3 : 2), part, Series(rows, item), Built(rows, item),
                    string.Create(CultureInfo.InvariantCulture, $"{item.Value * 100:0.#}%"), $"{FirstLevel(rows, item)}",
                    rows.Text(ComponentNicknames + (int)item.WeaponCategory * 10 + (int)item.Rarity, 1)),
            ItemType.ComponentEnhancements => new Record(id).Named(rows.Text(Refit, 2 + (int)item.WeaponCategory), Built(rows, item))
                .Described(rows.Text(Refit, 2), Built(rows, item)),
            ItemType.DesignDiagram => new Record(id).Named(rows.Text(Blueprint, 1), Built(rows, item)).Described(rows.Text(Blueprint, 2)),
            _ => rows.Of(id),
        };
    }

    /// <summary>A name that fits below an icon, without places for other names.</summary>
    private static long ShortName(Rows rows, long id, Item item) => item.Type switch
    {
        ItemType.Components or ItemType.ComponentEnhancements => PartNames + (int)item.WeaponCategory - 1,
        ItemType.DesignDiagram => Built(rows, item) as long? ?? 0,
        _ => rows.Text(id, 1),
    };

    /// <summary>The aircraft that a blueprint makes or a refit is for.</summary>
    private static object Built(Rows rows, Item item) =>
        rows.Document.Airplanes.FirstOrDefault(row =>
            row.Value.Series == item.Series && row.Value.Version == item.Version) is { Value: not null } plane
            ? rows.Text(plane.Key, 1)
            : item.Series;

    /// <summary>The first level of a part with a slot for the component: rarer ones have theirs later.</summary>
    private static int FirstLevel(Rows rows, Item item) =>
        1 + rows.Document.Airplanes.Values.First(plane => plane.Series == item.Series).Engine.ToList()
            .FindIndex(level => (item.Rarity switch { Rarity.Common => level.Slot.C, Rarity.Rare => level.Slot.R, _ => level.Slot.E }) > 0);

    /// <summary>
    /// Holds either a text id as a long or, without such a text, the series itself as a string.
    /// Built does the same, and ShortName turns its string into 0.
    /// </summary>
    private static object Series(Rows rows, Item item) =>
        rows.Document.TextOfSeries(item.Series) is > 0 and var series ? series : item.Series;

    /// <summary>
    /// Follows each give type to its scopes and lists what they can give. Ids and counts come from
    /// the same list, so the two arrays have equal length and order.
    /// </summary>
    private static Record Reward(AllDataSheet data, long id, Give give)
    {
        List<(long Item, string Count)> shown = [];
        foreach (ScopeType scope in give.GiveType.Select(type => type.ST))
        {
            // Listed objects count once each; the other form carries a number, where 0 or less
            // still counts as 1.
            IEnumerable<(long Scope, long Times)> scopes = scope.CatCase == ScopeType.CatOneofCase.ObjList
                ? scope.ObjList.ID.Select(one => (one, 1L))
                : scope.CS.ID.Select(one => (one.ID, Math.Max((long)one.Number, 1)));
            // An id without a row in GiveScopePro is passed over and adds nothing to the reward.
            foreach ((long key, long times) in scopes)
                if (data.GiveScopePro.TryGetValue(key, out GiveScopePro? rows))
                    shown.AddRange(ThingsOf(data, rows, times));
        }

        return new Record(id).With("rewardItemIDs", shown.Select(one => one.Item).ToArray())
            .With("itemCount", shown.Select(one => one.Count).ToArray());
    }

    /// <summary>A list of several things gives one of them: all are shown, each from 0 on.</summary>
    private static IEnumerable<(long Item, string Count)> ThingsOf(AllDataSheet data, GiveScopePro scope, long times) =>
        scope.OS?.List is { Count: > 1 } choice
            ? choice.Select(one => (one.ID, Count(one.NM, times, isSure: false)))
            : [(FirstOf(data, scope), Count(scope.OS != null ? scope.OS.List.FirstOrDefault()?.NM : scope.CS.NM, times, isSure: true))];

    /// <summary>
    /// Writes an amount or a range, multiplied by how often it is given: 2 to 5, three times,
    /// becomes "6~15", or "0~15" if not sure. A missing number counts as 1.
    /// </summary>
    private static string Count(NumberMethod? number, long times, bool isSure)
    {
        (long least, long most) = number?.CatCase switch
        {
            NumberMethod.CatOneofCase.Value => (number.Value, number.Value),
            NumberMethod.CatOneofCase.MM => (number.MM.Min, number.MM.Max),
            NumberMethod.CatOneofCase.NW => (number.NW.WL.Min(one => one.N), number.NW.WL.Max(one => one.N)),
            _ => (1, 1),
        };
        // One of several choices may not come up at all. This has to precede the comparison below,
        // so that even a fixed amount of 1 is shown as "0~1".
        if (!isSure)
            least = 0;
        return string.Create(CultureInfo.InvariantCulture, $"{least * times}{(most > least ? $"~{most * times}" : "")}");
    }

    /// <summary>The item that is shown for a random reward: the first of all possible ones.</summary>
    private static long FirstOf(AllDataSheet data, GiveScopePro scope) =>
        scope.ScopeTypeCase == GiveScopePro.ScopeTypeOneofCase.OS
            ? scope.OS.List.FirstOrDefault()?.ID ?? 0
            : data.Items.Where(row => scope.CS.CV.All(column => Says(row.Value, column.C, column.V)))
                .Select(row => row.Key).DefaultIfEmpty().Min();

    /// <summary>
    /// Compares a field, found by its name in the schema, with a text from the sheet. An enum
    /// matches if its value's name ends in "_" and the text, case included; other types match by
    /// their invariant text, such as 5 and "5". An unknown column matches nothing, so FirstOf ends
    /// with 0; without any conditions it takes the smallest id of all items.
    /// </summary>
    private static bool Says(Item item, string column, string value) =>
        Item.Descriptor.FindFieldByName(column) is { } field && (field.FieldType == FieldType.Enum
            ? field.EnumType.FindValueByNumber((int)field.Accessor.GetValue(item))?.Name
                .EndsWith("_" + value, StringComparison.Ordinal) == true
            : Convert.ToString(field.Accessor.GetValue(item), CultureInfo.InvariantCulture) == value);
}
