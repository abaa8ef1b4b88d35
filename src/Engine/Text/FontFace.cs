using System.Buffers.Binary;

namespace Zentor.Engine;

/// <summary>A TrueType font: its outlines for whoever draws it, and its measures for whoever lays out text.</summary>
public sealed class FontFace
{
    private readonly int _map; // of the character map's chosen table, or 0
    private readonly int _mapFormat;
    private readonly int _advances;
    private readonly int _advanceCount;
    private readonly int _outlines, _outlinePlaces;
    private readonly bool _longPlaces;

    public FontFace(string name, byte[] file)
    {
        Name = name;
        File = file;
        Dictionary<string, int> tables = [];
        int count = file.Length < 12 ? 0 : UInt16(4);
        for (int i = 0; i < count && 28 + i * 16 <= file.Length; i++)
            tables[System.Text.Encoding.ASCII.GetString(file, 12 + i * 16, 4)] = (int)UInt32(12 + i * 16 + 8);
        if (!tables.TryGetValue("head", out int head) || !tables.TryGetValue("hhea", out int heads) ||
            !tables.TryGetValue("hmtx", out _advances) || !tables.TryGetValue("cmap", out int maps))
            throw new InvalidDataException($"{name} is no TrueType font");

        UnitsPerEm = Math.Max(1, UInt16(head + 18));
        _longPlaces = UInt16(head + 50) != 0;
        tables.TryGetValue("glyf", out _outlines);
        tables.TryGetValue("loca", out _outlinePlaces);
        _advanceCount = UInt16(heads + 34);
        CapHeight = tables.TryGetValue("OS/2", out int os) && UInt16(os) >= 2 && Int16(os + 88) > 0 ? Int16(os + 88) / UnitsPerEm : 0.7f;

        // Format 12 holds all of Unicode, format 4 its first 65,536 characters.
        for (int i = 0; i < UInt16(maps + 2); i++)
        {
            int table = maps + (int)UInt32(maps + 4 + i * 8 + 4), format = UInt16(table);
            if (format is 4 or 12 && format > _mapFormat)
                (_map, _mapFormat) = (table, format);
        }
    }

    public string Name { get; }

    public byte[] File { get; }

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

    /// <summary>Where a glyph's outline begins; 0 for one that leaves no mark.</summary>
    internal int OutlineOf(int glyph)
    {
        if (_outlines == 0 || _outlinePlaces == 0)
            return 0;
        (long from, long to) = _longPlaces
            ? ((long)UInt32(_outlinePlaces + glyph * 4), (long)UInt32(_outlinePlaces + glyph * 4 + 4))
            : (UInt16(_outlinePlaces + glyph * 2) * 2, UInt16(_outlinePlaces + glyph * 2 + 2) * 2);
        return from < to && _outlines + to <= File.Length ? _outlines + (int)from : 0;
    }

    // A damaged font gives wrong measures, never a read outside the file.
    internal int UInt8(int at) => at >= 0 && at < File.Length ? File[at] : 0;

    internal int UInt16(int at) => at >= 0 && at + 2 <= File.Length ? BinaryPrimitives.ReadUInt16BigEndian(File.AsSpan(at)) : 0;

    internal int Int16(int at) => (short)UInt16(at);

    private uint UInt32(int at) => at >= 0 && at + 4 <= File.Length ? BinaryPrimitives.ReadUInt32BigEndian(File.AsSpan(at)) : 0;
}
