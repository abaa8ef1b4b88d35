using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

public sealed class ZAircraftGridItemParams : ZTesselGridItemParams<ZAircraftGridItemData>;

/// <summary>The one list of aircraft that all windows show. They build the items; it orders, numbers and shows them.</summary>
public sealed partial class UIAircraftTesselGridAdapter : GridAdapter<ZAircraftGridItemParams, ZTesselGridItemViewsHolder<UIAircraftTesselItem>>
{
    public enum SortType
    {
        None = 0,
        UpgradedCount = 1,
        Star = 2,
        Tier = 3,
        Type = 4,
        TotalDPS = 5,
        Armor = 6,
        Favorite = 7,
        Speed = 8,
    }

    private SortType _sortType;
    private bool _isAscending;

    public SortType CurSortType => _sortType;

    /// <summary>Where a cell stands when it is in the middle, as a share of the view's width.</summary>
    public float MovingToCenterOffset => (Rect.Width - Parameters.ItemSize.X) * 0.5f / Rect.Width;

    public void SetNewData(List<ZAircraftGridItemData> list) => Parameters.Data = list;

    public void Add(ZAircraftGridItemData? item)
    {
        if (item != null)
            Parameters.Data.Add(item);
    }

    public void ClearData() => Parameters.Data.Clear();

    public void ClearItems()
    {
        ClearData();
        ResetItems();
    }

    public void ResetItems() => ResetItems(Parameters.Data.Count);

    public void Sort(SortType sortType, bool isAscending, bool doRefresh)
    {
        (_sortType, _isAscending) = (sortType, isAscending);
        List<ZAircraftGridItemData> items = Parameters.Data;
        items.Sort(GetSortMethod(sortType, isAscending));
        for (int i = 0; i < items.Count; i++)
            items[i].Index = i;
        if (doRefresh)
            Refresh();
    }

    protected override void UpdateCellViewsHolder(ZTesselGridItemViewsHolder<UIAircraftTesselItem> cell)
    {
        cell.Item.Assign(Parameters.Data[cell.ItemIndex], CurSortType);
        cell.Root.Name = $"Item_{cell.ItemIndex}";
    }

    protected override void UpdateViewsHolder(GroupViewsHolder group) => group.Root.Name = $"Group_{group.ItemIndex}";
}
