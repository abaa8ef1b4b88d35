using System.Buffers.Binary;
using System.IO.Compression;

namespace Zentor.Engine;

/// <summary>Reads pictures from elsewhere: 8 bits a channel, grey, coloured or with a palette, clear or not.</summary>
public static class PngReader
{
    private const int LargestSide = 4096;

    private static ReadOnlySpan<byte> Signature => [0x89, (byte)'P', (byte)'N', (byte)'G', 13, 10, 26, 10];

    /// <exception cref="InvalidDataException">The file is no such picture.</exception>
    public static Texture Read(ReadOnlySpan<byte> file)
    {
        if (!file.StartsWith(Signature))
            throw new InvalidDataException("no PNG picture");
        int width = 0, height = 0, kind = -1;
        byte[] palette = new byte[256 * 4];
        palette.AsSpan().Fill(255);
        using var packed = new MemoryStream();
        for (ReadOnlySpan<byte> rest = file[Signature.Length..]; rest.Length >= 12;)
        {
            uint length = BinaryPrimitives.ReadUInt32BigEndian(rest);
            if (length > rest.Length - 12)
                throw new InvalidDataException("the picture is cut off");
            ReadOnlySpan<byte> name = rest.Slice(4, 4), body = rest.Slice(8, (int)length);
            if (name.SequenceEqual("IHDR"u8) && body.Length == 13)
            {
                width = BinaryPrimitives.ReadInt32BigEndian(body);
                height = BinaryPrimitives.ReadInt32BigEndian(body[4..]);
                kind = body[9];
                if (width is < 1 or > LargestSide || height is < 1 or > LargestSide
                    || body[8] != 8 || body[12] != 0 || ChannelsOf(kind) == 0)
                {
                    throw new InvalidDataException($"a picture of {width} x {height}, kind {kind}, {body[8]} bits, can't be read");
                }
            }
            else if (name.SequenceEqual("PLTE"u8))
            {
                for (int i = 0; i < Math.Min(body.Length / 3, 256); i++)
                    body.Slice(i * 3, 3).CopyTo(palette.AsSpan(i * 4));
            }
            else if (name.SequenceEqual("tRNS"u8) && kind == 3)
            {
                for (int i = 0; i < Math.Min(body.Length, 256); i++)
                    palette[i * 4 + 3] = body[i];
            }
            else if (name.SequenceEqual("IDAT"u8))
            {
                packed.Write(body);
            }

            rest = rest[(12 + (int)length)..];
        }

        if (width == 0)
            throw new InvalidDataException("the picture has no size");
        packed.Position = 0;
        return new Texture(width, height, Unpack(packed, width, height, kind, palette)) { Shrinks = true };
    }

    private static int ChannelsOf(int kind) => kind switch { 0 or 3 => 1, 2 => 3, 4 => 2, 6 => 4, _ => 0 };

    private static byte[] Unpack(Stream packed, int width, int height, int kind, byte[] palette)
    {
        int channels = ChannelsOf(kind), stride = width * channels;
        byte[] pixels = new byte[width * height * 4], row = new byte[stride + 1], above = new byte[stride + 1];
        using var stream = new ZLibStream(packed, CompressionMode.Decompress);
        for (int y = 0; y < height; y++)
        {
            try
            {
                stream.ReadExactly(row);
            }
            catch (EndOfStreamException)
            {
                throw new InvalidDataException("the picture is cut off");
            }

            Unfilter(row, above, channels);
            for (int x = 0; x < width; x++)
            {
                ReadOnlySpan<byte> from = row.AsSpan(1 + x * channels, channels);
                Span<byte> to = pixels.AsSpan((y * width + x) * 4, 4);
                to[3] = 255;
                if (kind == 3)
                    palette.AsSpan(from[0] * 4, 4).CopyTo(to);
                else if (channels >= 3)
                    from.CopyTo(to);
                else
                {
                    to[..3].Fill(from[0]);
                    if (channels == 2)
                        to[3] = from[1];
                }

                for (int i = 0; i < 3 && to[3] < 255; i++)
                    to[i] = (byte)((to[i] * to[3] + 127) / 255);
            }

            (row, above) = (above, row);
        }

        return pixels;
    }

    /// <summary>
    /// Each byte of a row is the difference to what its first byte says: left, above, their mean, or the likeliest of three.
    /// </summary>
    private static void Unfilter(byte[] row, byte[] above, int channels)
    {
        for (int i = 1; i < row.Length; i++)
        {
            int left = i > channels ? row[i - channels] : 0, up = above[i], corner = i > channels ? above[i - channels] : 0;
            row[i] += row[0] switch
            {
                0 => 0,
                1 => (byte)left,
                2 => (byte)up,
                3 => (byte)((left + up) / 2),
                4 => (byte)Likeliest(left, up, corner),
                _ => throw new InvalidDataException("a row of the picture is damaged"),
            };
        }
    }

    private static int Likeliest(int left, int up, int corner)
    {
        int guess = left + up - corner, toLeft = Math.Abs(guess - left), toUp = Math.Abs(guess - up), toCorner = Math.Abs(guess - corner);
        return toLeft <= toUp && toLeft <= toCorner ? left : toUp <= toCorner ? up : corner;
    }
}
