using System.Numerics;

namespace Zentor.Engine;

/// <summary>A drawn character.</summary>
/// <param name="Offset">From the pen to the lower left corner, in pixels.</param>
internal sealed record GlyphSprite(Texture Texture, Vector2 Size, Vector2 Offset, Vector2 UvMin, Vector2 UvMax);

/// <summary>Characters are drawn when they are first seen, at the size at which they are seen, and kept in shared textures.</summary>
internal static class GlyphAtlas
{
    private const int Side = 1024;

    /// <summary>
    /// Above this many pages the next frame begins with an empty atlas, so that sizes no longer shown don't fill the memory. A
    /// single frame may use more.
    /// </summary>
    private const int MostPages = 12;

    /// <summary>
    /// What comes after these pages isn't drawn. No honest text needs as many, but a server's letter can hold thousands of characters, each
    /// as large as the window.
    /// </summary>
    private const int MostInAPicture = 64;

    private static readonly Dictionary<(FontFace Face, int Code, int Size, int Shift), GlyphSprite?> _sprites = new(1024);
    private static readonly GlyphRasteriser _rasteriser = new();
    private static readonly List<Texture> _pages = [];
    private static int _x, _y, _rowHeight;
    private static bool _hasOldFonts;

    /// <summary>Empties the atlas if it is full. Only between two frames: quads of a frame refer to its pages.</summary>
    public static void BeginPicture()
    {
        if (_pages.Count <= MostPages && !_hasOldFonts)
            return;
        _hasOldFonts = false;
        _sprites.Clear();
        foreach (Texture page in _pages)
            page.Dispose();
        _pages.Clear();
    }

    /// <summary>Empties the atlas before the next frame. Its characters would keep the old fonts in memory, some 20 MB each time.</summary>
    public static void ForgetFonts() => _hasOldFonts = true;

    /// <param name="pixels">Size of the em square in quarter pixels.</param>
    /// <param name="shift">By how many quarters of a pixel it stands right of a whole one.</param>
    public static GlyphSprite? Find(FontFace face, int code, int pixels, int shift = 0)
    {
        if (Graphics.Device == null)
            return null;
        if (_sprites.TryGetValue((face, code, pixels, shift), out GlyphSprite? sprite))
            return sprite;
        if (_pages.Count > MostInAPicture)
            return null;
        // Draw all ten digits with the first one: a running counter would otherwise stop at each new digit.
        if (code is >= '0' and <= '9')
            for (int digit = '0'; digit <= '9'; digit++)
                if (digit != code)
                    Draw(face, digit, pixels, shift);
        return Draw(face, code, pixels, shift);
    }

    private static GlyphSprite? Draw(FontFace face, int code, int pixels, int shift) =>
        _sprites[(face, code, pixels, shift)] = _rasteriser.Draw(face, code, pixels / 4f, shift / 4f) is { } picture ? Add(picture) : null;

    private static GlyphSprite? Add(GlyphPicture picture)
    {
        if (picture.Width + 2 > Side || picture.Height + 2 > Side)
            return null;
        if (_x + picture.Width + 1 > Side)
        {
            _x = 0;
            _y += _rowHeight + 1;
            _rowHeight = 0;
        }

        if (_pages.Count == 0 || _y + picture.Height + 1 > Side)
        {
            _pages.Add(new Texture(Side, Side, new byte[Side * Side]) { IsInk = true });
            _x = _y = _rowHeight = 0;
        }

        Texture page = _pages[^1];
        byte[] pixels = page.Pixels!;
        ReadOnlySpan<byte> coverage = picture.Coverage.Span;
        for (int row = 0; row < picture.Height; row++)
            coverage.Slice(row * picture.Width, picture.Width).CopyTo(pixels.AsSpan((_y + row) * Side + _x));
        page.Touch(_y, _y + picture.Height);
        var sprite = new GlyphSprite(page, new Vector2(picture.Width, picture.Height),
            new Vector2(picture.Left, picture.Top - picture.Height),
            new Vector2(_x, _y + picture.Height) / Side, new Vector2(_x + picture.Width, _y) / Side);
        _x += picture.Width + 1;
        _rowHeight = Math.Max(_rowHeight, picture.Height);
        return sprite;
    }
}
