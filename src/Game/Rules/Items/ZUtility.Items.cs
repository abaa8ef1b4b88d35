using Zentor.Core;
using Zentor.Design;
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
        if (itemEntityID == 0 || ItemEntity.Resolve(itemEntityID) is not { } entity)
            return null;
        if (GetItemDesign(entity.Template) is { } design)
            return new ZItemData(entity, design, entity.Template, entity.Count);
        Log.Error($"Get null item design by item entity ID {itemEntityID}");
        return null;
    }

    public static ZItemData GetDummyItemData(long itemDesignID) => new(null, GetItemDesign(itemDesignID), itemDesignID, 0);

    /// <summary>In the order of the account's list.</summary>
    public static List<ZItemData> GetOwnedItem() => [.. (Account.ItemBackpack ?? []).Select(id => GetItemData(id.ID)).OfType<ZItemData>()];

    public static List<ZItemData> GetOwnedItemByType(ItemType type) => GetOwnedItem().FindAll(item => item.Design!.Type == type);

    /// <summary>0 when there is none.</summary>
    public static long GetOwnedItemEntityIDByDesignID(long itemDesignID) =>
        (Account.ItemBackpack ?? []).FirstOrDefault(id => ItemEntity.Resolve(id.ID)?.Template == itemDesignID).ID;
}
