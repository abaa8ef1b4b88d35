using System.Numerics;

namespace Zentor.Engine.Raylib;

/// <summary>Where the 900 x 1600 screen lies in a window of any size: as large as it can be, in the middle, in its own shape.</summary>
public readonly record struct Fit(int X, int Y, int Width, int Height)
{
    public float Scale => Width / Screen.Width;

    public static Fit Into(int width, int height)
    {
        float scale = MathF.Min(width / Screen.Width, height / Screen.Height);
        int w = Math.Max(1, (int)MathF.Round(Screen.Width * scale)), h = Math.Max(1, (int)MathF.Round(Screen.Height * scale));
        return new Fit((width - w) / 2, (height - h) / 2, w, h);
    }

    /// <summary>From the window's pixels, counted from its top left corner, to screen units.</summary>
    public Vector2 ToScreen(Vector2 pixel) => new((pixel.X - X) * Screen.Width / Width, (Height + Y - pixel.Y) * Screen.Height / Height);

    /// <summary>Pixels counted from the bottom left, as the graphics card wants them. Edges that meet on the screen meet here.</summary>
    public (int X, int Y, int Width, int Height) ToPixels(Area area)
    {
        int left = Round(area.Min.X * Width / Screen.Width), right = Round(area.Max.X * Width / Screen.Width);
        int bottom = Round(area.Min.Y * Height / Screen.Height), top = Round(area.Max.Y * Height / Screen.Height);
        return (X + left, Y + bottom, Math.Max(right - left, 0), Math.Max(top - bottom, 0));

        static int Round(float value) => (int)MathF.Round(value);
    }
}
