/*
 * Ties a grid cell to the component below its root that draws the item, looked up when the views
 * are collected.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>A grid's cell with the component that shows its item.</summary>
public class ZTesselGridItemViewsHolder<T> : CellViewsHolder where T : Component
{
    public T Item { get; private set; } = null!;

    public override void CollectViews()
    {
        base.CollectViews();
        // Inactive objects are searched too; a cell without the component throws here, before an
        // item is bound to it.
        Item = Root.GetBelow<T>(includeInactive: true) ?? throw new InvalidOperationException($"{Root.Path} has no {typeof(T).Name}");
    }

    /// <summary>
    /// Without a child named "Views", the root itself serves.
    /// </summary>
    public override RectTransform GetViews() => Root.Find("Views")?.Rect ?? Root.Rect;
}
