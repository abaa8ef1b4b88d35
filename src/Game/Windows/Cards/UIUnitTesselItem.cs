using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A cell of a grid with aircraft or pilots.</summary>
public abstract class UIUnitTesselItem<TData, TSort> : ZTesselItem<TData>
    where TData : ZUnitGridItemData<TData>
    where TSort : struct, Enum
{
    [FromTemplate(Optional = true)] private readonly SceneObject? _away = null;

    /// <summary>How the grid is sorted.</summary>
    public TSort SortType { get; set; }

    protected override void Show(TData item) => _away?.SetActive(item.IsAway);
}
