using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The one list of pilots that all windows show. They build the items; it orders, numbers and shows them.</summary>
public sealed partial class UIPilotTesselGridAdapter : ZTesselGridAdapter<ZPilotGridItemData, UIPilotTesselItem>
{
    public enum SortType
    {
        None = 0,
        Level = 1,
        Rarity = 2,
        Star = 3,
        Type = 4,
        TotalDPS = 5,
    }

    public SortType CurSortType { get; private set; }

    /// <summary>Those who compare equal keep their order.</summary>
    public void Sort(SortType sortType, bool isAscending, bool doRefresh)
    {
        CurSortType = sortType;
        ZPilotGridItemData[] sorted = [.. Data.Order(GetSortMethod(sortType, isAscending))];
        for (int i = 0; i < sorted.Length; i++)
        {
            Data[i] = sorted[i];
            sorted[i].Index = i;
        }

        if (doRefresh)
            Refresh();
    }

    protected override void Bind(UIPilotTesselItem cell, ZPilotGridItemData item)
    {
        cell.SortType = CurSortType; // decides what the card shows
        base.Bind(cell, item);
    }
}
