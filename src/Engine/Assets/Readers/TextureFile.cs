/*
 * Packs four-byte pixels as differences between rows and adds them up again. Write makes the file;
 * Unpack checks the head and restores the rows in place, both for Read, which copies them out of
 * the file first, and for TextureReader, which reads them straight into a PixelBlock.
 * TextureReader gives the new Texture its first pixels through Keep, and a Source that reads them
 * from the bundle again.
 */
using System.Buffers.Binary;
using System.Numerics;

namespace Zentor.Engine;

/// <summary>
/// Width and height, then the pixels row by row. Each byte is the difference to the one above it: smooth pictures then
/// pack to a fraction.
/// </summary>
public static class TextureFile
{
    public const int HeadSize = 8, LargestSide = 8192;

    public static byte[] Write(int width, int height, ReadOnlySpan<byte> pixels)
    {
        int row = width * 4;
        byte[] file = new byte[HeadSize + row * height];
        BinaryPrimitives.WriteInt32LittleEndian(file, width);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(4), height);
        Span<byte> target = file.AsSpan(HeadSize);
        // No row lies above the first, so it is stored as it is.
        pixels[..row].CopyTo(target);
        // Differences wrap at 256: 10 below 250 is stored as 16, and Add gets 250 + 16 = 266,
        // which is 10 as a byte.
        for (int i = row; i < row * height; i++)
            target[i] = (byte)(pixels[i] - pixels[i - row]);
        return file;
    }

    public static Texture Read(ReadOnlySpan<byte> file)
    {
        if (file.Length < HeadSize)
            throw new InvalidDataException("too short for a texture");
        byte[] pixels = file[HeadSize..].ToArray();
        (int width, int height) = Unpack(file[..HeadSize], pixels);
        return new Texture(width, height, pixels) { Shrinks = true };
    }

    /// <summary>Turns the rows into pixels where they are.</summary>
    public static (int Width, int Height) Unpack(ReadOnlySpan<byte> head, Span<byte> rows)
    {
        int width = BinaryPrimitives.ReadInt32LittleEndian(head), height = BinaryPrimitives.ReadInt32LittleEndian(head[4..]);
        // The sides are tested first, so the product can't overflow: it is at most 8192 * 8192 * 4
        // = 268435456.
        if (width is < 1 or > LargestSide || height is < 1 or > LargestSide || rows.Length != width * height * 4)
            throw new InvalidDataException($"a texture of {width} x {height} in {rows.Length} bytes");
        int row = width * 4;
        // From top to bottom, since each row needs the one above it already restored.
        for (int start = row; start < rows.Length; start += row)
            Add(rows.Slice(start - row, row), rows.Slice(start, row));
        return (width, height);
    }

    private static void Add(ReadOnlySpan<byte> above, Span<byte> row)
    {
        // Bytes within a row don't depend on each other, so whole vectors are added at once; the
        // second loop does what is left.
        int i = 0;
        for (; i <= row.Length - Vector<byte>.Count; i += Vector<byte>.Count)
            (new Vector<byte>(above[i..]) + new Vector<byte>(row[i..])).CopyTo(row[i..]);
        for (; i < row.Length; i++)
            row[i] += above[i];
    }
}

internal sealed class TextureReader : IAssetReader
{
    public string Kind => "texture";

    public Type Type => typeof(Texture);

    public object Read(AssetData data)
    {
        (int width, int height, PixelBlock pixels) = ReadPixels(data);
        var texture = new Texture(width, height, null) { Shrinks = true, Source = () => data.Again(data => ReadPixels(data).Pixels) };
        texture.Keep(pixels);
        return texture;
    }

    private static (int Width, int Height, PixelBlock Pixels) ReadPixels(AssetData data)
    {
        Span<byte> head = stackalloc byte[TextureFile.HeadSize];
        if (data.Size < head.Length)
            throw new InvalidDataException("too short for a texture");
        var rows = new PixelBlock(data.Size - head.Length);
        try
        {
            data.ReadInto(head, rows.Bytes);
            (int width, int height) = TextureFile.Unpack(head, rows.Bytes);
            return (width, height, rows);
        }
        catch
        {
            // Only on failure: otherwise the block passes to the caller.
            rows.Dispose();
            throw;
        }
    }
}
