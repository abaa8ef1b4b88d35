namespace Zentor.Engine;

/// <summary>
/// Lifts an object with all that is below it above everything of a lower order. Objects without one are drawn in tree
/// order at 0.
/// </summary>
public sealed class Canvas : Component
{
    private int _order;

    public int Order
    {
        get => _order;
        set
        {
            _order = value;
            UiChanges.Mark();
        }
    }

    /// <summary>The top of the tree that an object is part of.</summary>
    public static RectTransform RootOf(Component component)
    {
        SceneObject at = component.Object;
        while (at.Parent is { Transform: RectTransform } parent)
            at = parent;
        return at.Rect;
    }
}
