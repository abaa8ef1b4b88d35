using System.Numerics;

namespace Zentor.Engine;

/// <summary>How a recycling view looks. Features derive from it to hold their list of items beside it.</summary>
public class ListParams
{
    /// <summary>An inactive object of the same template that is copied for each visible item.</summary>
    public SceneObject? Item { get; set; }

    /// <summary>The same as a template of its own.</summary>
    public Template? ItemTemplate { get; set; }

    /// <summary>0 for the item's own size.</summary>
    public Vector2 ItemSize { get; set; }

    public Vector2 Gap { get; set; }

    /// <summary>Left, bottom, right, top.</summary>
    public Vector4 Padding { get; set; }
}

/// <summary>The same for several items side by side.</summary>
public class GridParams : ListParams
{
    /// <summary>Cells in a row, or in a column of a view that scrolls sideways; 0 for as many as fit.</summary>
    public int PerGroup { get; set; }
}

/// <summary>A visible item's objects. They are used again for other items.</summary>
public class ViewsHolder
{
    public SceneObject Root { get; internal set; } = null!;

    public int ItemIndex { get; internal set; } = -1;

    /// <summary>Called once when the objects were made: look up here what binding needs.</summary>
    public virtual void CollectViews() { }

    /// <summary>The item's content changed its size.</summary>
    public virtual void MarkForRebuild() => UILayout.Mark(Root);
}

/// <summary>A cell of a grid.</summary>
public class CellViewsHolder : ViewsHolder
{
    public virtual RectTransform GetViews() => Root.Rect;
}

/// <summary>A row of cells, or a column of a view that scrolls sideways.</summary>
public sealed class GroupViewsHolder : ViewsHolder
{
    internal List<CellViewsHolder> Cells { get; } = [];
}
