using System.Globalization;
using System.Numerics;
using System.Text;

namespace Zentor.Engine;

/// <summary>A character in its place.</summary>
/// <param name="Source">Index in the text that was given, tags counted.</param>
/// <param name="X">From the line's start.</param>
/// <param name="Face">Null for a space or a character that no font has.</param>
/// <param name="Link">Index into the layout's links, or -1.</param>
public readonly record struct TextGlyph(int Source, int Code, float X, float Advance, FontFace? Face, float Size, Colour? Colour, int Link);

/// <param name="Top">From the top of the text down.</param>
/// <param name="Last">Index after the last glyph.</param>
/// <param name="Capital">Height of the line's capital letters, which stand in its middle.</param>
public readonly record struct TextLine(int First, int Last, float Width, float Top, float Height, float Capital);

/// <summary>
/// Breaks a text into lines and measures it, without any device. Tags: color=#rrggbb, size=30 or 1.5em or 150%,
/// mspace=0.6em (equal widths), link=id, br. Whatever else stands in angle brackets is text.
/// </summary>
public sealed class TextLayout
{
    private struct Format
    {
        public float Size;
        public float Mono;
        public Colour? Colour;
        public int Link;
    }

    // A line may not begin with the first nor end with the second.
    private const string Closing = "，。、！？；：）》」』】”’…％·・‧,.!?;:)%";
    private const string Opening = "（《「『【“‘(";

    // Half of the room that a Chinese mark takes is empty. Between two marks that would tear a hole into the line,
    // beside quotation marks and brackets at its ends it would shift the line.
    private const string Brackets = "（）《》「」『』【】“”‘’";
    private const string Marks = Brackets + "，。、！？；：";

    /// <summary>
    /// Between a Chinese character and a figure or a Latin letter, and on both sides of a slash between figures, as a share of the size:
    /// the same whether a space was written there or not.
    /// </summary>
    private const float MixedGap = 0.2f;

    /// <summary>Of a folder or file, on any system. Longer words are no paths, and searching them would take seconds.</summary>
    private const int LongestName = 255;

    private readonly List<TextGlyph> _glyphs = [];
    private readonly List<TextLine> _lines = [];
    private readonly List<string> _links = [];
    private readonly List<(char Tag, Format Before)> _open = [];
    private readonly HashSet<int> _withinWords = [];
    private (string Text, bool Tags) _searched = ("", false);
    private (int First, int End) _letter;
    private bool _capitals;

    public IReadOnlyList<TextGlyph> Glyphs => _glyphs;

    public IReadOnlyList<TextLine> Lines => _lines;

    public IReadOnlyList<string> Links => _links;

    public Vector2 Size { get; private set; }

    /// <summary>Whether a word was too long for a line of its own.</summary>
    public bool CutsWords { get; private set; }

    /// <summary>
    /// How many lines end within a word, or between two Chinese characters that may be one: readers prefer the next comma.
    /// </summary>
    public int TornLines { get; private set; }

    /// <param name="width">Where lines break; infinity for none.</param>
    /// <param name="endsEarly">A line ends with its last phrase, if that leaves it at least half as wide,
    /// or at a gap between Chinese words.</param>
    public void Set(
        string text, bool tags, bool capitals, FontFamily font, float size, float lineHeight, float width, bool endsEarly = false)
    {
        _capitals = capitals;
        _glyphs.Clear();
        _lines.Clear();
        _links.Clear();
        _open.Clear();
        Read(text, tags, font, size);
        // The words are the same at any width, and whoever looks for the best one lays out a text many times.
        if (width < float.PositiveInfinity && (!ReferenceEquals(_searched.Text, text) || _searched.Tags != tags))
        {
            _searched = (text, tags);
            FindWords();
        }

        Break(width, size, lineHeight > 0 ? lineHeight : font.LineHeight, endsEarly);
    }

    private void Read(string text, bool tags, FontFamily font, float size)
    {
        var format = new Format { Size = size, Link = -1 };
        _letter = default;
        for (int i = 0; i < text.Length;)
        {
            if (tags && text[i] == '<' && text.IndexOf('>', i) is var end and > 0
                && Tag(text.AsSpan(i + 1, end - i - 1), i, size, ref format))
            {
                i = end + 1;
                continue;
            }

            Rune.DecodeFromUtf16(text.AsSpan(i), out Rune rune, out int length);
            int code = rune.Value == '\t' ? ' ' : _capitals ? Rune.ToUpperInvariant(rune).Value : rune.Value;
            if (code == '\n')
                _glyphs.Add(new TextGlyph(i, '\n', 0, 0, null, format.Size, null, -1));
            else if (code >= ' ' && code is not (0x200B or 0xFEFF or 0xFE0F))
                Add(font, code, text, i, format);
            i += length;
        }
    }

    private void Add(FontFamily font, int code, string text, int source, Format format)
    {
        FamilyFace? face = font.Find(code) ?? (code == ' ' ? null : font.Find('?'));
        if (face != null && !face.Face.Has(code))
        {
            if (IsWithinLetter(text, source))
                return; // one question mark for a letter, whatever accents it bears
            code = '?';
        }

        float size = format.Size * (face?.Scale ?? 1);
        float advance = format.Mono > 0 ? format.Mono : (face?.Face.Advance(code) ?? 0.5f) * size;
        if (code == ' ' && _glyphs.Count > 1 && _glyphs[^1].Code == '/' && _glyphs[^2].Code != ' ')
            advance = 0; // no space after a slash that has none before it
        var glyph = new TextGlyph(source, code, 0, advance, code == ' ' ? null : face?.Face, size, format.Colour, format.Link);
        if (_glyphs.Count > 0 && _glyphs[^1] is var before && Is(Marks, before.Code)
            && Is(Marks, code) && EmptyBeside(before).Right + EmptyBeside(glyph).Left > 0.6f)
        {
            _glyphs[^1] = before with { Advance = before.Advance - before.Size / 2 };
        }

        if (format.Mono <= 0)
            KeepMixedGap(glyph);
        _glyphs.Add(glyph);
    }

    /// <summary>Whether the letter has begun before this character, as people count letters.</summary>
    private bool IsWithinLetter(string text, int at)
    {
        while (_letter.End <= at)
            _letter = (_letter.End, _letter.End + StringInfo.GetNextTextElementLength(text, _letter.End));
        return _letter.First < at;
    }

    /// <summary>Makes this room before the next glyph comes.</summary>
    private void KeepMixedGap(TextGlyph next)
    {
        int last = _glyphs.Count - 1;
        bool isSpace = last > 0 && _glyphs[last].Code == ' ';
        if (last < 0 || !IsMixed(_glyphs[isSpace ? last - 1 : last].Code, next.Code) || !isSpace && IsPath(last))
            return;
        TextGlyph before = _glyphs[last];
        _glyphs[last] = before with { Advance = (isSpace ? 0 : before.Advance) + before.Size * MixedGap };
    }

    /// <summary>Whether this belongs to the path of a folder: its word begins with a slash, or has had another one.</summary>
    private bool IsPath(int last)
    {
        int i = last - 1;
        while (i >= 0 && last - i <= LongestName && _glyphs[i].Code is not (' ' or '\n' or '/'))
            i--;
        return i < 0 ? _glyphs[0].Code == '/' : _glyphs[i].Code == '/' || _glyphs[i + 1].Code == '/';
    }

    /// <summary>
    /// Finds the places where a line may not end, as they are within a Chinese word or before 的, which belongs to the word before it.
    /// </summary>
    private void FindWords()
    {
        _withinWords.Clear();
        Span<char> ahead = stackalloc char[4];
        for (int i = 0; i < _glyphs.Count;)
        {
            int count = 0;
            while (count < ahead.Length && i + count < _glyphs.Count && IsCharacter(_glyphs[i + count].Code))
                ahead[count] = (char)_glyphs[i + count++].Code;
            int length = ChineseWords.LengthAt(ahead[..count]);
            for (int within = 1; within < length; within++)
                _withinWords.Add(i + within);
            if (length == 1 && _glyphs[i].Code == '的')
                _withinWords.Add(i);
            i += length;
        }
    }

    private bool Tag(ReadOnlySpan<char> tag, int at, float baseSize, ref Format format)
    {
        if (tag is "br")
        {
            _glyphs.Add(new TextGlyph(at, '\n', 0, 0, null, format.Size, null, -1));
            return true;
        }

        if (tag.Length > 1 && tag[0] == '/')
        {
            char kind = Kind(tag[1..]);
            int open = _open.FindLastIndex(entry => entry.Tag == kind);
            if (kind == ' ' || open < 0)
                return kind != ' ';
            Format before = _open[open].Before;
            _open.RemoveAt(open);
            switch (kind)
            {
                case 'c': format.Colour = before.Colour; break;
                case 's': format.Size = before.Size; break;
                case 'm': format.Mono = before.Mono; break;
                case 'l': format.Link = before.Link; break;
            }

            return true;
        }

        int equals = tag.IndexOf('=');
        if (equals < 1)
            return false;
        char name = Kind(tag[..equals]);
        ReadOnlySpan<char> value = tag[(equals + 1)..].Trim('"');
        Format old = format;
        switch (name)
        {
            case 'c' when Colour.TryParse(value.ToString(), out Colour colour):
                format.Colour = colour;
                break;
            case 's' when Length(value, baseSize, out float size) && size > 0:
                format.Size = size;
                break;
            case 'm' when Length(value, format.Size, out float mono):
                format.Mono = mono;
                break;
            case 'l':
                format.Link = _links.Count;
                _links.Add(value.ToString());
                break;
            default:
                return false;
        }

        _open.Add((name, old));
        return true;
    }

    private static char Kind(ReadOnlySpan<char> name) =>
        name switch { "color" => 'c', "size" => 's', "mspace" => 'm', "link" => 'l', _ => ' ' };

    private static bool Length(ReadOnlySpan<char> text, float em, out float length)
    {
        float unit = 1;
        if (text.EndsWith("em"))
        {
            text = text[..^2];
            unit = em;
        }
        else if (text.EndsWith("%"))
        {
            text = text[..^1];
            unit = em / 100;
        }

        bool valid = float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out length);
        length *= unit;
        return valid && length is >= 0 and < 1000;
    }

    private void Break(float width, float size, float lineHeight, bool endsEarly)
    {
        float top = 0, widest = 0, x = 0;
        int first = 0, lastBreak = -1;
        CutsWords = false;
        TornLines = 0;
        for (int i = 0; i < _glyphs.Count; i++)
        {
            TextGlyph glyph = _glyphs[i];
            if (glyph.Code == '\n')
            {
                End(i);
                first = i + 1;
                continue;
            }

            if (i > first && MayBreak(_glyphs[i - 1].Code, glyph.Code) && !IsMeasure(i)
                && !_withinWords.Contains(i) && !IsCrumb(first, i) && !(endsEarly && IsBetterEnd(lastBreak, i)))
            {
                lastBreak = i;
            }

            if (x + glyph.Advance - Overhang(glyph) > width + 0.01f && glyph.Code != ' ' && i > first)
            {
                int cut = lastBreak > first ? lastBreak : i;
                CutsWords |= lastBreak <= first;
                if (lastBreak <= first || IsWithinPhrase(cut))
                    TornLines++;
                End(cut);
                first = cut;
                i = cut - 1;
                continue;
            }

            if (i == first && Is(Brackets, glyph.Code) && EmptyBeside(glyph).Left > 0.45f)
                x = -glyph.Size / 2;
            _glyphs[i] = glyph with { X = x };
            x += glyph.Advance;
        }

        End(_glyphs.Count);
        Size = new Vector2(widest, top);

        bool IsBetterEnd(int early, int late) =>
            early > first && _glyphs[early].X >= width / (IsGap(early) ? 4 : 2) && IsWithinPhrase(late) && !IsWithinPhrase(early);

        void End(int last)
        {
            float lineWidth = 0, largest = 0, capital = 0;
            for (int i = first; i < last; i++)
            {
                if (_glyphs[i].Code != ' ')
                    lineWidth = _glyphs[i].X + _glyphs[i].Advance - (i == last - 1 ? Overhang(_glyphs[i]) : 0);
                largest = MathF.Max(largest, _glyphs[i].Size);
                capital = MathF.Max(capital, (_glyphs[i].Face?.CapHeight ?? 0) * _glyphs[i].Size);
            }

            if (largest <= 0)
                largest = size;
            // Smaller Chinese characters keep the distance of the lines that the size asks for.
            float height = MathF.Max(largest, MathF.Min(size, largest * 1.25f)) * lineHeight;
            _lines.Add(new TextLine(first, last, lineWidth, top, height, capital));
            top += height;
            widest = MathF.Max(widest, lineWidth);
            x = 0;
            lastBreak = -1;
        }
    }

    /// <summary>A Chinese unit stays on the line of its number, as in 5级 and 5 級.</summary>
    private bool IsMeasure(int i)
    {
        int number = _glyphs[i - 1].Code == ' ' ? i - 2 : i - 1;
        return IsWide(_glyphs[i].Code) && number >= 0 && _glyphs[number].Code is >= '0' and <= '9';
    }

    /// <summary>One Chinese character alone would be the last line: most words have two.</summary>
    private bool IsCrumb(int first, int i)
    {
        if (i - 1 <= first || !IsWide(_glyphs[i].Code) || !IsWithinPhrase(i))
            return false;
        int end = i + 1;
        while (end < _glyphs.Count && Is(Closing, _glyphs[end].Code))
            end++;
        return end == _glyphs.Count || _glyphs[end].Code == '\n';
    }

    private static bool MayBreak(int before, int after)
    {
        if (after == ' ')
            return false;
        if (before == ' ' || before == '-' && after is not (>= '0' and <= '9')) // a stage is called 1-3
            return true;
        return (IsWide(before) || IsWide(after)) && !Is(Closing, after) && !Is(Opening, before);
    }

    /// <summary>
    /// Whether a line that ends before this one tears a Chinese phrase;
    /// foreign letters may be a part of it, a gap between Chinese words ends it.
    /// </summary>
    private bool IsWithinPhrase(int i)
    {
        bool gap = _glyphs[i - 1].Code == ' ' && i > 1;
        int before = _glyphs[gap ? i - 2 : i - 1].Code, after = _glyphs[i].Code;
        return (gap ? IsWide(before) != IsWide(after) : IsWide(before) || IsWide(after)) && !Is(Closing, before) && !Is(Opening, after);
    }

    /// <summary>A space between Chinese characters, which need none: translators put it where a line may end.</summary>
    private bool IsGap(int i) => i > 1 && _glyphs[i - 1].Code == ' ' && IsWide(_glyphs[i - 2].Code) && IsWide(_glyphs[i].Code);

    private static (float Left, float Right) EmptyBeside(TextGlyph glyph) => glyph.Face?.EmptyBeside(glyph.Code) ?? default;

    /// <summary>By how much a line's last character may stand out beyond its end: closing brackets are half empty.</summary>
    private static float Overhang(TextGlyph glyph) => Is(Brackets, glyph.Code) && EmptyBeside(glyph).Right > 0.45f ? glyph.Size / 2 : 0;

    private static bool Is(string marks, int code) => code < 0x10000 && marks.Contains((char)code);

    /// <summary>A Chinese character beside a figure or a Latin letter, or a slash beside a figure.</summary>
    private static bool IsMixed(int before, int after) =>
        before == '/' && after is >= '0' and <= '9' || after == '/' && before is >= '0' and <= '9'
        || IsCharacter(before) && after < 128 && char.IsAsciiLetterOrDigit((char)after)
        || IsCharacter(after) && before < 128 && (char.IsAsciiLetterOrDigit((char)before) || before == '%');

    /// <summary>A Chinese character that is no mark.</summary>
    private static bool IsCharacter(int code) => code is >= 0x4E00 and < 0xA000;

    private static bool IsWide(int code) => code is >= 0x2E80 and < 0xFFF0 or >= 0x20000;
}
