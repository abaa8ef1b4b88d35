using System.Numerics;

namespace Zentor.Engine;

/// <summary>A whole texture: a downloaded picture or what a camera sees.</summary>
public sealed class UIRawImage : UIGraphic
{
    private Texture? _texture;
    private Area _part = new(0, 0, 1, 1);

    public Texture? Texture
    {
        get => _texture;
        set => Set(ref _texture, value);
    }

    /// <summary>The part that is shown, as shares of the texture from its top left corner. Beyond 1 the picture repeats.</summary>
    public Area Part
    {
        get => _part;
        set => Set(ref _part, value);
    }

    protected internal override void Draw(UiPainter painter)
    {
        if (_texture is { IsDisposed: false })
            painter.Quad(_texture, Shade, Rect.Area, new Vector2(_part.Min.X, _part.Max.Y), new Vector2(_part.Max.X, _part.Min.Y), Shown);
    }
}
