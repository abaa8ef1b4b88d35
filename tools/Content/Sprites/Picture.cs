namespace Zentor.Content.Sprites;

/// <summary>Pixels, red first, top row first; colours are multiplied by their opacity, as the game draws them.</summary>
public sealed record Picture(int Width, int Height, byte[] Pixels)
{
    public Picture(int width, int height) : this(width, height, new byte[width * height * 4]) { }

    public Span<byte> Row(int y) => Pixels.AsSpan(y * Width * 4, Width * 4);

    public void Insert(Picture picture, int x, int y)
    {
        for (int row = 0; row < picture.Height; row++)
            picture.Row(row).CopyTo(Row(y + row)[(x * 4)..]);
    }
}
