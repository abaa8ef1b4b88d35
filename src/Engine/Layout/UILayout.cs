using Zentor.Core;

namespace Zentor.Engine;

/// <summary>
/// Brings rows, columns, cells and fitted sizes up to date once a frame, and only those below or above which something
/// changed. First all widths, then all heights: wrapped text knows its height only once its width is settled.
/// </summary>
public static class UILayout
{
    /// <summary>Layouts that keep changing each other stop here and go on in the next frame.</summary>
    private const int MostRounds = 8;

    private static List<SceneObject> _dirty = [];
    private static List<SceneObject> _running = [];
    private static SceneObject? _current;

    /// <summary>Says that an object's wishes, size or place among its siblings changed.</summary>
    public static void Mark(SceneObject node)
    {
        SceneObject? top = node.LayoutParts > 0 ? node : null;
        for (SceneObject? at = node.Parent; at is { LayoutParts: > 0 }; at = at.Parent)
            top = at;
        if (top == null || top.LayoutDirty || top == _current)
            return;
        top.LayoutDirty = true;
        _dirty.Add(top);
    }

    /// <summary>Lays out an object and all below it now, for code that reads sizes right after changing something.</summary>
    public static void Rebuild(SceneObject node)
    {
        SceneObject? before = _current;
        _current = node;
        try
        {
            for (int axis = 0; axis < 2; axis++)
            {
                Measure(node, axis);
                Arrange(node, axis);
            }
        }
        finally
        {
            _current = before;
        }
    }

    /// <summary>Lays out all objects that changed since the last frame.</summary>
    internal static void Run()
    {
        for (int round = 0; round < MostRounds && _dirty.Count > 0; round++)
        {
            (_dirty, _running) = (_running, _dirty);
            foreach (SceneObject node in _running)
            {
                node.LayoutDirty = false;
                if (!node.ActiveInHierarchy)
                    continue;
                try
                {
                    Rebuild(node);
                }
                catch (Exception error)
                {
                    Log.Error(error, $"the layout of {node.Path}");
                }
            }

            _running.Clear();
        }
    }

    internal static void Join(SceneObject node)
    {
        node.LayoutParts++;
        Mark(node);
    }

    internal static void Leave(SceneObject node)
    {
        node.LayoutParts--;
        Mark(node);
    }

    /// <summary>For properties that a layout depends on.</summary>
    internal static void Set<T>(Component owner, ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (owner.Object != null)
            Mark(owner.Object);
    }

    internal static void Reset() => _dirty.Clear();

    private static void Measure(SceneObject node, int axis)
    {
        IReadOnlyList<SceneObject> children = node.Children;
        for (int i = 0; i < children.Count; i++)
            if (children[i] is { ActiveInHierarchy: true, LayoutParts: > 0 } child)
                Measure(child, axis);
        node.Get<SizeFitter>()?.Apply(axis);
    }

    private static void Arrange(SceneObject node, int axis)
    {
        if (node.Get<UILayoutGroup>() is { IsRunning: true } group)
            group.Arrange(axis);
        IReadOnlyList<SceneObject> children = node.Children;
        for (int i = 0; i < children.Count; i++)
            if (children[i] is { ActiveInHierarchy: true, LayoutParts: > 0 } child)
                Arrange(child, axis);
    }
}
