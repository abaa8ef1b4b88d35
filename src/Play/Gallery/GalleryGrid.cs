using Zentor.Engine;

namespace Zentor.Play;

public sealed class GalleryCell : CellViewsHolder
{
    public UIText Count { get; private set; } = null!;

    public override void CollectViews() => Count = Root.GetBelow<UIText>(includeInactive: true)!;
}

/// <summary>Ten thousand cells, of which a few dozen exist.</summary>
public sealed class GalleryGrid : GridAdapter<GridParams, GalleryCell>
{
    protected override void OnInitialized() => ResetItems(10_000);

    protected override void UpdateCellViewsHolder(GalleryCell cell)
    {
        cell.Root.Name = $"Item_{cell.ItemIndex}";
        cell.Count.Text = (cell.ItemIndex + 1).ToString();
    }
}
