using System.Numerics;

namespace Zentor.Engine.Desktop;

/// <summary>Where the 900 x 1600 screen lies in a window of any size: as large as it can be, in the middle, in its own shape.</summary>
/// <param name="Scale">Pixels for one unit, sideways and upwards alike: characters that are put on whole pixels stay on them.</param>
public readonly record struct Fit(int X, int Y, int Width, int Height, float Scale)
{
    public static Fit Into(int width, int height)
    {
        float scale = MathF.Min(width / Screen.Width, height / Screen.Height);
        // The part of a pixel that is left over at the upper or right edge isn't drawn.
        int w = Math.Max(1, (int)(Screen.Width * scale + 0.01f)), h = Math.Max(1, (int)(Screen.Height * scale + 0.01f));
        return new Fit((width - w) / 2, (height - h) / 2, w, h, scale);
    }

    /// <summary>The part of the screen that is drawn, in screen units: all but a part of a pixel at the upper or right edge.</summary>
    public Vector2 Shown => new Vector2(Width, Height) / Scale;

    /// <summary>From the window's pixels, counted from its top left corner, to screen units.</summary>
    public Vector2 ToScreen(Vector2 pixel) => new Vector2(pixel.X - X, Height + Y - pixel.Y) / Scale;

    /// <summary>Pixels counted from the bottom left, as the graphics card wants them. Edges that meet on the screen meet here.</summary>
    public (int X, int Y, int Width, int Height) ToPixels(Area area)
    {
        int left = Round(area.Min.X, Width), right = Round(area.Max.X, Width),
            bottom = Round(area.Min.Y, Height), top = Round(area.Max.Y, Height);
        return (X + left, Y + bottom, Math.Max(right - left, 0), Math.Max(top - bottom, 0));
    }

    private int Round(float units, int most) => Math.Min((int)MathF.Round(units * Scale), most);
}
