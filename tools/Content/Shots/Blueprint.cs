using System.Numerics;
using Zentor.Engine;

namespace Zentor.Content.Shots;

/// <summary>An engineer's drawing of what a film has seen: pale on blue paper, with a line wherever the shape bends or ends.</summary>
internal static class Blueprint
{
    // Shares of the picture's side.
    private const float Margin = 0.03f, Corner = 0.16f, Border = 0.022f, Pen = 0.011f, Square = 0.188f, Hair = 0.012f;

    /// <summary>Two faces with less in common have a line between them.</summary>
    private const float Flat = 0.8f;

    private static readonly Vector3 _paper = Of("#1C5F94"), _deep = Of("#12406C"),
        _grid = Of("#3F86B8"), _edge = Of("#7FD8F5"), _face = Of("#BFE9FA"), _ink = Of("#F4FCFF");

    /// <param name="film">Holds the way that each sample faces in place of its colour.</param>
    public static void Draw(Film film, int width, int height)
    {
        (Vector3[] ways, bool[] seen) = ([.. film.Colours], [.. film.Depths.Select(depth => depth < float.MaxValue)]);
        int pen = Math.Max(1, (int)(Pen * width));
        for (int y = 0; y < height; y++)
        {
            for (int x = 0; x < width; x++)
            {
                int at = y * width + x;
                (float across, float down) = ((x + 0.5f) / width, (y + 0.5f) / height);
                float inside = Math.Min(Math.Min(across, down), Math.Min(1 - across, 1 - down)) - Margin;
                inside = Math.Min(inside, (2 - 2 * Margin - Corner - across - down) / MathF.Sqrt(2));
                film.Depths[at] = inside < 0 ? float.MaxValue : 0;
                film.Colours[at] = seen[at] ? IsLine(x, y) ? _ink : _face
                    : inside < Border ? _edge
                    : (across - 0.5f + Square * 3.5f) % Square < Hair || (down - 0.5f + Square * 3.5f) % Square < Hair ? _grid
                    : Vector3.Lerp(_paper, _deep, new Vector2(across - 0.5f, down - 0.5f).Length() * 1.5f);
            }
        }

        bool IsLine(int x, int y)
        {
            foreach ((int dx, int dy) in ((int, int)[])[(pen, 0), (-pen, 0), (0, pen), (0, -pen)])
                if (x + dx < 0 || x + dx >= width || y + dy < 0 || y + dy >= height
                    || (y + dy) * width + x + dx is var near && (!seen[near] || Vector3.Dot(ways[near], ways[y * width + x]) < Flat))
                    return true;
            return false;
        }
    }

    private static Vector3 Of(string colour)
    {
        Vector4 parts = Colour.Parse(colour).Vector;
        return new Vector3(parts.X, parts.Y, parts.Z);
    }
}
