/*
 * Looks up items by design id or by entity id and lists what the player owns. Stacks come from the
 * ids in the account's ItemBackpack: each is resolved to an entity, whose Template is the design
 * id. GetItemData joins both and drops entities without a design row, and the lists of owned items
 * build on it. A design id can occur in several stacks, so DescribeItem takes its total from
 * ZItemManager.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Game.App;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    public static Item? GetItemDesign(long itemDesignID)
    {
        if (Sheets.Items.TryGetValue(itemDesignID, out Item? design))
            return design;
        Log.Error($"Invalid item design ID {itemDesignID}");
        return null;
    }

    /// <summary>Null for one that isn't owned.</summary>
    public static ZItemData? GetItemData(long itemEntityID)
    {
        // An id of 0 or one that can't be resolved is an expected case and isn't logged, unlike
        // the missing design below.
        if (itemEntityID == 0 || ItemEntity.Resolve(itemEntityID) is not { } entity)
            return null;
        if (GetItemDesign(entity.Template) is { } design)
            return new ZItemData(entity, design, entity.Template, entity.Count);
        Log.Error($"Get null item design by item entity ID {itemEntityID}");
        return null;
    }

    /// <summary>
    /// Description of an item's use. For a blueprint it adds the number of pieces, and that the aircraft isn't built yet.
    /// </summary>
    public static string DescribeItem(long itemDesignID)
    {
        const long OwnedOf = 810006046, NoSuchAircraft = 810006047;
        string words = ZContentManager.Assets.GetItem(itemDesignID).Description;
        if (!Sheets.Items.TryGetValue(itemDesignID, out Item? item))
            return words;
        // Components match an owned aircraft by series; enhancements need the same version too, so
        // another version of that series still adds the note.
        return item.Type switch
        {
            ItemType.DesignDiagram => $"{words}\n" + LocalizationManager.Format(OwnedOf,
                NumberTexts.Grouped[ZItemManager.Instance.GetOwnedItemCount(itemDesignID)], GetRequiredDesignDiagramPieces(itemDesignID)),
            ItemType.Components when !HasAircraft(row => row.Series == item.Series) =>
                $"{words}\n{LocalizationManager.Get(NoSuchAircraft)}",
            ItemType.ComponentEnhancements when !HasAircraft(row => row.Series == item.Series && row.Version == item.Version) =>
                $"{words}\n{LocalizationManager.Get(NoSuchAircraft)}",
            _ => words,
        };

        static bool HasAircraft(Func<Airplane, bool> isIt) => GetOwnedAircraft().Exists(aircraft => isIt(aircraft.Design));
    }

    /// <summary>
    /// The number is the first cost entry of the item's synthesis; it is 0 for id 0, an unknown
    /// item or one without such a cost.
    /// </summary>
    public static long GetRequiredDesignDiagramPieces(long itemDesignID) =>
        itemDesignID != 0 && Sheets.Items.TryGetValue(itemDesignID, out Item? item)
        && GetGiveCostData(item.SynthesisID)?.Item is { Count: > 0 } cost
            ? cost.GetAt(0).Value : 0;

    /// <summary>
    /// Entity is null and Count 0 in a preview. Design is null too for an unknown id, which
    /// GetItemDesign logs.
    /// </summary>
    public static ZItemData GetDummyItemData(long itemDesignID) => new(null, GetItemDesign(itemDesignID), itemDesignID, 0);

    /// <summary>In the order of the account's list.</summary>
    public static List<ZItemData> GetOwnedItem() => [.. (Account.ItemBackpack ?? []).Select(id => GetItemData(id.ID)).OfType<ZItemData>()];

    /// <summary>
    /// Design can't be null here, because GetItemData returns no stack without one.
    /// </summary>
    public static List<ZItemData> GetOwnedItemByType(ItemType type) => GetOwnedItem().FindAll(item => item.Design!.Type == type);

    /// <summary>0 when there is none.</summary>
    public static long GetOwnedItemEntityIDByDesignID(long itemDesignID) =>
        (Account.ItemBackpack ?? []).FirstOrDefault(id => ItemEntity.Resolve(id.ID)?.Template == itemDesignID).ID;
}
