/*
 * Looks up the item's component and layout groups in CollectViews, which throws when the root has
 * no such component.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>A list's item with the component that shows it.</summary>
public class ZTesselListItemViewsHolder<T> : CellViewsHolder where T : Component
{
    private List<UILayoutGroup>? _layouts;

    public T Item { get; private set; } = null!;

    public override void CollectViews()
    {
        base.CollectViews();
        Item = Root.Get<T>() ?? throw new InvalidOperationException($"{Root.Path} has no {typeof(T).Name}");
        _layouts = Root.AllBelow<UILayoutGroup>();
    }

    public override void MarkForRebuild()
    {
        base.MarkForRebuild();
        // Before CollectViews there are no groups yet, and only the base class marks.
        _layouts?.ForEach(layout => UILayout.Mark(layout.Object));
    }
}
