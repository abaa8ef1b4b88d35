using Zentor.Content.Building;
using Zentor.Engine;

namespace Zentor.Content.Sprites;

/// <summary>
/// Packs small sprites onto shared textures, so that a window needs few draw calls. Larger sprites have a texture each: a window
/// with two aircraft shouldn't load twenty, nor one with a coin all items.
/// </summary>
public static class AtlasPacker
{
    private const int Side = 2048, Tallest = 4096;

    /// <summary>
    /// Largest side of a sprite on a shared texture: for the pieces of which all windows are made, and for other pictures. The
    /// pieces are shown together and at their own size. Other pictures stand alone between frames and texts: a shared texture
    /// would save no draw call, and the device would have to copy all of it for one icon.
    /// </summary>
    private const int LargestPiece = 256, LargestShared = 96;

    /// <summary>A larger sprite's texture is an asset of the same name with nothing else in it, not even a free border.</summary>
    private const int LargestFramed = 700;

    /// <summary>Sprites begin at multiples of this, so that they stay apart in the copies at half and a quarter of the size.</summary>
    private const int Grid = 4;

    /// <param name="isPiece">Among the pieces of which windows are made, tells them from signs that are shown in any size.</param>
    public static (List<Asset> Textures, List<PackedSprite> Sprites) Pack(
        IEnumerable<Drawing> drawings, string pageName, Func<Drawing, bool>? isPiece = null)
    {
        var textures = new List<Asset>();
        var sprites = new List<PackedSprite>();
        var shared = new List<(Drawing Drawing, int Page, int X, int Y)>();
        var heights = new List<int>();
        int x = 0, y = 0, row = 0;
        foreach (Drawing drawing in drawings.OrderByDescending(drawing => drawing.Picture.Height)
            .ThenBy(drawing => drawing.Name, StringComparer.Ordinal))
        {
            Picture picture = drawing.Picture;
            if (Math.Max(picture.Width, picture.Height) > LargestFramed)
            {
                textures.Add(new Asset("texture", drawing.Name, TextureFile.Write(picture.Width, picture.Height, picture.Pixels)));
                sprites.Add(Sprite(drawing, drawing.Name, 0, 0));
                continue;
            }

            // Leave a free border on both sides of each sprite.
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
            var picture =
                new Picture(heights.Count > 1 ? Side : onPage.Max(item => item.X + Up(item.Drawing.Picture.Width) + Grid), heights[page]);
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
        new(drawing.Name, texture, new Area(x, y, drawing.Picture.Width, drawing.Picture.Height),
            drawing.Size, drawing.Border, drawing.Bleed);

    private static int Up(int size) => (size + Grid - 1) / Grid * Grid;
}
