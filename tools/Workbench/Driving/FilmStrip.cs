using Zentor.Engine;

namespace Zentor.Workbench.Driving;

/// <summary>Several frames side by side in one picture, to show a movement.</summary>
internal sealed class FilmStrip(int count)
{
    private const int Columns = 6;
    private const int Width = 225;
    private const int Gap = 6;

    private int _added;
    private int _height;

    public Texture Picture { get; private set; } = null!;

    public void Add(Texture moment)
    {
        if (_added == 0)
        {
            _height = Width * moment.Height / moment.Width;
            int rows = (count + Columns - 1) / Columns;
            (int width, int height) = (Columns * (Width + Gap) - Gap, rows * (_height + Gap) - Gap);
            Picture = new Texture(width, height, new byte[width * height * 4]);
        }

        (int left, int top) = (_added % Columns * (Width + Gap), _added / Columns * (_height + Gap));
        for (int y = 0; y < _height; y++)
            for (int x = 0; x < Width; x++)
                Average(moment, x, y, Picture.Pixels.AsSpan(((top + y) * Picture.Width + left + x) * 4, 4));
        _added++;
    }

    /// <summary>The mean of all pixels that become one.</summary>
    private void Average(Texture moment, int x, int y, Span<byte> into)
    {
        Span<int> sum = stackalloc int[4];
        int count = 0;
        int top = y * moment.Height / _height, bottom = Math.Max((y + 1) * moment.Height / _height, top + 1);
        int left = x * moment.Width / Width, right = Math.Max((x + 1) * moment.Width / Width, left + 1);
        for (int row = top; row < bottom; row++)
            for (int column = left; column < right; column++, count++)
                for (int i = 0; i < 4; i++)
                    sum[i] += moment.Pixels![(row * moment.Width + column) * 4 + i];
        for (int i = 0; i < 4; i++)
            into[i] = (byte)(sum[i] / count);
    }
}
