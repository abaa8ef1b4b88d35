/*
 * Adds a node's own count, held behind _callControl, to the counts of its children, which get
 * theirs the same way. SetDirty touches only this node; parents need no flag of their own for it,
 * because Check asks the children each time. AddChild and RemoveChild change _parent and _children
 * together, so the links agree in both directions.
 */
using Zentor.Core;

namespace Zentor.Game.Highlights;

/// <summary>A node of the tree of badges. It counts its own news and those of all nodes below.</summary>
public sealed partial class Highlight(string key, Func<Task<int>>? checker)
{
    private readonly List<Highlight> _children = [];
    private Highlight? _parent;
    private CacheExecute<int>? _callControl = new(checker);
    /// <summary>
    /// Set by a failed count and cleared by the next good one, so that a node that keeps failing
    /// doesn't log each time.
    /// </summary>
    private bool _failed;

    public string Key { get; } = key;

    public Highlight Root => _parent?.Root ?? this;

    public void AddChild(Highlight child)
    {
        // A node has one parent at most. Left in the former list, it would be counted under both.
        if (child._parent is { } before)
        {
            Log.Warning($"[HighlightManager] Moving node from: {before.Key} to {Key}");
            before._children.Remove(child);
        }

        child._parent = this;
        _children.Add(child);
    }

    public void RemoveChild(Highlight child)
    {
        if (child._parent != this)
        {
            Log.Error($"[HighlightManager] Parent of {child.Key} is not match {Key}");
            return;
        }

        child._parent = null;
        _children.Remove(child);
    }

    /// <summary>Removes the node. A count that is running still ends with a result.</summary>
    public void Destroy()
    {
        _parent?.RemoveChild(this);
        // From here on SetDirty does nothing and a new CheckSelf gives 0.
        _callControl = null;
    }

    /// <param name="parent">The parent; null for a root.</param>
    public void SetParent(Highlight? parent)
    {
        if (parent != null)
        {
            parent.AddChild(this);
        }
        else if (_parent is { } before)
        {
            Log.Warning($"[HighlightManager] Moving node from: {before.Key} to {Key}");
            before.RemoveChild(this);
        }
    }

    public void SetDirty() => _callControl?.SetDirty();

    /// <summary>The node's own count. After an error it keeps the last number, so that the parents can still add up.</summary>
    public async Task<int> CheckSelf()
    {
        // The local copy outlives Destroy, which may clear the field during the await, so Last can
        // still be read afterwards.
        if (_callControl is not { } control)
            return 0;
        try
        {
            int count = await control.Check();
            _failed = false;
            return count;
        }
        catch (Exception error)
        {
            if (!_failed && error is not OperationCanceledException)
                Log.Warning($"[HighlightManager] {Key} can't be counted: {error}");
            _failed = true;
            return control.Last;
        }
    }

    public async Task<int> CheckChildren() =>
        _children.Count == 0 ? 0 : (await Task.WhenAll(_children.Select(child => child.Check()))).Sum();

    /// <summary>
    /// An own count of 1 and children with 2 and 3 give 6.
    /// </summary>
    public async Task<int> Check() => await CheckSelf() + await CheckChildren();

    /// <summary>
    /// The walk starts at the node itself, so a node also counts as below itself.
    /// </summary>
    private bool IsBelow(Highlight node)
    {
        for (Highlight? at = this; at != null; at = at._parent)
            if (at == node)
                return true;
        return false;
    }

    /// <summary>
    /// Serves a key that is registered again: the node object stays, and with it its children. A
    /// null parent makes it a root.
    /// </summary>
    private void Replace(Func<Task<int>>? checker, Highlight? parent)
    {
        if (_callControl is { } control && !control.MethodEqual(checker))
        {
            control.SetMethod(checker);
            Log.Warning($"[HighlightManager] Trying to replace checker: {Key}");
        }

        // Without this return, the same parent would remove and add the node again and log a move.
        if (_parent == parent)
            return;
        SetParent(parent);
        Log.Warning($"[HighlightManager] Trying to replace parent: {Key}");
    }
}
