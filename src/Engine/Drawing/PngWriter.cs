using System.Buffers.Binary;
using System.IO.Compression;

namespace Zentor.Engine;

/// <summary>Saves pictures of the screen.</summary>
public static class PngWriter
{
    public static void Write(Texture picture, string path)
    {
        using FileStream file = File.Create(path);
        Write(picture, file);
    }

    public static void Write(Texture picture, Stream to)
    {
        byte[] pixels = picture.Pixels ?? throw new ArgumentException("the picture has no pixels");
        int stride = picture.Width * 4;
        var packed = new MemoryStream();
        using (var zip = new ZLibStream(packed, CompressionLevel.Fastest, leaveOpen: true))
        {
            var row = new byte[stride + 1];
            for (int y = 0; y < picture.Height; y++)
            {
                // Each row as its difference from the one above: pictures shrink to a third of what they would be.
                row[0] = 2;
                for (int x = 0; x < stride; x++)
                    row[x + 1] = (byte)(pixels[y * stride + x] - (y > 0 ? pixels[(y - 1) * stride + x] : 0));
                zip.Write(row);
            }
        }

        var header = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(header, picture.Width);
        BinaryPrimitives.WriteInt32BigEndian(header.AsSpan(4), picture.Height);
        header[8] = 8; // bits
        header[9] = 6; // red, green, blue, opacity
        to.Write([0x89, (byte)'P', (byte)'N', (byte)'G', 13, 10, 26, 10]);
        WriteChunk(to, "IHDR"u8, header);
        WriteChunk(to, "IDAT"u8, packed.GetBuffer().AsSpan(0, (int)packed.Length));
        WriteChunk(to, "IEND"u8, []);
    }

    private static void WriteChunk(Stream to, ReadOnlySpan<byte> kind, ReadOnlySpan<byte> content)
    {
        Span<byte> number = stackalloc byte[4];
        BinaryPrimitives.WriteInt32BigEndian(number, content.Length);
        to.Write(number);
        to.Write(kind);
        to.Write(content);
        BinaryPrimitives.WriteUInt32BigEndian(number, ~Sum(Sum(uint.MaxValue, kind), content));
        to.Write(number);
    }

    private static uint Sum(uint sum, ReadOnlySpan<byte> content)
    {
        foreach (byte value in content)
            sum = Sums[(byte)(sum ^ value)] ^ sum >> 8;
        return sum;
    }

    private static readonly uint[] Sums = [.. Enumerable.Range(0, 256).Select(i =>
    {
        uint sum = (uint)i;
        for (int bit = 0; bit < 8; bit++)
            sum = (sum & 1) != 0 ? 0xEDB88320 ^ sum >> 1 : sum >> 1;
        return sum;
    })];
}
