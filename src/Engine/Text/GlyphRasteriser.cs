/*
 * Turns one glyph of a font into a greyscale picture of the size asked for. Draw looks the glyph
 * up and has its contours, or those of its parts, flattened into straight edges in pixels. It
 * takes the picture's bounds from these edges, books each edge's signed area in a grid, and sums
 * the grid row by row into bytes. The edge list, the points and both buffers belong to the
 * instance and are reused, so one instance draws one character at a time and the next one
 * overwrites the last picture.
 */
using System.Numerics;

namespace Zentor.Engine;

/// <param name="Left">From the pen to the picture's left edge, in pixels.</param>
/// <param name="Top">From the base line up to its top edge.</param>
/// <param name="Coverage">Row by row from the top. It holds until the next character is drawn.</param>
public readonly record struct GlyphPicture(int Width, int Height, int Left, int Top, ReadOnlyMemory<byte> Coverage);

/// <summary>
/// Draws single characters from a font's outlines. Each edge adds the area to its right to the pixels that it crosses; the
/// running sum along a row is then how much of each pixel is covered.
/// </summary>
public sealed class GlyphRasteriser
{
    /// <summary>
    /// Bits of a point's flag byte. SameX and SameY have two meanings: beside a short step they
    /// make it positive, otherwise they say that the coordinate doesn't change.
    /// </summary>
    private const int OnCurve = 1, ShortX = 2, ShortY = 4, Repeats = 8, SameX = 16, SameY = 32;
    private const int WordArguments = 1, ArgumentsAreOffsets = 2, OneScale = 8, MoreParts = 32, TwoScales = 64, FullMatrix = 128;
    /// <summary>
    /// Parts may refer to further parts, even in a circle; the depth limit ends that.
    /// </summary>
    private const int DeepestParts = 8, MostPoints = 20_000;

    /// <summary>
    /// In pixels from the pen and base line, with y upwards; AddEdge gets them turned round, with y
    /// downwards from the picture's top.
    /// </summary>
    private readonly List<(Vector2 From, Vector2 To)> _lines = [];
    private readonly List<(Vector2 At, bool On)> _points = [];
    /// <summary>
    /// Changes of coverage, not coverage itself: a pixel's value counts for it and for all to its
    /// right in the row.
    /// </summary>
    private float[] _areas = [];
    private byte[] _coverage = [];

    /// <param name="size">Side of the em square in pixels.</param>
    /// <param name="shift">Moves the character right by a part of a pixel.</param>
    /// <returns>Null when the font has no such character or it leaves no mark.</returns>
    public GlyphPicture? Draw(FontFace face, int character, float size, float shift)
    {
        _lines.Clear();
        float scale = size / face.UnitsPerEm;
        if (face.GlyphOf(character) is not (> 0 and var glyph))
            return null;
        // Scale and shift go into the matrix, so all points arrive in pixels and the bounds below
        // include the shift.
        AddGlyph(face, glyph, new Matrix3x2(scale, 0, 0, scale, shift, 0), 0);
        if (_lines.Count == 0)
            return null;

        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach ((Vector2 from, Vector2 to) in _lines)
        {
            min = Vector2.Min(min, Vector2.Min(from, to));
            max = Vector2.Max(max, Vector2.Max(from, to));
        }

        // Rounded outwards to whole pixels, so no edge has a negative coordinate once left and top
        // are taken off.
        int left = (int)MathF.Floor(min.X), top = (int)MathF.Ceiling(max.Y);
        int width = (int)MathF.Ceiling(max.X) - left, height = top - (int)MathF.Floor(min.Y);
        if (width is < 1 or > 2048 || height is < 1 or > 2048)
            return null;
        // Two spare columns: an edge exactly at the right border, x = width, writes to columns
        // width and width + 1. Without them it would spill into the next row.
        int stride = width + 2, room = stride * height;
        // Both buffers grow together and never shrink, so the length of one stands for the other.
        if (_areas.Length < room)
        {
            _areas = new float[room];
            _coverage = new byte[room];
        }

        Array.Clear(_areas, 0, room);
        foreach ((Vector2 from, Vector2 to) in _lines)
            AddEdge(new Vector2(from.X - left, top - from.Y), new Vector2(to.X - left, top - to.Y), stride, height);

        for (int y = 0; y < height; y++)
        {
            float sum = 0;
            for (int x = 0; x < width; x++)
            {
                sum += _areas[y * stride + x];
                // The sign depends on which way a contour runs, so only the amount counts.
                // Contours that run opposite ways cancel out and leave a hole; overlapping ones of
                // the same way add up to 2 and are cut to 1.
                _coverage[y * width + x] = (byte)(MathF.Min(MathF.Abs(sum), 1) * 255 + 0.5f);
            }
        }

        return new GlyphPicture(width, height, left, top, _coverage.AsMemory(0, width * height));
    }

    private void AddGlyph(FontFace face, int glyph, Matrix3x2 place, int depth)
    {
        int at = face.OutlineOf(glyph);
        if (at == 0 || depth > DeepestParts || _lines.Count > MostPoints)
            return;
        int contours = face.Int16(at);
        at += 10; // past the bounds
        if (contours < 0)
            AddParts(face, at, place, depth);
        else
            AddContours(face, at, contours, place);
    }

    /// <summary>Characters made of others: letters with accents.</summary>
    private void AddParts(FontFace face, int at, Matrix3x2 place, int depth)
    {
        int flags;
        do
        {
            // Reads beyond the file give 0, so a broken list of parts ends there, as MoreParts is
            // then missing.
            flags = face.UInt16(at);
            int glyph = face.UInt16(at + 2);
            at += 4;
            Vector2 offset;
            if ((flags & WordArguments) != 0)
            {
                offset = new Vector2(face.Int16(at), face.Int16(at + 2));
                at += 4;
            }
            else
            {
                offset = new Vector2((sbyte)face.UInt8(at), (sbyte)face.UInt8(at + 1));
                at += 2;
            }

            if ((flags & ArgumentsAreOffsets) == 0)
                offset = default; // they would name points to join, which no font of ours does
            var own = new Matrix3x2(1, 0, 0, 1, offset.X, offset.Y);
            if ((flags & OneScale) != 0)
            {
                own.M11 = own.M22 = Share(at);
                at += 2;
            }
            else if ((flags & TwoScales) != 0)
            {
                own.M11 = Share(at);
                own.M22 = Share(at + 2);
                at += 4;
            }
            else if ((flags & FullMatrix) != 0)
            {
                own.M11 = Share(at);
                own.M12 = Share(at + 2);
                own.M21 = Share(at + 4);
                own.M22 = Share(at + 6);
                at += 8;
            }

            // The part's own matrix comes first, then that of the whole. In the other order its
            // offset would be taken as pixels instead of font units.
            AddGlyph(face, glyph, own * place, depth + 1);
        }
        while ((flags & MoreParts) != 0);

        // Fixed point with 14 binary places: 8192 is 0.5, 16384 is 1.
        float Share(int position) => face.Int16(position) / 16384f;
    }

    private void AddContours(FontFace face, int at, int contours, Matrix3x2 place)
    {
        // Each contour gives the index of its last point, so the last entry plus one is the number
        // of points: ends of 3 and 7 make 8.
        int ends = at, count = contours == 0 ? 0 : face.UInt16(at + contours * 2 - 2) + 1;
        if (count is 0 or > MostPoints)
            return;
        at += contours * 2;
        at += 2 + face.UInt16(at); // past the hints

        Span<byte> flags = count <= 1024 ? stackalloc byte[count] : new byte[count];
        for (int i = 0; i < count;)
        {
            byte flag = (byte)face.UInt8(at++);
            int times = (flag & Repeats) != 0 ? face.UInt8(at++) + 1 : 1;
            for (; times > 0 && i < count; times--)
                flags[i++] = flag;
        }

        // All x steps are stored before the y steps. Their length follows from the flags alone, so
        // y's start is found first and both can then be read side by side.
        int yAt = at;
        foreach (byte flag in flags)
            yAt += (flag & ShortX) != 0 ? 1 : (flag & SameX) != 0 ? 0 : 2;
        // Not reset between contours: each first point is a step from the last point of the
        // contour before.
        int x = 0, y = 0, next = 0;
        for (int contour = 0; contour < contours; contour++)
        {
            _points.Clear();
            for (int end = Math.Min(face.UInt16(ends + contour * 2), count - 1); next <= end; next++)
            {
                x += Step(face, ref at, flags[next], ShortX, SameX);
                y += Step(face, ref yAt, flags[next], ShortY, SameY);
                _points.Add((Vector2.Transform(new Vector2(x, y), place), (flags[next] & OnCurve) != 0));
            }

            AddContour();
        }
    }

    private static int Step(FontFace face, ref int at, byte flags, int isShort, int same)
    {
        if ((flags & isShort) != 0)
            return (flags & same) != 0 ? face.UInt8(at++) : -face.UInt8(at++);
        if ((flags & same) != 0)
            return 0;
        at += 2;
        return face.Int16(at - 2);
    }

    /// <summary>Points off the curve pull it; between two of them lies an unwritten one on it.</summary>
    private void AddContour()
    {
        int count = _points.Count;
        if (count < 2)
            return;
        int first = _points.FindIndex(point => point.On);
        Vector2 start = first >= 0 ? _points[first].At : (_points[0].At + _points[^1].At) / 2, at = start;
        Vector2? pull = null;
        // A start on the curve is already reached, so the walk begins after it; a start worked out
        // between two pulling points leaves all points to visit.
        for (int i = first >= 0 ? 1 : 0; i < count; i++)
        {
            (Vector2 point, bool on) = _points[(Math.Max(first, 0) + i) % count];
            if (on)
            {
                To(point);
            }
            else
            {
                if (pull is { } before)
                    To((before + point) / 2);
                pull = point;
            }
        }

        // Closes the contour, using up a pull still open. In an open one the row sums wouldn't
        // return to zero, and ink would run on to the right border.
        To(start);

        void To(Vector2 end)
        {
            if (pull is { } control)
            {
                // Steps so small that no edge is off by more than a twentieth of a pixel.
                float bend = (at - 2 * control + end).Length();
                // The steps grow with the root of the bend: 10 pixels give 5 steps, 40 give 10.
                int steps = Math.Clamp((int)MathF.Ceiling(MathF.Sqrt(bend * 2.5f)), 1, 32);
                Vector2 from = at;
                for (int i = 1; i <= steps; i++)
                {
                    float t = i / (float)steps, s = 1 - t;
                    Vector2 next = s * s * from + 2 * s * t * control + t * t * end;
                    _lines.Add((at, next));
                    at = next;
                }

                pull = null;
            }
            else
            {
                _lines.Add((at, end));
            }

            at = end;
        }
    }

    private void AddEdge(Vector2 from, Vector2 to, int stride, int height)
    {
        // A level edge spans no height, so it adds no area, and the slope below would divide by
        // zero.
        if (from.Y == to.Y)
            return;
        float sign = 1;
        if (from.Y > to.Y)
        {
            (from, to) = (to, from);
            sign = -1;
        }

        float slope = (to.X - from.X) / (to.Y - from.Y), x = from.X;
        for (int row = (int)from.Y; row < Math.Min(height, (int)MathF.Ceiling(to.Y)); row++)
        {
            // The share of this row's height that the edge passes: from 2.25 to 4 it is 0.75 in
            // row 2 and 1 in row 3.
            float tall = MathF.Min(row + 1, to.Y) - MathF.Max(row, from.Y), next = x + slope * tall, area = sign * tall;
            (float low, float high) = x < next ? (x, next) : (next, x);
            int start = row * stride, first = (int)low, last = (int)MathF.Ceiling(high);
            if (last <= first + 1)
            {
                // Within one pixel: what lies right of the edge's middle is covered.
                float share = (low + high) / 2 - first;
                // An upright edge at x = 3.25 through a full row gives 0.75 to pixel 3 and 0.25 to
                // pixel 4, so the sum is 1 from there on.
                _areas[start + first] += area * (1 - share);
                _areas[start + first + 1] += area * share;
            }
            else
            {
                // Over several: each gets what the slanted edge leaves of it.
                float per = 1 / (high - low), into = 1 - (low - first),
                    begin = 0.5f * per * into * into, rest = high - last + 1, end = 0.5f * per * rest * rest;
                _areas[start + first] += area * begin;
                if (last == first + 2)
                {
                    _areas[start + first + 1] += area * (1 - begin - end);
                }
                else
                {
                    // The sum that pixel first + 1 must reach. For a full row from x = 0.5 to 2.5,
                    // per is 0.5 and the pixels get 0.0625, 0.4375, 0.4375 and 0.0625: sums of
                    // 0.0625, 0.5, 0.9375 and 1.
                    float second = per * (1.5f - (low - first));
                    _areas[start + first + 1] += area * (second - begin);
                    for (int pixel = first + 2; pixel < last - 1; pixel++)
                        _areas[start + pixel] += area * per;
                    float before = second + (last - first - 3) * per;
                    _areas[start + last - 1] += area * (1 - before - end);
                }

                _areas[start + last] += area * end;
            }

            x = next;
        }
    }
}
