using System.Numerics;

namespace Zentor.Engine;

/// <summary>
/// Makes its object as wide or high as its content. The edge on which the object hangs stays where it is; one that
/// hangs on its parent's middle grows about its pivot.
/// </summary>
public sealed class SizeFitter : Component
{
    public bool Width
    {
        get;
        set => UILayout.Set(this, ref field, value);
    }

    public bool Height
    {
        get;
        set => UILayout.Set(this, ref field, value);
    }

    /// <summary>Wider content wraps; 0 for no limit.</summary>
    public float WidestWidth { get; set; }

    protected override void OnEnabled() => UILayout.Join(Object);

    protected override void OnDisabled() => UILayout.Leave(Object);

    internal void Apply(int axis)
    {
        if (!(axis == 0 ? Width : Height))
            return;
        float size = ContentOf(Object, axis);
        if (size < 0)
            return;
        if (axis == 0 && WidestWidth > 0)
            size = MathF.Min(size, WidestWidth);
        size = MathF.Ceiling(size);
        Vector2 old = Rect.Size;
        if (MathF.Abs(old.Along(axis) - size) < 0.01f)
            return;
        float anchor = Rect.AnchorMin.Along(axis);
        bool hangs = Rect.Pivot.Along(axis) == 0.5f && anchor == Rect.AnchorMax.Along(axis) && anchor is 0 or 1;
        Vector2 position = Rect.AnchoredPosition;
        if (hangs)
            position = position.With(axis, position.Along(axis) + (size - old.Along(axis)) * (0.5f - anchor));
        Rect.Size = old.With(axis, size);
        Rect.AnchoredPosition = position;
    }

    /// <summary>Below 0 for an object without content of its own.</summary>
    internal static float ContentOf(SceneObject node, int axis)
    {
        float size = -1;
        for (int i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is IContentSize content && node.Components[i].IsRunning)
                size = MathF.Max(size, axis == 0 ? content.ContentWidth : content.ContentHeight);
        return size;
    }
}
