namespace Zentor.Engine;

/// <summary>A row of cells, or a column of a view that scrolls sideways.</summary>
public sealed class GroupViewsHolder : ViewsHolder
{
    internal List<CellViewsHolder> Cells { get; } = [];
}
