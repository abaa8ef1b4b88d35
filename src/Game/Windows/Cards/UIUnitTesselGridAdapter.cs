using Zentor.Design;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// Base of the grids for aircraft and pilots in all windows. The window creates the items; the grid sorts, numbers and shows them.
/// </summary>
public abstract class UIUnitTesselGridAdapter<TData, TCell, TSort> : ZTesselGridAdapter<TData, TCell>
    where TData : ZUnitGridItemData<TData>
    where TCell : UIUnitTesselItem<TData, TSort>
    where TSort : struct, Enum
{
    public TSort CurSortType { get; private set; }

    /// <summary>Sorts the items. Equal ones keep their order.</summary>
    public void Sort(TSort sortType, bool isAscending, bool doRefresh)
    {
        CurSortType = sortType;
        TData[] sorted = [.. Data.Order(new SortMethod(FirstMethodOf(sortType), DefaultMethods, isAscending))];
        for (int i = 0; i < sorted.Length; i++)
        {
            Data[i] = sorted[i];
            sorted[i].Index = i;
        }

        if (doRefresh)
            Refresh();
    }

    /// <summary>The first comparison for a sort order. Null keeps the items as they are.</summary>
    protected abstract Comparison<TData>? FirstMethodOf(TSort sortType);

    /// <summary>Further comparisons, used one after the other for items that are equal.</summary>
    protected abstract Comparison<TData>[] DefaultMethods { get; }

    protected override void Bind(TCell cell, TData item)
    {
        cell.SortType = CurSortType; // decides which value the card shows
        base.Bind(cell, item);
    }

    protected static int GetTypeScore(AirplaneLabel label) => label switch
    {
        AirplaneLabel.Gun => 5,
        AirplaneLabel.Rocket => 4,
        AirplaneLabel.Missile => 3,
        AirplaneLabel.Armor => 2,
        AirplaneLabel.Speed => 1,
        _ => 0,
    };

    /// <summary>In both directions the empty cell is first and items that can't be chosen are last.</summary>
    private sealed class SortMethod(Comparison<TData>? first, Comparison<TData>[] others, bool isAscending) : IComparer<TData>
    {
        public int Compare(TData? x, TData? y)
        {
            if (x!.IsEmpty || y!.IsEmpty)
                return y!.IsEmpty.CompareTo(x.IsEmpty);
            if (x.IsLast != y.IsLast)
                return x.IsLast ? 1 : -1;
            if (first == null)
                return 0;
            int result = first(x, y);
            for (int i = 0; result == 0 && i < others.Length; i++)
                result = others[i](x, y);
            return isAscending ? result : -result;
        }
    }
}
