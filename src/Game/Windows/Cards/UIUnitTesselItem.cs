using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A cell of a grid with aircraft or pilots.</summary>
public abstract class UIUnitTesselItem<TData, TSort> : ZTesselItem<TData>
    where TData : ZUnitGridItemData<TData>
    where TSort : struct, Enum
{
    /// <summary>How the grid is sorted.</summary>
    public TSort SortType { get; set; }
}
