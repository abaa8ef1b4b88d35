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
        pixels[..row].CopyTo(target);
        for (int i = row; i < row * height; i++)
            target[i] = (byte)(pixels[i] - pixels[i - row]);
        return file;
    }

    /// <param name="source">Where the pixels can be read again.</param>
    public static Texture Read(ReadOnlySpan<byte> file, Func<byte[]?>? source = null)
    {
        (int width, int height, byte[] pixels) = ReadPixels(file);
        return new Texture(width, height, pixels) { Shrinks = true, Source = source };
    }

    public static (int Width, int Height, byte[] Pixels) ReadPixels(ReadOnlySpan<byte> file)
    {
        if (file.Length < HeadSize)
            throw new InvalidDataException("too short for a texture");
        int width = BinaryPrimitives.ReadInt32LittleEndian(file), height = BinaryPrimitives.ReadInt32LittleEndian(file[4..]);
        if (width is < 1 or > LargestSide || height is < 1 or > LargestSide || file.Length != HeadSize + width * height * 4)
            throw new InvalidDataException($"a texture of {width} x {height} in {file.Length} bytes");
        int row = width * 4;
        byte[] pixels = file[HeadSize..].ToArray();
        for (int start = row; start < pixels.Length; start += row)
            Add(pixels.AsSpan(start - row, row), pixels.AsSpan(start, row));
        return (width, height, pixels);
    }

    private static void Add(ReadOnlySpan<byte> above, Span<byte> row)
    {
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

    public object Read(AssetData data) => TextureFile.Read(data.Bytes, Again(data.Bundle, data.Name));

    private static Func<byte[]?> Again(Bundle bundle, string name) => () => bundle.Bytes("texture", name) is { } file ? TextureFile.ReadPixels(file).Pixels : null;
}
