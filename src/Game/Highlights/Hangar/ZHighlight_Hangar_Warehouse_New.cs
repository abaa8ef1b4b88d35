/*
 * Keeps three separate seen records over the items that the warehouse shows: for its door, its
 * shelves and the single items. OnRegister begins them with what the player owns, then makes shelf
 * nodes from the item table and item nodes from the owned items. Item changes go through _refresh
 * to UpdateItemStatus, which adds nodes for new items and notifies shelves and door. Opening or
 * closing the window updates only the door's record, and a viewed item or title updates one of the
 * others.
 */
using Zentor.Design;
using Zentor.Game.Rules;
using UIType = Zentor.Game.Services.ZentorEventItemViewedArgs.UIType;

namespace Zentor.Game.Highlights;

/// <summary>Items that the player hasn't seen yet: on the warehouse's button, on the category, and on the item.</summary>
public sealed class ZHighlight_Hangar_Warehouse_New : ZHighlight
{
    public const string NODE_KEY_HANGAR_WAREHOUSE_ITEM_ID = "Hangar.Warehouse.New.Item.{0}";

    private const string Door = "Hangar.Warehouse", Page = "Hangar.Warehouse.New.{0}.Page",
        OtherItems = "Hangar.Warehouse.New.Item.Virtual";

    private readonly SeenRecord _atDoor = new("WarehouseNew_AllPreview"),
        _onShelf = new("WarehouseNew"), _onItem = new("WarehouseNew_Item");
    private readonly HashSet<string> _shelves = [];
    private CacheExecute _refresh = null!;

    protected override Task OnRegister()
    {
        List<long> owned = Owned();
        foreach (SeenRecord record in (SeenRecord[])[_atDoor, _onShelf, _onItem])
            record.Begin(owned);
        Count(Door, "", () => _atDoor.FindNew(Owned()).Count > 0);
        foreach (UIType page in Enum.GetValues<UIType>())
            Group(Key(Page, page.ToString()));
        // Shelves come from the whole item table, so a category has its node before the player
        // owns anything in it.
        foreach (IGrouping<(UIType Page, string Shelf), long> shelf in ZentorDocument.Instance!.Items
            .Where(row => IsItemCanBeShownInWarehouse(row.Value)).GroupBy(row => ShelfOf(row.Value), row => row.Key))
        {
            // A set, because the checker looks up new items in it at each count.
            HashSet<long> things = [.. shelf];
            _shelves.Add(shelf.Key.Shelf);
            Count(shelf.Key.Shelf, Key(Page, shelf.Key.Page.ToString()), () => _onShelf.FindNew(Owned()).Exists(things.Contains));
        }

        MarkItems(owned);
        // Must exist before the listener below is registered, which uses it without a null check.
        _refresh = new CacheExecute(UpdateItemStatus);
        Listen(EGameEvent.ITEM_ENTITY_CHANGED, () =>
        {
            _refresh.SetDirty(); // collected for one update, because a reward changes many items in one frame
            return _refresh.Check();
        });
        ListenToWindow(ZDefine.WINDOW_WAREHOUSE, opened: SeeAll, closed: SeeAll); // a dismantled aircraft leaves new things there
        Listen<ZentorEventItemViewedArgs>(EGameEvent.ITEM_VIEWED, OnEventItemViewed);
        return Task.CompletedTask;
    }

    private static bool IsItemCanBeShownInWarehouse(Item row) =>
        row.Type is ItemType.Components or ItemType.ComponentEnhancements || row.ShowInBackpack != ShowInBackpackType.NotShow;

    private static (UIType Page, string Shelf) ShelfOf(Item row) => row.Type switch
    {
        ItemType.Components => (UIType.Part, ShelfOf(UIType.Part, row.Series)),
        ItemType.ComponentEnhancements => (UIType.Equipment, ShelfOf(UIType.Equipment, row.Series)),
        _ => (UIType.Item, OtherItems),
    };

    /// <summary>
    /// Registration and OnEventItemViewed both build the key here, so that they meet at the same
    /// node. Page Part with series "A" gives "Hangar.Warehouse.New.Part.A"; page Item ignores the
    /// series.
    /// </summary>
    private static string ShelfOf(UIType page, string series) => page == UIType.Item ? OtherItems : $"Hangar.Warehouse.New.{page}.{series}";

    /// <summary>The items that the warehouse shows. A mark for any other would lead to nothing.</summary>
    private static List<long> Owned() => [.. ZUtility.GetOwnedItem()
        .Where(item => item.Count != 0 && IsItemCanBeShownInWarehouse(item.Design!)).Select(item => item.DesignID).Distinct()];

    private void SeeAll()
    {
        _atDoor.See(Owned());
        Notify(Door);
    }

    private Task UpdateItemStatus()
    {
        // This runs through _refresh, not straight from the event, so the state is checked here:
        // after unregistering, no nodes may be made again.
        if (IsRegistered)
        {
            MarkItems(Owned());
            foreach (string shelf in _shelves)
                Notify(shelf);
            Notify(Door);
        }

        return Task.CompletedTask;
    }

    private void MarkItems(List<long> owned)
    {
        // Items already seen get no node. The checker tests again at each count, because an item
        // can be seen or used up later; with 0 pieces left its mark goes out.
        foreach (long item in _onItem.FindNew(owned))
            Count(Key(NODE_KEY_HANGAR_WAREHOUSE_ITEM_ID, item), "",
                () => _onItem.IsNew(item) && ZItemManager.Instance.GetOwnedItemCount(item) > 0);
    }

    private void OnEventItemViewed(ZentorEventItemViewedArgs args)
    {
        List<long> seen = [.. args.ViewedItemIDList.Intersect(Owned())]; // a series also lists what the player doesn't have yet
        if (args.IsTitle)
        {
            _onShelf.See(seen);
            Notify(ShelfOf(args.Type, args.Series));
        }
        else
        {
            _onItem.See(seen, NODE_KEY_HANGAR_WAREHOUSE_ITEM_ID);
        }
    }
}
