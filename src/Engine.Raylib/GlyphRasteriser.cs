/*
 * Turns one character of a TrueType font into a picture with one byte per pixel. Rasterise first
 * needs the font's measures, which Read takes from the file's tables and font.Handle then keeps.
 * With them it converts the em size to the library's height, loads a single glyph and copies it
 * before the native memory is freed.
 */
using System.Buffers.Binary;
using Raylib_cs;

namespace Zentor.Engine.Raylib;

/// <summary>Pictures of single characters, made when a text first needs them.</summary>
internal static unsafe class GlyphRasteriser
{
    /// <param name="UnitsPerEm">Of the font's own drawing.</param>
    private sealed record Measures(int Ascent, int Height, int UnitsPerEm);

    public static GlyphPicture? Rasterise(FontFace font, int character, float pixelSize)
    {
        var measures = (Measures)(font.Handle ??= Read(font.File));
        // The library counts a size from the highest to the lowest reach of the font, in whole pixels.
        int height = Math.Max(1, (int)MathF.Round(pixelSize * measures.Height / measures.UnitsPerEm));
        GlyphInfo* glyph;
        fixed (byte* file = font.File)
            glyph = Rl.LoadFontData(file, font.File.Length, height, &character, 1, FontType.Default);
        if (glyph == null)
            return null;
        try
        {
            Image image = glyph->Image;
            if (image.Data == null || image.Width <= 0 || image.Height <= 0)
                return null;
            // OffsetY counts down from the font's top line; the subtraction gives the picture's
            // top above the baseline. With ascent 1900, height 2400, 2048 units per em and size
            // 32, height is 38 and ascent 30; an OffsetY of 8 gives 22.
            int ascent = (int)(measures.Ascent * (height / (float)measures.Height));
            return new GlyphPicture(image.Width, image.Height, glyph->OffsetX, ascent - glyph->OffsetY,
                new ReadOnlySpan<byte>(image.Data, image.Width * image.Height).ToArray());
        }
        finally
        {
            Rl.UnloadFontData(glyph, 1);
        }
    }

    private static Measures Read(ReadOnlySpan<byte> file)
    {
        int head = Table(file, "head"u8), lines = Table(file, "hhea"u8);
        int ascent = BinaryPrimitives.ReadInt16BigEndian(file[(lines + 4)..]);
        int descent = BinaryPrimitives.ReadInt16BigEndian(file[(lines + 6)..]);
        // Descent is negative below the baseline, so subtracting it adds its depth.
        return new Measures(ascent, ascent - descent, BinaryPrimitives.ReadUInt16BigEndian(file[(head + 18)..]));
    }

    private static int Table(ReadOnlySpan<byte> file, ReadOnlySpan<byte> name)
    {
        // Records of 16 bytes start at byte 12: the name first, the table's offset 8 bytes in. For
        // i = 1 these lie at 28 and 36.
        int count = BinaryPrimitives.ReadUInt16BigEndian(file[4..]);
        for (int i = 0; i < count; i++)
            if (file.Slice(12 + i * 16, 4).SequenceEqual(name))
                return (int)BinaryPrimitives.ReadUInt32BigEndian(file[(12 + i * 16 + 8)..]);
        throw new InvalidDataException("no TrueType font");
    }
}
