using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

public sealed class ZChapterGridItemParams : ZTesselGridItemParams<ZChapterGridItemData>;

/// <summary>The list of chapters. Whoever fills it changes the records and lets it refresh.</summary>
public sealed class UIChapterTesselGridAdapter : GridAdapter<ZChapterGridItemParams, ZTesselGridItemViewsHolder<UIChapterTesselGridItem>>
{
    public void SetNewData(List<ZChapterGridItemData> list) => Parameters.Data = list;

    public void Add(ZChapterGridItemData? item)
    {
        if (item != null)
            Parameters.Data.Add(item);
    }

    public void ResetItems() => ResetItems(Parameters.Data.Count);

    public void ClearItems()
    {
        Parameters.Data.Clear();
        ResetItems();
    }

    /// <summary>A finger that starts sideways means something else than the list.</summary>
    public override void OnBeginDrag(PointerEvent pointer)
    {
        Vector2 way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        if (way.X <= way.Y)
            base.OnBeginDrag(pointer);
    }

    protected override void UpdateCellViewsHolder(ZTesselGridItemViewsHolder<UIChapterTesselGridItem> cell)
    {
        cell.Item.Assign(Parameters.Data[cell.ItemIndex]);
        cell.Root.Name = $"Item_{cell.ItemIndex}";
    }

    protected override void UpdateViewsHolder(GroupViewsHolder group) => group.Root.Name = $"Group_{group.ItemIndex}";
}
