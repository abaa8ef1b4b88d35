/*
 * Shows the items the player owns, other than components and their upgrades, in a block for each
 * kind, and opens the window to sell the selected one. Refresh rebuilds the blocks from a table of
 * the design data that is made once, and records the shown items in _viewedItemIDList. That list
 * is reported as a title when the blocks are filled, and as seen when the page is disabled.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>The page of all other items, sorted by kind.</summary>
public sealed class UIWarehouseItemPage : IUIWarehousePageBase
{
    [FromTemplate] private readonly UIButton _btnSell = null!;
    [FromTemplate] private readonly UIItemInfo _uiItemInfo = null!;
    [FromTemplate] private readonly UIScrollView _scrollRect = null!;
    [FromTemplate] private readonly SceneObject _goCategoryRoot = null!;

    /// <summary>Inactive sample of a kind.</summary>
    [FromTemplate] private readonly UIItemCategoryItem _uiCategoryRes = null!;

    private readonly List<SceneObject> _goCategoryList = [];
    private readonly List<long> _viewedItemIDList = [];
    /// <summary>
    /// Made at the first Refresh and then kept; it holds design data only, so the owned amounts are
    /// read anew at each Refresh.
    /// </summary>
    private (ShowInBackpackType Kind, long[] Items)[]? _itemTable;
    private long _selectedItemDesignID;

    protected override void OnCreated()
    {
        _btnSell.Click.Add(() => ZUtility.Open<UIWarehouseItemConfirmWindow>(window => window.Assign(_selectedItemDesignID)));
        FollowItems(Refresh);
    }

    protected override Task OnLoad()
    {
        Warehouse.ShowOnStand(null);
        Refresh();
        _scrollRect.VerticalPosition = 1; // the list may have been scrolled last time
        return Wait.NextFrame(Disabled);
    }

    protected override void OnDisabled() => SendItemViewedEvent(isTitle: false);

    /// <summary>
    /// Kinds with a higher Order come first, and a kind without items keeps an empty array.
    /// </summary>
    private static (ShowInBackpackType, long[])[] ItemParsing() =>
    [
        .. Enum.GetValues<ShowInBackpackType>().Where(kind => kind != ShowInBackpackType.NotShow)
            .OrderByDescending(kind => ZContentManager.Assets.GetItemSorting((int)kind).Order)
            .Select(kind => (kind, ZentorDocument.Instance!.Items
                .Where(row => row.Value.ShowInBackpack == kind
                    && row.Value.Type is not (ItemType.Components or ItemType.ComponentEnhancements))
                .Select(row => row.Key).ToArray())),
    ];

    private void Refresh()
    {
        _goCategoryList.ForEach(old => old.Destroy());
        _goCategoryList.Clear();
        _viewedItemIDList.Clear();
        foreach ((ShowInBackpackType kind, long[] items) in _itemTable ??= ItemParsing())
        {
            SceneObject made = _uiCategoryRes.Object.Copy(_goCategoryRoot);
            made.SetActive(true);
            UIItemCategoryItem block = made.Get<UIItemCategoryItem>()!;
            block.SetTitle(ZContentManager.Assets.GetItemSorting((int)kind).Name);
            block.SetItemOnClickAction(OnItemClicked);
            // Items the player has run out of are left out, but the kind's block with its title
            // stays.
            foreach (long item in items.Where(item => ZItemManager.Instance.GetOwnedItemCount(item) > 0))
            {
                block.AddItem(item);
                _viewedItemIDList.Add(item);
            }

            _goCategoryList.Add(made);
        }

        UILayout.Rebuild(_goCategoryRoot);
        SendItemViewedEvent(isTitle: true);
        // 0 stands for no selection; an item that has just been sold out would otherwise stay
        // selected.
        OnItemClicked(0);
    }

    private void OnItemClicked(long itemDesignID)
    {
        _selectedItemDesignID = itemDesignID;
        _uiItemInfo.Assign(itemDesignID);
        UIChosenSign.Choose(_goCategoryRoot, itemDesignID);
        // Selling needs at least one owned item and a price above 0. An ID without design data
        // gives null, and null > 0 is false.
        _btnSell.Interactable = ZItemManager.Instance.GetOwnedItemCount(itemDesignID) > 0
            && ZentorDocument.Instance!.Items.GetValueOrDefault(itemDesignID)?.SellingPrice > 0;
    }

    private void SendItemViewedEvent(bool isTitle)
    {
        if (_viewedItemIDList.Count == 0 || !GameEventManager.HasInstance()) // the manager may be gone when the program ends
            return;
        new ZentorEventItemViewedArgs([.. _viewedItemIDList], ZentorEventItemViewedArgs.UIType.Item, isTitle, "").SendEvent();
        // Emptied after the report as seen so that it isn't sent again; the title report keeps it
        // for that one.
        if (!isTitle)
            _viewedItemIDList.Clear();
    }
}
