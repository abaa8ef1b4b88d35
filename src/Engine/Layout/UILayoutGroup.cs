using System.Numerics;

namespace Zentor.Engine;

/// <summary>Places its object's children. Inactive ones take no room.</summary>
public abstract class UILayoutGroup : Component, IContentSize
{
    private Vector4 _padding;
    private Vector2 _gap;
    private Align _align;
    private AlignY _alignY;

    /// <summary>Left, bottom, right, top.</summary>
    public Vector4 Padding
    {
        get => _padding;
        set => UILayout.Set(this, ref _padding, value);
    }

    /// <summary>Between neighbours, sideways and downwards.</summary>
    public Vector2 Gap
    {
        get => _gap;
        set => UILayout.Set(this, ref _gap, value);
    }

    /// <summary>Where the children stand when there is room to spare.</summary>
    public Align Align
    {
        get => _align;
        set => UILayout.Set(this, ref _align, value);
    }

    public AlignY AlignY
    {
        get => _alignY;
        set => UILayout.Set(this, ref _alignY, value);
    }

    public float ContentWidth => Measure(0) + _padding.X + _padding.Z;

    public float ContentHeight => Measure(1) + _padding.Y + _padding.W;

    protected override void OnEnabled() => UILayout.Join(Object);

    protected override void OnDisabled() => UILayout.Leave(Object);

    /// <summary>The length that the children need, without padding.</summary>
    protected abstract float Measure(int axis);

    protected internal abstract void Arrange(int axis);

    /// <summary>The room inside the padding.</summary>
    protected float Inner(int axis) => Rect.Size.Along(axis) - (axis == 0 ? _padding.X + _padding.Z : _padding.Y + _padding.W);

    protected static bool Counts(SceneObject child, out LayoutElement? element)
    {
        element = child.Get<LayoutElement>() is { IsRunning: true } found ? found : null;
        return child.ActiveSelf && child.Transform is RectTransform && element is not { Ignore: true };
    }

    /// <summary>The room that a child asks for. A child that grows asks only for its content's.</summary>
    protected static float Wish(SceneObject child, LayoutElement? element, int axis)
    {
        if (element == null)
            return child.Rect.Size.Along(axis);
        float wish = element.Preferred.Along(axis);
        if (wish < 0 && element.Grow.Along(axis) > 0)
            wish = Math.Max(SizeFitter.ContentOf(child, axis), 0);
        return MathF.Max(wish < 0 ? child.Rect.Size.Along(axis) : wish, element.Min.Along(axis));
    }

    /// <param name="start">From the padding's left or upper edge.</param>
    protected void Place(RectTransform child, int axis, float start, float size)
    {
        if (child.AnchorMin.Along(axis) != child.AnchorMax.Along(axis))
        {
            child.AnchorMin = child.AnchorMin.With(axis, 0.5f);
            child.AnchorMax = child.AnchorMax.With(axis, 0.5f);
        }

        if (MathF.Abs(child.Size.Along(axis) - size) > 0.01f)
            child.Size = child.Size.With(axis, size);
        Area area = Rect.Area;
        float low = axis == 0 ? area.Min.X + _padding.X + start : area.Max.Y - _padding.W - start - size;
        child.LocalPosition = child.LocalPosition.With(axis, low + size * child.Pivot.Along(axis));
    }
}
