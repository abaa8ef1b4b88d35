namespace Zentor.Game.Ui;

/// <summary>
/// Base of what a cell shows. Setters assign through <see cref="Set"/>; the cell draws itself anew only when something
/// has changed since it last did.
/// </summary>
public class DirtyControlData
{
    public bool IsDirty { get; set; }

    public void Dirty() => IsDirty = true;

    public void UnDirty() => IsDirty = false;

    /// <summary>What a tap on its cell does.</summary>
    public virtual void Tap() { }

    /// <summary>What resting on its cell does.</summary>
    public virtual void LongPress() { }

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        IsDirty = true;
    }
}
