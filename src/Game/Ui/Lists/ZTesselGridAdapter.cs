using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// Base of the grids in all windows. The window creates the items, sets them by <see cref="SetNewData"/> and calls
/// <see cref="ResetItems()"/>; later it changes items and calls <see cref="RefreshItems"/>.
/// </summary>
public abstract partial class ZTesselGridAdapter<TData, TCell>
    : GridAdapter<ZTesselGridItemParams<TData>, ZTesselGridItemViewsHolder<TCell>>
    where TData : DirtyControlData
    where TCell : ZTesselItem<TData>
{
    // Names of the cells, by which guides and scripts find them.
    private static readonly NumberTexts _itemNames = new("Item_{0}"), _groupNames = new("Group_{0}");

    public List<TData> Data => Parameters.Data;

    /// <summary>Sets the items. The list isn't copied.</summary>
    public void SetNewData(List<TData> list) => Parameters.Data = list;

    public void Add(TData? item)
    {
        if (item != null)
            Parameters.Data.Add(item);
    }

    /// <summary>Removes an item. The cells follow with <see cref="ResetItems()"/>.</summary>
    public void Remove(int index) => Parameters.Data.RemoveAt(index);

    public void ClearData() => Parameters.Data.Clear();

    public void ClearItems()
    {
        ClearData();
        ResetItems();
    }

    public void ResetItems() => ResetItems(Parameters.Data.Count);

    /// <summary>Draws the visible cells whose items have changed.</summary>
    public void RefreshItems()
    {
        for (int i = 0; VisibleAt(i) is ZTesselGridItemViewsHolder<TCell> cell; i++)
            cell.Item.Refresh();
    }

    /// <summary>Shows an item in a cell, which may have shown another one before.</summary>
    protected virtual void Bind(TCell cell, TData item) => cell.Assign(item);

    protected sealed override void UpdateCellViewsHolder(ZTesselGridItemViewsHolder<TCell> cell)
    {
        cell.Root.Name = _itemNames[cell.ItemIndex];
        Bind(cell.Item, Parameters.Data[cell.ItemIndex]);
    }

    protected sealed override void UpdateViewsHolder(GroupViewsHolder group) => group.Root.Name = _groupNames[group.ItemIndex];
}
