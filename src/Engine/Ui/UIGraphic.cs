using System.Numerics;

namespace Zentor.Engine;

/// <summary>
/// A graphic that an object of the interface shows in its rectangle. An object may have several; they are drawn in their order.
/// </summary>
public abstract class UIGraphic : Component
{
    private Colour _colour = Colour.White;
    private Colour _tint = Colour.White;
    private UiShade _shade;

    public Colour Colour
    {
        get => _colour;
        set => Set(ref _colour, value);
    }

    /// <summary>
    /// A second factor beside the widget's own colour: states of buttons and effects write here and leave the colour alone.
    /// </summary>
    public Colour Tint
    {
        get => _tint;
        set => Set(ref _tint, value);
    }

    /// <summary>Stands in for the colour while a control above is disabled.</summary>
    internal Colour? StateColour
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>
    /// Stands in for the colour for as long as it is set, on a disabled control as well: a price that the player can't pay stays red there.
    /// </summary>
    public Colour? Warning
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>All factors together.</summary>
    protected Colour Shown => ((Warning ?? StateColour)?.WithAlpha(_colour.A) ?? _colour) * _tint;

    public float Alpha
    {
        get => _colour.A;
        set => Colour = _colour.WithAlpha(value);
    }

    /// <summary>Plain, grey or glowing.</summary>
    public UiShade Shade
    {
        get => _shade;
        set => Set(ref _shade, value);
    }

    /// <summary>Whether the rectangle catches the pointer. Otherwise the pointer reaches the graphic below.</summary>
    public bool Touch
    {
        get;
        set => Set(ref field, value);
    } = true;

    /// <summary>How far beyond the rectangle the pointer still counts as on it.</summary>
    public float TouchMargin { get; set; }

    public virtual bool IsHit(Vector2 screenPoint)
    {
        Area area = TouchMargin == 0 ? Rect.Area : Rect.Area.Grown(TouchMargin);
        return area.Contains(Rect.ScreenToLocal(screenPoint));
    }

    protected internal abstract void Draw(UiPainter painter);

    protected override void OnEnabled() => UiChanges.Mark();

    protected override void OnDisabled() => UiChanges.Mark();

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        UiChanges.Mark();
    }
}
