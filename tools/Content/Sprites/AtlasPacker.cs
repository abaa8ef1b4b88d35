using System.Numerics;
using Zentor.Content.Building;
using Zentor.Engine;

namespace Zentor.Content.Sprites;

/// <summary>
/// Lays small sprites onto shared textures, so that a whole window is drawn in a few goes. Larger ones have their own: a
/// window that shows two aircraft shouldn't fill the memory with twenty, nor one that shows a coin with every item.
/// </summary>
public static class AtlasPacker
{
    private const int Side = 2048, Tallest = 4096;

    /// <summary>
    /// The pieces of which all windows are made are seen together, and at the size at which they were drawn: small windows never
    /// need the largest copy of their texture. Of other pictures a window shows a few, each between a frame and a text: a shared
    /// texture would save no draw call, and be copied whole for one icon.
    /// </summary>
    private const int LargestPiece = 256, LargestShared = 96;

    /// <summary>Above this a sprite's texture is an asset of the same name and holds nothing else, not even a free border.</summary>
    private const int LargestFramed = 700;

    /// <summary>Everything begins at a multiple of this, so that the copies at a half and a quarter of the size halve whole sprites.</summary>
    private const int Grid = 4;

    /// <param name="isPiece">Among the pieces of which windows are made, tells them from signs that are shown in any size.</param>
    public static (List<Asset> Textures, List<PackedSprite> Sprites) Pack(IEnumerable<Drawing> drawings, string pageName, Func<Drawing, bool>? isPiece = null)
    {
        var textures = new List<Asset>();
        var sprites = new List<PackedSprite>();
        var shared = new List<(Drawing Drawing, int Page, int X, int Y)>();
        var heights = new List<int>();
        int x = 0, y = 0, row = 0;
        foreach (Drawing drawing in drawings.OrderByDescending(drawing => drawing.Picture.Height).ThenBy(drawing => drawing.Name, StringComparer.Ordinal))
        {
            Picture picture = drawing.Picture;
            if (Math.Max(picture.Width, picture.Height) > LargestFramed)
            {
                textures.Add(new Asset("texture", drawing.Name, TextureFile.Write(picture.Width, picture.Height, picture.Pixels)));
                sprites.Add(Sprite(drawing, drawing.Name, 0, 0));
                continue;
            }

            // Each sprite keeps a free border on both sides.
            int width = Up(picture.Width) + 2 * Grid, height = Up(picture.Height) + 2 * Grid;
            int largest = isPiece == null ? LargestShared : isPiece(drawing) ? LargestPiece : 0;
            if (Math.Max(picture.Width, picture.Height) > largest)
            {
                string name = $"{pageName}-{drawing.Name}";
                var own = new Picture(width, height);
                own.Insert(picture, Grid, Grid);
                textures.Add(new Asset("texture", name, TextureFile.Write(width, height, own.Pixels)));
                sprites.Add(Sprite(drawing, name, Grid, Grid));
                continue;
            }

            // Rows of falling height.
            if (heights.Count == 0)
                heights.Add(0);
            if (x + width > Side)
                (x, y, row) = (0, y + row, 0);
            if (y + height > Tallest)
            {
                heights.Add(0);
                (x, y, row) = (0, 0, 0);
            }

            shared.Add((drawing, heights.Count - 1, x + Grid, y + Grid));
            x += width;
            row = Math.Max(row, height);
            heights[^1] = Math.Max(heights[^1], y + height);
        }

        for (int page = 0; page < heights.Count; page++)
        {
            string name = $"{pageName}{page + 1}";
            var onPage = shared.Where(item => item.Page == page).ToList();
            var picture = new Picture(heights.Count > 1 ? Side : onPage.Max(item => item.X + Up(item.Drawing.Picture.Width) + Grid), heights[page]);
            foreach ((Drawing drawing, _, int left, int top) in onPage)
            {
                picture.Insert(drawing.Picture, left, top);
                sprites.Add(Sprite(drawing, name, left, top));
            }

            textures.Add(new Asset("texture", name, TextureFile.Write(picture.Width, picture.Height, picture.Pixels)));
        }

        return (textures, sprites);
    }

    private static PackedSprite Sprite(Drawing drawing, string texture, int x, int y) =>
        new(drawing.Name, texture, new Area(x, y, drawing.Picture.Width, drawing.Picture.Height), drawing.Size, drawing.Border, drawing.Bleed);

    private static int Up(int size) => (size + Grid - 1) / Grid * Grid;
}
