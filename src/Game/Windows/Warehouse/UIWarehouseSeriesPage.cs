/*
 * Switches between a list of aircraft series and the items of the selected one; derived pages
 * choose the item type and fill the rows in ShowDetail. OnLoad builds the series from the design
 * data once and opens the list. Moves between the two go through ToPage, which sets _pageType and
 * calls Refresh to show the matching root. Refresh also reports items: as a title when a series
 * opens, and as seen when the player returns to the list, while OnDisabled does the latter on
 * leaving the page.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// Base of pages whose items belong to series of aircraft: first the list of series, then the items of the selected one. When the player
/// goes on, it sends an event with the items that were seen.
/// </summary>
public abstract class UIWarehouseSeriesPage : IUIWarehousePageBase
{
    public enum PageType
    {
        Category = 0,
        Detail = 1,
    }

    /// <summary>A series with its items.</summary>
    protected sealed class SeriesContent(string name, long order, IReadOnlyList<KeyValuePair<long, Item>> items)
    {
        public string SeriesName => name;

        public IReadOnlyList<KeyValuePair<long, Item>> Items => items;

        /// <summary>Sort order among the series of which the player has items, and among the others.</summary>
        public long Order => order;

        /// <summary>
        /// Counted anew at each call, since the owned amounts change while the series stay the
        /// same.
        /// </summary>
        public int GetTotalItemCount() => items.Sum(item => ZItemManager.Instance.GetOwnedItemCount(item.Key));
    }

    [FromTemplate] private readonly SceneObject _goCategoryRoot = null!;
    [FromTemplate] private readonly SceneObject _goDetailRoot = null!;
    [FromTemplate] private readonly UIButton _btnSell = null!;
    [FromTemplate] private readonly UIButton _btnBack = null!;
    [FromTemplate] private readonly SceneObject _goCategoryItemRoot = null!;

    /// <summary>Inactive sample of a series.</summary>
    [FromTemplate] private readonly UIAircraftCategoryItem _uiCategoryItemRes = null!;

    [FromTemplate] private readonly UIText _textDetailTitle = null!;
    [FromTemplate] private readonly UIScrollView _scrollRect = null!;
    [FromTemplate] private readonly UIItemInfo _uiItemInfo = null!;

    private readonly List<UIAircraftCategoryItem> _uiCategoryItemList = [];
    /// <summary>
    /// Null until the first OnLoad, then kept for the life of the page.
    /// </summary>
    private SeriesContent[]? _seriesList;
    /// <summary>
    /// Stays set after the return to the list, because the event sent then still needs the series'
    /// name.
    /// </summary>
    private SeriesContent? _selectedCategory;
    private PageType _pageType;
    private long _selectedItemDesignID;
    /// <summary>
    /// Items of the opened series that haven't been reported as seen yet.
    /// </summary>
    private List<long> _viewedItemIDList = [];

    protected abstract ItemType Type { get; }

    /// <summary>Page of the badges. It is also used for the names of the series' nodes.</summary>
    protected abstract ZentorEventItemViewedArgs.UIType ViewedType { get; }

    protected abstract long DetailTitle { get; }

    /// <summary>
    /// True means that the step back was handled here; false leaves it to the caller.
    /// </summary>
    public override bool GoBack()
    {
        if (_pageType == PageType.Category)
            return false;
        ToPage(PageType.Category);
        return true;
    }

    public void ToPage(PageType pType)
    {
        _pageType = pType;
        Refresh();
    }

    public void EquipmentItemOnClick(long itemDesignID)
    {
        _selectedItemDesignID = itemDesignID;
        _uiItemInfo.Assign(itemDesignID);
        UIChosenSign.Choose(_goDetailRoot, itemDesignID);
        _btnSell.Interactable = ZItemManager.Instance.GetOwnedItemCount(itemDesignID) > 0
            && ZentorDocument.Instance!.Items.GetValueOrDefault(itemDesignID)?.SellingPrice > 0;
    }

    protected override void OnCreated()
    {
        _btnSell.Click.Add(() => ZUtility.Open<UIWarehouseItemConfirmWindow>(window => window.Assign(_selectedItemDesignID)));
        _btnBack.Click.Add(() => ToPage(PageType.Category));
        FollowItems(() =>
        {
            // Items may change before the first OnLoad, when ShowCategories has no series to show.
            if (_seriesList != null)
                Refresh();
        });
    }

    protected override Task OnLoad()
    {
        Warehouse.ShowOnStand(null);
        // The group's first item gives the sort order, even if HasPlace then drops that item.
        // Sorting by ID matters to derived pages, which take the last match and so get the highest
        // ID.
        _seriesList ??= [.. ZentorDocument.Instance!.Items.Where(row => row.Value.Type == Type && HasSeries(row.Key, row.Value))
            .GroupBy(row => row.Value.Series)
            .Select(series => new SeriesContent(series.Key, series.First().Key,
                [.. series.Where(row => HasPlace(row.Key, row.Value)).OrderBy(row => row.Key)]))];
        ToPage(PageType.Category);
        return Wait.NextFrame(Disabled);
    }

    protected override void OnDisabled()
    {
        Warehouse.ShowClose(true); // the next page may have no button to go back
        SendItemViewedEvent(isTitle: false);
    }

    /// <summary>Fills the rows for a series.</summary>
    protected abstract void ShowDetail(SeriesContent series);

    private static bool HasSeries(long id, Item item)
    {
        if (item.Series.Length == 0)
            Log.Error($"Null 'Series' in item ID {id}");
        return item.Series.Length > 0;
    }

    /// <summary>Whether a row of the series' list shows the item.</summary>
    private static bool HasPlace(long id, Item item)
    {
        // Categories from engine to missile are accepted, both ends included. Rarity matters only
        // for components, whose rows have a slot for each rarity; upgrade items are placed by
        // version and category instead.
        if (item.WeaponCategory is < WeaponCategory.Engine or > WeaponCategory.Missile)
            Log.Error($"Invalid 'Weapon Category' {item.WeaponCategory} in item ID {id}");
        else if (item.Type == ItemType.Components && item.Rarity is < Rarity.Common or > Rarity.Epic)
            Log.Error($"Invalid 'Rarity' {item.Rarity} in item ID {id}");
        else
            return true;
        return false;
    }

    private void Refresh()
    {
        // Without a selected series the list is shown, even if the detail page was asked for.
        bool isDetail = _pageType == PageType.Detail && _selectedCategory != null;
        _goCategoryRoot.SetActive(!isDetail);
        _goDetailRoot.SetActive(isDetail);
        Warehouse.ShowClose(!isDetail);
        if (isDetail)
        {
            _textDetailTitle.Text = LocalizationManager.Format(DetailTitle, ZUtility.GetSeriesTitle(_selectedCategory!.SeriesName));
            // Clears the selection, so that the sell button doesn't refer to an item of the series
            // shown before.
            EquipmentItemOnClick(0);
            ShowDetail(_selectedCategory);
            _viewedItemIDList = [.. _selectedCategory.Items.Select(item => item.Key)];
            SendItemViewedEvent(isTitle: true);
        }
        else
        {
            ShowCategories();
            // Sends nothing if no series was open, as there are no viewed items then.
            SendItemViewedEvent(isTitle: false);
        }
    }

    private void ShowCategories()
    {
        // Owned series come first, then the order decides: orders 10, 20 and 30 with items owned
        // in 20 and 30 give 20, 30, 10.
        SeriesContent[] sorted = [.. _seriesList!.Select(series => (series, Owned: series.GetTotalItemCount() > 0))
            .OrderByDescending(one => one.Owned).ThenBy(one => one.series.Order).Select(one => one.series)];
        for (int i = 0; i < sorted.Length; i++)
        {
            // Cells are added on demand and reused. None has to be hidden, because the number of
            // series doesn't change once the list is built.
            if (i == _uiCategoryItemList.Count)
                _uiCategoryItemList.Add(_uiCategoryItemRes.Copy(_goCategoryItemRoot));
            SeriesContent series = sorted[i];
            UIAircraftCategoryItem cell = _uiCategoryItemList[i];
            int total = series.GetTotalItemCount();
            cell.Object.SetActive(true);
            cell.Object.Name = $"Category_{series.SeriesName}";
            // The cell may have shown another series before; its old handler would run as well and
            // open that one, too.
            cell.Btn.Click.Clear();
            cell.Btn.Click.Add(() =>
            {
                _selectedCategory = series;
                ToPage(PageType.Detail);
                _scrollRect.VerticalPosition = 1; // another series may have been scrolled
            });
            cell.ActivateSelectFrame(false);
            cell.ShowWhiteOrGray(total > 0);
            cell.SetSeriesName(series.SeriesName);
            cell.SetTitle(ZUtility.GetSeriesTitle(series.SeriesName));
            cell.ShowOwnedInfo(total > 0, total);
            cell.UIHighlightNew?.Assign($"Hangar.Warehouse.New.{ViewedType}.{series.SeriesName}");
        }
    }

    /// <param name="isTitle">True when only the series was opened, false when its items were seen, too.</param>
    private void SendItemViewedEvent(bool isTitle)
    {
        if (_viewedItemIDList.Count == 0 || !GameEventManager.HasInstance()) // the manager may be gone when the program ends
            return;
        new ZentorEventItemViewedArgs([.. _viewedItemIDList], ViewedType, isTitle, _selectedCategory?.SeriesName ?? "").SendEvent();
        // Emptied once seen, so leaving the page after going back to the list doesn't report the
        // items again.
        if (!isTitle)
            _viewedItemIDList.Clear();
    }
}
