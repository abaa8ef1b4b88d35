namespace Zentor.Game.Ui;

/// <summary>
/// Base of the items that cells show. Property setters assign through <see cref="Set"/>, and the cell is drawn again only when something
/// has changed.
/// </summary>
public class DirtyControlData
{
    public bool IsDirty { get; set; }

    public void Dirty() => IsDirty = true;

    public void UnDirty() => IsDirty = false;

    /// <summary>Called for a tap on the item's cell.</summary>
    public virtual void Tap() { }

    /// <summary>Called for a long press on the item's cell.</summary>
    public virtual void LongPress() { }

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        IsDirty = true;
    }
}
