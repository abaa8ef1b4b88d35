using System.Numerics;

namespace Zentor.Engine;

/// <summary>Turns what graphics ask for, in their own coordinates, into quads on the screen.</summary>
public sealed class UiPainter(UiDrawing drawing)
{
    private Matrix3x2 _place;
    private float _alpha;

    /// <summary>Cuts off everything outside this area, in the graphic's coordinates.</summary>
    public Area? Window { get; set; }

    /// <summary>Pixels of the window for one unit of the screen.</summary>
    public float PixelsPerUnit { get; internal set; } = 1;

    /// <summary>How much larger than its own coordinates the graphic is seen.</summary>
    public float Scale => MathF.Sqrt(MathF.Abs(_place.M11 * _place.M22 - _place.M12 * _place.M21));

    /// <summary>True when the graphic stands upright, so that its edges can be put on whole pixels.</summary>
    public bool IsUpright => _place is { M12: 0, M21: 0 };

    public Vector2 ToScreen(Vector2 local) => Vector2.Transform(local, _place);

    internal void Begin(RectTransform rect, float alpha)
    {
        Matrix4x4 world = rect.LocalToWorld;
        _place = new Matrix3x2(world.M11, world.M12, world.M21, world.M22, world.M41, world.M42);
        _alpha = alpha;
    }

    /// <summary>Draws a sprite stretched over an area; its borders and bleed keep their own size.</summary>
    public void Sprite(Sprite? sprite, UiShade shade, Area area, Colour colour, bool flip = false)
    {
        if (sprite == null)
        {
            Quad(null, shade, area, Vector2.Zero, Vector2.Zero, colour);
            return;
        }

        Vector4 bleed = sprite.Bleed, border = sprite.Border;
        Vector2 perUnit = sprite.Density, texel = new(1f / sprite.Texture.Width, 1f / sprite.Texture.Height);
        if (border == default)
        {
            // Without borders all of it is stretched, the part beyond the box too.
            Vector2 stretch = area.Size / sprite.Size;
            Vector2 min = area.Min - new Vector2(bleed.X, bleed.Y) * stretch, max = area.Max + new Vector2(bleed.Z, bleed.W) * stretch;
            Vector2 uvMin = new Vector2(sprite.Source.Min.X, sprite.Source.Max.Y) * texel,
                uvMax = new Vector2(sprite.Source.Max.X, sprite.Source.Min.Y) * texel;
            if (flip)
                (uvMin.X, uvMax.X) = (uvMax.X, uvMin.X);
            Quad(sprite.Texture, shade, new Area(min, max - min), uvMin, uvMax, colour);
            return;
        }

        // Borders that don't fit side by side share the room there is.
        float squeezeX = MathF.Min(1, area.Width / MathF.Max(border.X + border.Z, 0.001f));
        float squeezeY = MathF.Min(1, area.Height / MathF.Max(border.Y + border.W, 0.001f));
        Span<float> x = [area.Min.X - bleed.X, area.Min.X + border.X * squeezeX, area.Max.X - border.Z * squeezeX, area.Max.X + bleed.Z];
        Span<float> y = [area.Min.Y - bleed.Y, area.Min.Y + border.Y * squeezeY, area.Max.Y - border.W * squeezeY, area.Max.Y + bleed.W];
        Span<float> u =
        [
            sprite.Source.Min.X * texel.X,
            (sprite.Source.Min.X + (bleed.X + border.X) * perUnit.X) * texel.X,
            (sprite.Source.Max.X - (bleed.Z + border.Z) * perUnit.X) * texel.X,
            sprite.Source.Max.X * texel.X,
        ];
        Span<float> v =
        [
            sprite.Source.Max.Y * texel.Y,
            (sprite.Source.Max.Y - (bleed.Y + border.Y) * perUnit.Y) * texel.Y,
            (sprite.Source.Min.Y + (bleed.W + border.W) * perUnit.Y) * texel.Y,
            sprite.Source.Min.Y * texel.Y,
        ];
        float level = LevelOf(perUnit); // one for all nine, or their lines wouldn't meet
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
                if (x[column + 1] > x[column] && y[row + 1] > y[row])
                    Quad(sprite.Texture, shade, new Area(x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]),
                        new Vector2(u[column], v[row]), new Vector2(u[column + 1], v[row + 1]), colour, level);
    }

    /// <summary>The part of a sprite that a hand going round clockwise from the top has passed.</summary>
    public void Sector(Sprite? sprite, UiShade shade, Area area, float share, Colour colour)
    {
        const int Steps = 32;
        uint packed = colour.Faded(_alpha).Packed;
        float level = sprite == null ? 0 : LevelOf(sprite.Source.Size / area.Size);
        Vector2 centre = area.Centre, half = area.Size / 2;
        int steps = Math.Max(1, (int)MathF.Ceiling(Steps * share));
        Vector2 last = Edge(0);
        for (int i = 1; i <= steps; i++)
        {
            Vector2 next = Edge(share * i / steps);
            drawing.Quad(sprite?.Texture, shade, Corner(centre), Corner(last), Corner(next), Corner(next));
            last = next;
        }

        // From the middle to the edge of the rectangle, so that the corners are filled too.
        Vector2 Edge(float turn)
        {
            (float sine, float cosine) = MathF.SinCos(turn * MathF.Tau);
            return centre + new Vector2(sine, cosine) / MathF.Max(MathF.Abs(sine), MathF.Abs(cosine)) * half;
        }

        UiVertex Corner(Vector2 point)
        {
            Vector2 uv = default;
            if (sprite != null)
            {
                Vector2 share = (point - area.Min) / area.Size;
                uv = new Vector2(sprite.Source.Min.X + share.X * sprite.Source.Width, sprite.Source.Max.Y - share.Y * sprite.Source.Height)
                    / new Vector2(sprite.Texture.Width, sprite.Texture.Height);
            }

            return new UiVertex(ToScreen(point), uv, packed, level);
        }
    }

    /// <param name="uvMin">Of the area's lower left corner.</param>
    /// <param name="uvMax">Of its upper right corner.</param>
    /// <param name="level">See <see cref="UiVertex"/>; by itself it follows from the size at which the texture is seen.</param>
    public void Quad(Texture? texture, UiShade shade, Area area, Vector2 uvMin, Vector2 uvMax, Colour colour, float? level = null)
    {
        colour = colour.Faded(_alpha);
        if (colour.A <= 0)
            return;
        float shown = level
            ?? (texture == null ? 0 : LevelOf(Vector2.Abs(uvMax - uvMin) * new Vector2(texture.Width, texture.Height) / area.Size));
        Vector2 min = area.Min, max = area.Max;
        if (Window is { } window)
        {
            Area left = area.Within(window);
            if (left.IsEmpty)
                return;
            Vector2 span = (uvMax - uvMin) / area.Size;
            uvMax = uvMin + (left.Max - min) * span;
            uvMin += (left.Min - min) * span;
            min = left.Min;
            max = left.Max;
        }

        uint packed = colour.Packed;
        drawing.Quad(texture, shade,
            new UiVertex(ToScreen(min), uvMin, packed, shown),
            new UiVertex(ToScreen(new Vector2(min.X, max.Y)), new Vector2(uvMin.X, uvMax.Y), packed, shown),
            new UiVertex(ToScreen(max), uvMax, packed, shown),
            new UiVertex(ToScreen(new Vector2(max.X, min.Y)), new Vector2(uvMax.X, uvMin.Y), packed, shown));
    }

    /// <summary>A quad whose corners already stand on the screen.</summary>
    internal void ScreenQuad(Texture texture, Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax, Colour colour)
    {
        uint packed = colour.Faded(_alpha).Packed;
        drawing.Quad(texture, UiShade.Plain,
            new UiVertex(min, uvMin, packed),
            new UiVertex(new Vector2(min.X, max.Y), new Vector2(uvMin.X, uvMax.Y), packed),
            new UiVertex(max, uvMax, packed),
            new UiVertex(new Vector2(max.X, min.Y), new Vector2(uvMax.X, uvMin.Y), packed));
    }

    /// <summary>See <see cref="UiVertex"/>. Sharper than the rule says: icons are made of edges.</summary>
    /// <param name="texels">For one pixel of the window.</param>
    public static float LevelOf(float texels) => MathF.Max(MathF.Log2(texels) - 0.75f, 0);

    private float LevelOf(Vector2 texelsPerUnit) => LevelOf(MathF.Min(texelsPerUnit.X, texelsPerUnit.Y) / (Scale * PixelsPerUnit));
}
