using System.Buffers.Binary;
using Zentor.Core;

namespace Zentor.Engine;

/// <summary>
/// A TrueType font: outlines for the rasteriser, measures for the text layout. A Chinese one has ten megabytes, of which a player
/// sees a hundredth, so only the pieces that were needed are kept in memory.
/// </summary>
public sealed class FontFace
{
    private const int PieceBits = 13, PieceSize = 1 << PieceBits;

    private readonly byte[]?[] _pieces;
    private readonly PartReader _source;
    private readonly int _length;
    private readonly int _map; // of the character map's chosen table, or 0
    private readonly int _mapFormat;
    private readonly int _advances;
    private readonly int _advanceCount;
    private readonly int _outlines, _outlinePlaces;
    private readonly bool _longPlaces;

    public FontFace(string name, byte[] file)
        : this(name, file.Length, (from, bytes) => file.AsSpan(from, bytes.Length).CopyTo(bytes))
    {
    }

    internal FontFace(string name, int length, PartReader source)
    {
        Name = name;
        _length = length;
        _source = source;
        _pieces = new byte[]?[(length + PieceSize - 1) / PieceSize];
        Dictionary<uint, int> tables = [];
        int count = length < 12 ? 0 : UInt16(4);
        for (int i = 0; i < count && 28 + i * 16 <= length; i++)
            tables[UInt32(12 + i * 16)] = (int)UInt32(12 + i * 16 + 8);
        if (!tables.TryGetValue(Tag("head"), out int head) || !tables.TryGetValue(Tag("hhea"), out int heads)
            || !tables.TryGetValue(Tag("hmtx"), out _advances) || !tables.TryGetValue(Tag("cmap"), out int maps))
        {
            throw new InvalidDataException($"{name} is no TrueType font");
        }

        UnitsPerEm = Math.Max(1, UInt16(head + 18));
        _longPlaces = UInt16(head + 50) != 0;
        tables.TryGetValue(Tag("glyf"), out _outlines);
        tables.TryGetValue(Tag("loca"), out _outlinePlaces);
        _advanceCount = UInt16(heads + 34);
        CapHeight = tables.TryGetValue(Tag("OS/2"), out int os) && UInt16(os) >= 2 && Int16(os + 88) > 0
            ? Int16(os + 88) / UnitsPerEm : 0.7f;

        // Format 12 holds all of Unicode, format 4 its first 65,536 characters.
        for (int i = 0; i < UInt16(maps + 2); i++)
        {
            int table = maps + (int)UInt32(maps + 4 + i * 8 + 4), format = UInt16(table);
            if (format is 4 or 12 && format > _mapFormat)
            {
                _map = table;
                _mapFormat = format;
            }
        }
    }

    public string Name { get; }

    /// <summary>Height of a capital letter, as a share of the font size. The size itself is the side of the em square.</summary>
    public float CapHeight { get; }

    internal float UnitsPerEm { get; }

    public bool Has(int character) => GlyphOf(character) != 0;

    /// <summary>How far the pen moves on, as a share of the font size.</summary>
    public float Advance(int character)
    {
        int glyph = Math.Min(GlyphOf(character), _advanceCount - 1);
        return UInt16(_advances + glyph * 4) / UnitsPerEm;
    }

    /// <summary>
    /// How much of its room a character leaves empty on the left and on the right of its mark, as shares of the font size.
    /// </summary>
    internal (float Left, float Right) EmptyBeside(int character)
    {
        int outline = OutlineOf(GlyphOf(character));
        return outline == 0 ? (0, 0) : (Int16(outline + 2) / UnitsPerEm, Advance(character) - Int16(outline + 6) / UnitsPerEm);
    }

    /// <summary>0 for a character that the font hasn't.</summary>
    internal int GlyphOf(int character)
    {
        if (_mapFormat == 12)
        {
            int low = 0, high = (int)UInt32(_map + 12) - 1;
            while (low <= high)
            {
                int middle = (low + high) / 2, group = _map + 16 + middle * 12;
                if (character < UInt32(group))
                    high = middle - 1;
                else if (character > UInt32(group + 4))
                    low = middle + 1;
                else
                    return (int)(UInt32(group + 8) + character - UInt32(group));
            }

            return 0;
        }

        if (_mapFormat != 4 || character > 0xFFFF)
            return 0;
        int segments = UInt16(_map + 6) / 2, ends = _map + 14, starts = ends + segments * 2 + 2;
        int first = 0, last = segments - 1;
        while (first < last)
        {
            int middle = (first + last) / 2;
            if (UInt16(ends + middle * 2) < character)
                first = middle + 1;
            else
                last = middle;
        }

        int start = UInt16(starts + first * 2);
        if (character < start || character > UInt16(ends + first * 2))
            return 0;
        int delta = UInt16(starts + (segments + first) * 2), offsetAt = starts + (2 * segments + first) * 2, offset = UInt16(offsetAt);
        if (offset == 0)
            return character + delta & 0xFFFF;
        int glyph = UInt16(offsetAt + offset + (character - start) * 2);
        return glyph == 0 ? 0 : glyph + delta & 0xFFFF;
    }

    /// <summary>Where a glyph's outline begins; 0 for an empty one, such as a space.</summary>
    internal int OutlineOf(int glyph)
    {
        if (_outlines == 0 || _outlinePlaces == 0)
            return 0;
        (long from, long to) = _longPlaces
            ? ((long)UInt32(_outlinePlaces + glyph * 4), (long)UInt32(_outlinePlaces + glyph * 4 + 4))
            : (UInt16(_outlinePlaces + glyph * 2) * 2, UInt16(_outlinePlaces + glyph * 2 + 2) * 2);
        return from < to && _outlines + to <= _length ? _outlines + (int)from : 0;
    }

    // A damaged font gives wrong measures, never a read outside the file.
    internal int UInt8(int at) => at >= 0 && at < _length ? PieceWith(at)[at & PieceSize - 1] : 0;

    internal int UInt16(int at)
    {
        if (at < 0 || at + 2L > _length)
            return 0;
        int inside = at & PieceSize - 1;
        return inside <= PieceSize - 2
            ? BinaryPrimitives.ReadUInt16BigEndian(PieceWith(at).AsSpan(inside))
            : UInt8(at) << 8 | UInt8(at + 1);
    }

    internal int Int16(int at) => (short)UInt16(at);

    private uint UInt32(int at)
    {
        if (at < 0 || at + 4L > _length)
            return 0;
        int inside = at & PieceSize - 1;
        return inside <= PieceSize - 4
            ? BinaryPrimitives.ReadUInt32BigEndian(PieceWith(at).AsSpan(inside))
            : (uint)(UInt16(at) << 16 | UInt16(at + 2));
    }

    private static uint Tag(string letters) => BinaryPrimitives.ReadUInt32BigEndian(System.Text.Encoding.ASCII.GetBytes(letters));

    private byte[] PieceWith(int at) => _pieces[at >> PieceBits] ?? Load(at >> PieceBits);

    private byte[] Load(int number)
    {
        byte[] piece = new byte[PieceSize];
        try
        {
            _source(number * PieceSize, piece.AsSpan(0, Math.Min(PieceSize, _length - number * PieceSize)));
        }
        catch (Exception error) when (error is IOException or InvalidDataException or ObjectDisposedException)
        {
            Log.Error($"The font {Name} can't be read any more: {error.Message}");
        }

        return _pieces[number] = piece;
    }
}
