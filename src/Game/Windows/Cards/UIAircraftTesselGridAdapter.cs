using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The one list of aircraft that all windows show. They build the items; it orders, numbers and shows them.</summary>
public sealed partial class UIAircraftTesselGridAdapter : ZTesselGridAdapter<ZAircraftGridItemData, UIAircraftTesselItem>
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

    public SortType CurSortType { get; private set; }

    public void Sort(SortType sortType, bool isAscending, bool doRefresh)
    {
        CurSortType = sortType;
        Data.Sort(GetSortMethod(sortType, isAscending));
        for (int i = 0; i < Data.Count; i++)
            Data[i].Index = i;
        if (doRefresh)
            Refresh();
    }

    protected override void Bind(UIAircraftTesselItem cell, ZAircraftGridItemData item)
    {
        cell.SortType = CurSortType; // decides what the card shows
        base.Bind(cell, item);
    }
}
