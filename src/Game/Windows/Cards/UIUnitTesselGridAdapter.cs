using Zentor.Design;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A list of aircraft or pilots that all windows show. They build the items; it orders, numbers and shows them.</summary>
public abstract class UIUnitTesselGridAdapter<TData, TCell, TSort> : ZTesselGridAdapter<TData, TCell>
    where TData : ZUnitGridItemData<TData>
    where TCell : UIUnitTesselItem<TData, TSort>
    where TSort : struct, Enum
{
    public TSort CurSortType { get; private set; }

    /// <summary>Those that compare equal keep their order.</summary>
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

    /// <summary>What decides before all others. Without it the order stays as it was.</summary>
    protected abstract Comparison<TData>? FirstMethodOf(TSort sortType);

    /// <summary>They decide one after the other between those that are alike by then.</summary>
    protected abstract Comparison<TData>[] DefaultMethods { get; }

    protected override void Bind(TCell cell, TData item)
    {
        cell.SortType = CurSortType; // decides what the card shows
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

    /// <summary>Whichever way it sorts, the empty cell leads and those that can't be taken trail.</summary>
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
