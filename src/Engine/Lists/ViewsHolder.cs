namespace Zentor.Engine;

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
