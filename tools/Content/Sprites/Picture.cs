namespace Zentor.Content.Sprites;

/// <summary>Pixels, red first, top row first; colours aren't multiplied by their opacity.</summary>
public sealed record Picture(int Width, int Height, byte[] Pixels)
{
    public Picture(int width, int height) : this(width, height, new byte[width * height * 4]) { }

    public Span<byte> Row(int y) => Pixels.AsSpan(y * Width * 4, Width * 4);

    public void Insert(Picture picture, int x, int y)
    {
        for (int row = 0; row < picture.Height; row++)
            picture.Row(row).CopyTo(Row(y + row)[(x * 4)..]);
    }

    /// <summary>
    /// Gives invisible pixels the colour of their neighbours. Filters mix neighbouring pixels; without this they would mix
    /// in black, and every round edge got a dark line.
    /// </summary>
    public void SpreadColours(int rounds)
    {
        bool[] known = new bool[Width * Height];
        for (int i = 0; i < known.Length; i++)
            known[i] = Pixels[i * 4 + 3] > 0;
        var border = new List<int>();
        for (int round = 0; round < rounds; round++)
        {
            border.Clear();
            for (int i = 0; i < known.Length; i++)
            {
                if (known[i])
                    continue;
                int x = i % Width, red = 0, green = 0, blue = 0, count = 0;
                Take(x > 0, i - 1);
                Take(x < Width - 1, i + 1);
                Take(i >= Width, i - Width);
                Take(i < known.Length - Width, i + Width);
                if (count == 0)
                    continue;
                (Pixels[i * 4], Pixels[i * 4 + 1], Pixels[i * 4 + 2]) = ((byte)(red / count), (byte)(green / count), (byte)(blue / count));
                border.Add(i);

                void Take(bool inside, int other)
                {
                    if (!inside || !known[other])
                        return;
                    red += Pixels[other * 4];
                    green += Pixels[other * 4 + 1];
                    blue += Pixels[other * 4 + 2];
                    count++;
                }
            }

            foreach (int i in border)
                known[i] = true;
        }
    }
}
