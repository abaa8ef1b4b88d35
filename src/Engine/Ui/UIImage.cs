using System.Numerics;

namespace Zentor.Engine;

/// <summary>From which side a partly filled image is filled.</summary>
public enum FillFrom
{
    Left,
    Right,
    Bottom,
    Top,

    /// <summary>Clockwise from the top, like a clock's hand.</summary>
    Round,
}

/// <summary>
/// A sprite, or plain colour without one. A sprite with borders keeps its corners when it is stretched.
/// </summary>
public class UIImage : UIGraphic
{
    private Sprite? _sprite;
    private Sprite? _override;
    private float _fill = 1;

    public Sprite? Sprite
    {
        get => _sprite;
        set => Set(ref _sprite, value);
    }

    /// <summary>Shown in the sprite's place while it is set.</summary>
    public Sprite? OverrideSprite
    {
        get => _override;
        set => Set(ref _override, value);
    }

    /// <summary>The sprite for the present state of the control on this object.</summary>
    internal Sprite? StateSprite
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Light added to the picture: the mouse is over it.</summary>
    internal float Light
    {
        get;
        set => Set(ref field, value);
    }

    public Sprite? ShownSprite => _override ?? StateSprite ?? _sprite;

    /// <summary>The share that is seen, 0 to 1.</summary>
    public float FillAmount
    {
        get => _fill;
        set => Set(ref _fill, value > 0 ? MathF.Min(value, 1) : 0); // "not a number" counts as 0
    }

    public FillFrom FillFrom
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Fits the picture into the rectangle without changing its shape.</summary>
    public bool KeepShape
    {
        get;
        set => Set(ref field, value);
    }

    public bool FlipX
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>How many times the picture stands side by side and above itself.</summary>
    public Vector2 Tiling
    {
        get;
        set => Set(ref field, value);
    } = Vector2.One;

    /// <summary>By how much of itself the picture is moved to the left and down. What leaves on one side comes in on the other.</summary>
    public Vector2 TilingOffset
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Gives the rectangle the size at which the sprite was drawn.</summary>
    public void SetNativeSize()
    {
        if (ShownSprite is { } sprite)
            Rect.Size = sprite.Size;
    }

    protected internal override void Draw(UiPainter painter)
    {
        Area area = Rect.Area;
        Colour colour = Shown;
        if (_fill <= 0 || area.IsEmpty || colour.A <= 0)
            return;
        Sprite? sprite = ShownSprite;
        if (sprite != null && KeepShape && sprite.Size is { X: > 0, Y: > 0 } size)
        {
            Vector2 fitted = size * MathF.Min(area.Width / size.X, area.Height / size.Y);
            area = new Area(area.Centre - fitted / 2, fitted);
        }

        if (Tiling != Vector2.One || TilingOffset != Vector2.Zero)
        {
            DrawTiles(painter, sprite, area, colour);
            return;
        }

        painter.Window = _fill >= 1 || FillFrom == FillFrom.Round ? null : Filled(area);
        if (_fill < 1 && FillFrom == FillFrom.Round)
            painter.Sector(sprite, Shade, area, _fill, colour);
        else
            painter.Sprite(sprite, Shade, area, colour, FlipX);
        if (Light > 0)
            painter.Sprite(sprite, UiShade.Glow, area, colour.Faded(Light), FlipX);
        painter.Window = null;
    }

    private void DrawTiles(UiPainter painter, Sprite? sprite, Area area, Colour colour)
    {
        const float MostTiles = 64; // in each direction
        Vector2 tiles = Vector2.Clamp(Tiling, new Vector2(0.01f), new Vector2(MostTiles));
        Vector2 size = area.Size / tiles, offset = TilingOffset - new Vector2(MathF.Floor(TilingOffset.X), MathF.Floor(TilingOffset.Y));
        painter.Window = _fill >= 1 ? area : Filled(area);
        for (float y = -offset.Y; y < tiles.Y; y++)
            for (float x = -offset.X; x < tiles.X; x++)
                painter.Sprite(sprite, Shade, new Area(area.Min + new Vector2(x, y) * size, size), colour, FlipX);
        painter.Window = null;
    }

    private Area Filled(Area area) => FillFrom switch
    {
        FillFrom.Left => new Area(area.Min, new Vector2(area.Width * _fill, area.Height)),
        FillFrom.Right => new Area(new Vector2(area.Max.X - area.Width * _fill, area.Min.Y), new Vector2(area.Width * _fill, area.Height)),
        FillFrom.Bottom => new Area(area.Min, new Vector2(area.Width, area.Height * _fill)),
        _ => new Area(new Vector2(area.Min.X, area.Max.Y - area.Height * _fill), new Vector2(area.Width, area.Height * _fill)),
    };
}
