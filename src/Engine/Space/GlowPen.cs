using System.Numerics;

namespace Zentor.Engine;

/// <summary>Draws soft shapes into a view: all flames, shots, sparks and smoke are made of these.</summary>
public static class GlowPen
{
    /// <summary>A ball of light or smoke that faces the eye.</summary>
    public static void Disc(this View view, Vector3 at, float radius, Colour colour, GlowShape shape = GlowShape.Light)
    {
        if (colour.A <= 0)
            return;
        Vector3 towards = view.Eye - at;
        Vector3 side = Vector3.Normalize(Vector3.Cross(towards,
            MathF.Abs(towards.X) + MathF.Abs(towards.Y) < 1e-4f ? Vector3.UnitY : Vector3.UnitZ)) * radius;
        Vector3 up = Vector3.Normalize(Vector3.Cross(side, towards)) * radius;
        uint packed = colour.Packed;
        view.Glows.Add(new GlowQuad(at - side - up, at + side - up, at + side + up, at - side + up,
            new(-1, -1), new(1, -1), new(1, 1), new(-1, 1), packed, packed, shape));
    }

    /// <summary>Light in the air: as wide as a <see cref="Disc"/>, but so near to the eye that it never dips into the ground.</summary>
    public static void Halo(this View view, Vector3 at, float radius, Colour colour)
    {
        const float nearer = 0.45f;
        view.Disc(Vector3.Mix(at, view.Eye, nearer), radius * (1 - nearer), colour);
    }

    /// <summary>
    /// Place and size of something soft so near to the eye that nothing of it dips into the ground,
    /// which would cut it off with a hard edge. It looks the same from there.
    /// </summary>
    /// <param name="ground">Height of the ground.</param>
    /// <param name="depth">How far it reaches down, as a share of its size.</param>
    public static (Vector3 At, float Size) Above(this View view, float ground, Vector3 at, float size, float depth)
    {
        float lowest = at.Y - size * depth;
        if (lowest >= ground || view.Eye.Y <= ground)
            return (at, size);
        float nearer = (ground - lowest) / (view.Eye.Y - lowest);
        return (Vector3.Mix(at, view.Eye, nearer), size * (1 - nearer));
    }

    /// <summary>A stretched ball: shots and sparks.</summary>
    public static void Streak(this View view, Vector3 from, Vector3 to, float width, Colour colour)
    {
        if (colour.A <= 0)
            return;
        Vector3 side = Side(view, from, to) * width / 2;
        uint packed = colour.Packed;
        view.Glows.Add(new GlowQuad(from - side, from + side, to + side, to - side,
            new(-1, -1), new(1, -1), new(1, 1), new(-1, 1), packed, packed, GlowShape.Light));
    }

    /// <summary>
    /// A ribbon with soft edges through the given points: trails, flames, rings. It closes where the last point is the first.
    /// </summary>
    public static void Ribbon(this View view, ReadOnlySpan<RibbonPoint> points, GlowShape shape = GlowShape.Light)
    {
        bool closed = points.Length > 3 && points[0] == points[^1];
        (int first, int last) = closed ? (points.Length - 2, 1) : (0, points.Length - 1);
        for (int i = 1; i < points.Length; i++)
        {
            RibbonPoint a = points[i - 1], b = points[i];
            if (a.Colour.A <= 0 && b.Colour.A <= 0)
                continue;
            Vector3 before = Side(view, points[i > 1 ? i - 2 : first].At, b.At) * a.Width / 2;
            Vector3 after = Side(view, a.At, points[i + 1 < points.Length ? i + 1 : last].At) * b.Width / 2;
            uint start = a.Colour.Packed, end = b.Colour.Packed;
            // Two halves with the bright line between them: the width may change without the light bending.
            view.Glows.Add(new GlowQuad(a.At - before, a.At, b.At, b.At - after,
                new(0, 1), new(0, 0), new(0, 0), new(0, 1), start, end, shape));
            view.Glows.Add(new GlowQuad(a.At, a.At + before, b.At + after, b.At,
                new(0, 0), new(0, 1), new(0, 1), new(0, 0), start, end, shape));
        }
    }

    /// <summary>A ring that lies flat.</summary>
    public static void Ring(this View view, Vector3 at, float radius, float width, Colour colour)
    {
        const int corners = 32;
        if (colour.A <= 0)
            return;
        Span<RibbonPoint> points = stackalloc RibbonPoint[corners + 1];
        for (int i = 0; i < corners; i++)
        {
            (float sine, float cosine) = MathF.SinCos(i * MathF.Tau / corners);
            points[i] = new RibbonPoint(at + new Vector3(cosine, 0, sine) * radius, width, colour);
        }

        points[corners] = points[0];
        view.Ribbon(points);
    }

    /// <summary>A flat ring in four pieces, with a stroke inwards from each gap.</summary>
    public static void Sight(this View view, Vector3 at, float radius, float width, Colour colour)
    {
        const int corners = 8;
        const float gap = 0.3f, stroke = 0.3f;
        if (colour.A <= 0)
            return;
        Span<RibbonPoint> points = stackalloc RibbonPoint[corners + 1];
        for (int quarter = 0; quarter < 4; quarter++)
        {
            float start = quarter * MathF.Tau / 4;
            for (int i = 0; i <= corners; i++)
                points[i] = new RibbonPoint(at + Out(start + gap + i * (MathF.Tau / 4 - 2 * gap) / corners) * radius, width, colour);
            view.Ribbon(points);
            view.Ribbon(
            [
                new(at + Out(start) * radius * (1 + stroke / 2), width, colour),
                new(at + Out(start) * radius * (1 - stroke), width, colour),
            ]);
        }

        static Vector3 Out(float angle) => new(MathF.Cos(angle), 0, MathF.Sin(angle));
    }

    private static Vector3 Side(View view, Vector3 from, Vector3 to)
    {
        Vector3 side = Vector3.Cross(to - from, view.Eye - from);
        return side.LengthSquared() < 1e-9f ? Vector3.UnitX : Vector3.Normalize(side);
    }
}

public readonly record struct RibbonPoint(Vector3 At, float Width, Colour Colour);
