using System.Numerics;

namespace Zentor.Engine;

public enum Align
{
    Left,
    Centre,
    Right,
}

public enum AlignY
{
    Top,
    Middle,
    Bottom,
}

/// <summary>A text with tags for colour and size. Names typed by players are shown with <see cref="Tags"/> off.</summary>
public sealed class UIText : UIGraphic, IContentSize
{
    /// <summary>From here on characters are Chinese and Japanese: all of one width, so evenly spaced on whole pixels too.</summary>
    private const int FirstWideCharacter = 0x2E80;

    /// <summary>What a line needs from the highest accent to the lowest tail, as a share of its size.</summary>
    private const float TallestLetters = 1.2f;

    /// <summary>A text that isn't centred gives up no more of its width for better lines.</summary>
    private const float NarrowestShare = 0.75f;

    private readonly TextLayout _layout = new();
    private string _text = "", _whole = "";
    private string _font = "small";
    private float _fontSize = 24;
    private float _lineHeight;
    private float _smallest;
    private bool _tags = true, _wrap = true, _paged;
    private int _page;
    private bool _dirty = true;
    private int _sizeVersion, _fontVersion;
    private float _shownSize;

    private long _textID;

    /// <summary>Texts let the pointer through: a wide one would cover its neighbours.</summary>
    public UIText() => Touch = false;

    public string Text
    {
        get => _text;
        set
        {
            _textID = 0;
            Change(ref _text, value ?? "");
        }
    }

    /// <summary>
    /// What the text will be, while <see cref="Text"/> is only its beginning: lines then break and stand
    /// as they will in the end. Empty when the text is complete.
    /// </summary>
    public string Whole
    {
        get => _whole;
        set => Change(ref _whole, value);
    }

    /// <summary>Shows the text with this id, also after a change of language. Setting <see cref="Text"/> resets it to 0.</summary>
    public long TextID
    {
        get => _textID;
        set
        {
            Text = Texts.Get(value);
            _textID = value;
        }
    }

    /// <summary>Name of a font family.</summary>
    public string Font
    {
        get => _font;
        set => Change(ref _font, value);
    }

    public float FontSize
    {
        get => _fontSize;
        set => Change(ref _fontSize, value);
    }

    /// <summary>When above 0, a text that doesn't fit is set smaller, down to this size.</summary>
    public float SmallestSize
    {
        get => _smallest;
        set => Change(ref _smallest, value);
    }

    /// <summary>The size with which it fits.</summary>
    public float ShownSize
    {
        get
        {
            _ = Layout; // finds it
            return _shownSize;
        }
    }

    /// <summary>From base line to base line as a share of the size; 0 for what the font says.</summary>
    public float LineHeight
    {
        get => _lineHeight;
        set => Change(ref _lineHeight, value);
    }

    /// <summary>Centred lines are made about equally long: a last word alone looks lost.</summary>
    public Align Align
    {
        get;
        set => Change(ref field, value);
    }

    public AlignY AlignY
    {
        get;
        set => Set(ref field, value);
    } = AlignY.Middle;

    public bool Wrap
    {
        get => _wrap;
        set => Change(ref _wrap, value);
    }

    /// <summary>Where lines break in a row or column that is as wide as its content; 0 for nowhere.</summary>
    public float Widest
    {
        get;
        set => Change(ref field, value);
    }

    public bool Tags
    {
        get => _tags;
        set => Change(ref _tags, value);
    }

    /// <summary>Capitals, as on titles and buttons.</summary>
    public bool Capitals
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>Colour of a shade 2 units below the characters; clear for none.</summary>
    public Colour Shadow
    {
        get;
        set => Set(ref field, value);
    } = Colour.Clear;

    /// <summary>
    /// Size of each character by its index, 1 being full size: for texts that appear letter by letter. Characters grow from their
    /// middles. Call <see cref="UiChanges.Mark()"/> when the results change.
    /// </summary>
    public Func<int, float>? Growth { get; set; }

    /// <summary>Shows only as many lines as the rectangle holds, and the rest on further pages.</summary>
    public bool Paged
    {
        get => _paged;
        set => Change(ref _paged, value);
    }

    /// <summary>From 0.</summary>
    public int Page
    {
        get => _page;
        set => Set(ref _page, value);
    }

    public int PageCount => !_paged ? 1 : Math.Max(1, (Layout.Lines.Count + LinesOnPage - 1) / LinesOnPage);

    /// <summary>Lines and characters in their places, right for the present text and rectangle.</summary>
    public TextLayout Layout
    {
        get
        {
            Vector2 size = Rect.Size;
            if (_dirty || _sizeVersion != Rect.SizeVersion || _fontVersion != Fonts.Version)
            {
                _dirty = false;
                _sizeVersion = Rect.SizeVersion;
                _fontVersion = Fonts.Version;
                _shownSize = _fontSize;
                LayOut(_layout, _wrap ? size.X : float.PositiveInfinity);
                while (_smallest > 0 && _shownSize > _smallest && (_layout.Size.X > size.X + 0.1f || LettersHeight > size.Y + 0.1f))
                {
                    _shownSize = MathF.Max(_smallest, MathF.Floor(_shownSize * 0.95f));
                    LayOut(_layout, _wrap ? size.X : float.PositiveInfinity);
                }

                if (_wrap && _layout.Lines.Count is > 1 and < 6 and var lines)
                {
                    bool isCentred = Align == Align.Centre && !_paged;
                    if (isCentred)
                        Balance(size.X, lines);
                    if (_layout.TornLines > 0)
                        KeepPhrases(isCentred ? _layout.Size.X : size.X, isCentred ? size.X : size.X * NarrowestShare, lines);
                }
            }

            return _layout;
        }
    }

    /// <summary>First and last character of a page as indexes into the text.</summary>
    public (int First, int Last) RangeOfPage(int page)
    {
        (int first, int last) = LinesOf(page);
        if (last <= first || Layout.Glyphs.Count == 0)
            return (0, -1);
        int end = Layout.Lines[last - 1].Last;
        return (Layout.Glyphs[Math.Min(Layout.Lines[first].First, Layout.Glyphs.Count - 1)].Source,
            end == 0 ? -1 : Layout.Glyphs[end - 1].Source);
    }

    /// <summary>The id of the link at a point of the screen.</summary>
    public string? LinkAt(Vector2 screenPoint)
    {
        Vector2 point = Rect.ScreenToLocal(screenPoint);
        (int first, int last) = LinesOf(_page);
        for (int l = first; l < last; l++)
        {
            TextLine line = Layout.Lines[l];
            Vector2 start = StartOf(line, first, last);
            if (point.Y > start.Y || point.Y < start.Y - line.Height)
                continue;
            for (int i = line.First; i < line.Last; i++)
                if (_layout.Glyphs[i] is { Link: >= 0 } glyph && point.X >= start.X + glyph.X
                    && point.X < start.X + glyph.X + glyph.Advance)
                {
                    return _layout.Links[glyph.Link];
                }
        }

        return null;
    }

    float IContentSize.ContentWidth
    {
        get
        {
            _shownSize = _fontSize;
            LayOut(_layout, Widest > 0 ? Widest : float.PositiveInfinity);
            _dirty = true;
            return _layout.Size.X;
        }
    }

    float IContentSize.ContentHeight => Layout.Size.Y;

    protected internal override void Draw(UiPainter painter)
    {
        if (_text.Length == 0)
            return;
        TextLayout layout = Layout;
        Colour colour = Shown;
        (int first, int last) = LinesOf(_page);
        float pixels = painter.PixelsPerUnit, scale = painter.Scale * pixels;
        // A text that grows or shrinks a little is stretched: drawing its characters in each new size costs far more.
        float drawnScale = pixels * Step(painter.Scale);
        for (int l = first; l < last; l++)
        {
            TextLine line = layout.Lines[l];
            Vector2 start = StartOf(line, first, last);
            for (int i = line.First; i < line.Last; i++)
            {
                TextGlyph glyph = layout.Glyphs[i];
                float grown = Growth?.Invoke(i) ?? 1;
                if (glyph.Face == null || grown <= 0 || _whole.Length > 0 && glyph.Source >= _text.Length)
                    continue;
                float baseLine = start.Y - line.Height / 2 - line.Capital / 2;
                Colour own = glyph.Colour is { } tag ? (tag * Tint).Faded(colour.A) : colour;
                var pen = new Vector2(start.X + glyph.X, baseLine);
                if (Shadow.A > 0)
                    Draw(painter, glyph, pen - new Vector2(0, 2), scale, drawnScale, Shadow.Faded(own.A), grown);
                Draw(painter, glyph, pen, scale, drawnScale, own, grown);
            }
        }
    }

    private static void Draw(UiPainter painter, in TextGlyph glyph, Vector2 pen, float scale, float drawnScale, Colour colour, float grown)
    {
        int size = Math.Max(4, (int)(glyph.Size * drawnScale * 4 + 0.5f));
        if (grown == 1 && painter.IsUpright && MathF.Abs(scale - drawnScale) < 0.001f)
        {
            // Pixel for pixel: sharp. Letters stand on quarters of a pixel, or small texts would look unevenly spaced.
            Vector2 at = painter.ToScreen(pen) * painter.PixelsPerUnit;
            int quarters = glyph.Code < FirstWideCharacter ? (int)MathF.Round(at.X * 4) : (int)MathF.Round(at.X) * 4;
            if (GlyphAtlas.Find(glyph.Face!, glyph.Code, size, quarters & 3) is not { } exact)
                return;
            at = new Vector2(quarters >> 2, MathF.Round(at.Y)) + exact.Offset;
            painter.ScreenQuad(exact.Texture, at / painter.PixelsPerUnit,
                (at + exact.Size) / painter.PixelsPerUnit, exact.UvMin, exact.UvMax, colour);
            return;
        }

        if (GlyphAtlas.Find(glyph.Face!, glyph.Code, size) is not { } sprite)
            return;
        Vector2 full = sprite.Size / drawnScale;
        painter.Quad(sprite.Texture, UiShade.Plain,
            new Area(pen + sprite.Offset / drawnScale + full * (1 - grown) / 2, full * grown), sprite.UvMin, sprite.UvMax, colour);
    }

    private static float Step(float scale) =>
        scale is > 0.8f and < 1.3f ? 1 : MathF.Pow(2, MathF.Round(MathF.Log2(MathF.Max(scale, 0.05f)) * 2) / 2);

    /// <summary>Without what the distance of the lines leaves free above the first and below the last one.</summary>
    private float LettersHeight => _layout.Size.Y - MathF.Max(0, _layout.Lines[^1].Height - TallestLetters * _shownSize);

    private int LinesOnPage => Math.Max(1, (int)((Rect.Height + 0.5f) / (Layout.Lines.Count > 0 ? Layout.Lines[0].Height : 1)));

    private (int First, int Last) LinesOf(int page)
    {
        int lines = Layout.Lines.Count;
        if (!_paged)
            return (0, lines);
        int first = Math.Clamp(page, 0, PageCount - 1) * LinesOnPage;
        return (first, Math.Min(first + LinesOnPage, lines));
    }

    /// <summary>Where a line's left end meets its top, in the rectangle's coordinates.</summary>
    private Vector2 StartOf(TextLine line, int first, int last)
    {
        Area area = Rect.Area;
        float top = _layout.Lines[first].Top, height = _layout.Lines[last - 1].Top + _layout.Lines[last - 1].Height - top;
        float x = Align switch { Align.Left => area.Min.X, Align.Right => area.Max.X - line.Width, _ => area.Centre.X - line.Width / 2 };
        float y = AlignY switch { AlignY.Top => area.Max.Y, AlignY.Bottom => area.Min.Y + height, _ => area.Centre.Y + height / 2 };
        return new Vector2(x, y - (line.Top - top));
    }

    /// <summary>Looks for the narrowest width that needs no more lines.</summary>
    private void Balance(float width, int lines)
    {
        float low = width / 2, high = width;
        bool cutsWords = _layout.CutsWords;
        while (high - low > 8)
        {
            float middle = (low + high) / 2;
            LayOut(_layout, middle);
            if (_layout.Lines.Count > lines || _layout.Size.X > middle || _layout.CutsWords != cutsWords)
                low = middle;
            else
                high = middle;
        }

        LayOut(_layout, high);
    }

    /// <summary>
    /// Looks for the nearest width between two that tears fewer phrases apart and needs no more lines.
    /// Where none helps, lines may end early.
    /// Wider lines may always do so: otherwise a single word or character could be left for the last one.
    /// </summary>
    private void KeepPhrases(float from, float to, int lines)
    {
        bool widens = to > from;
        float best = from, step = _shownSize / 2 * MathF.Sign(to - from);
        int torn = _layout.TornLines;
        for (float width = from + step; torn > 0 && (to - width) * step >= 0 && step != 0; width += step)
        {
            LayOut(_layout, width, endsEarly: widens);
            if (_layout.Lines.Count <= lines && _layout.TornLines < torn)
            {
                best = width;
                torn = _layout.TornLines;
            }
        }

        if (torn > 0)
        {
            LayOut(_layout, MathF.Max(from, to), endsEarly: true);
            if (_layout.Lines.Count <= lines && _layout.TornLines < torn)
                return;
        }

        LayOut(_layout, best, endsEarly: widens && best > from);
    }

    private void LayOut(TextLayout layout, float width, bool endsEarly = false) =>
        layout.Set(_whole.Length > 0 ? _whole : _text, _tags, Capitals, Fonts.Get(_font), _shownSize, _lineHeight, width, endsEarly);

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        _dirty = true;
        UiChanges.Mark();
        if (Object != null)
            UILayout.Mark(Object);
    }
}
