/*
 * Answers how far a ray travels before it meets the nearest triangle of a set of faces. The
 * constructor cuts the faces into triangles, and Split sorts those in place while it appends boxes
 * depth first, so that an inner box is directly followed by its first half. Nearest walks the
 * boxes with a stack of indices, and each hit shortens the reach, which rules out more boxes.
 */
using System.Numerics;

namespace Zentor.Content.Models;

/// <summary>Triangles in nested boxes, so that a ray is tested only with those near it.</summary>
public sealed class TriangleTree
{
    /// <summary>
    /// Must be at least 1, or Split would divide a single triangle into 0 and 1 without end.
    /// </summary>
    private const int Few = 2;

    private readonly (Vector3 A, Vector3 B, Vector3 C)[] _triangles;
    // Count 0: an inner box, which holds the next one and Other.
    private readonly List<(Vector3 Min, Vector3 Max, int From, int Count, int Other)> _boxes = [];

    public TriangleTree(IEnumerable<Face> faces)
    {
        // Cuts each face into a fan around its first point: five points give (0,1,2), (0,2,3) and
        // (0,3,4).
        _triangles = [.. faces.SelectMany(face =>
            Enumerable.Range(1, face.Points.Length - 2).Select(i => (face.Points[0], face.Points[i], face.Points[i + 1])))];
        if (_triangles.Length > 0)
            Split(0, _triangles.Length);
    }

    /// <summary>Way to the first triangle that the ray meets, at most the given reach.</summary>
    public float Nearest(Vector3 from, Vector3 ray, float reach)
    {
        Vector3 inverse = Vector3.One / ray;
        // An inner box takes one index off and puts two on, so the stack grows by one a level;
        // halving keeps the levels far below 64.
        Span<int> waiting = stackalloc int[64];
        int count = 0;
        if (_boxes.Count > 0)
            waiting[count++] = 0;
        while (count > 0)
        {
            int index = waiting[--count];
            (Vector3 min, Vector3 max, int first, int length, int other) = _boxes[index];
            Vector3 a = (min - from) * inverse, b = (max - from) * inverse, near = Vector3.Min(a, b), far = Vector3.Max(a, b);
            float enter = MathF.Max(near.X, MathF.Max(near.Y, near.Z)), leave = MathF.Min(far.X, MathF.Min(far.Y, far.Z));
            if (enter > leave || leave < 0 || enter > reach)
                continue;
            if (length == 0)
            {
                waiting[count++] = index + 1;
                waiting[count++] = other;
                continue;
            }

            foreach ((Vector3 p, Vector3 q, Vector3 r) in _triangles.AsSpan(first, length))
                reach = MathF.Min(reach, Hit(from, ray, p, q, r));
        }

        return reach;
    }

    private void Split(int from, int count)
    {
        Span<(Vector3 A, Vector3 B, Vector3 C)> part = _triangles.AsSpan(from, count);
        var min = new Vector3(float.MaxValue);
        var max = new Vector3(float.MinValue);
        foreach ((Vector3 a, Vector3 b, Vector3 c) in part)
        {
            min = Vector3.Min(min, Vector3.Min(a, Vector3.Min(b, c)));
            max = Vector3.Max(max, Vector3.Max(a, Vector3.Max(b, c)));
        }

        // A little room, or a flat box would be missed by rays that run along it.
        min -= new Vector3(1e-4f);
        max += new Vector3(1e-4f);
        int box = _boxes.Count;
        _boxes.Add((min, max, from, count <= Few ? count : 0, 0));
        if (count <= Few)
            return;
        Vector3 size = max - min;
        int axis = size.X >= size.Y && size.X >= size.Z ? 0 : size.Y >= size.Z ? 1 : 2;
        // The sum of the corners orders like their centre. Sorting only this part leaves the
        // ranges of earlier boxes valid.
        part.Sort((one, two) => (one.A[axis] + one.B[axis] + one.C[axis]).CompareTo(two.A[axis] + two.B[axis] + two.C[axis]));
        Split(from, count / 2);
        // The second half's place is known only once the whole first half has been added.
        _boxes[box] = _boxes[box] with { Other = _boxes.Count };
        Split(from + count / 2, count - count / 2);
    }

    /// <summary>
    /// Distance in lengths of the ray, from either side of the triangle. A miss gives
    /// float.MaxValue, which cannot shorten the reach; so does a hit within 1e-4 of the start.
    /// </summary>
    private static float Hit(Vector3 from, Vector3 ray, Vector3 a, Vector3 b, Vector3 c)
    {
        Vector3 ab = b - a, ac = c - a, p = Vector3.Cross(ray, ac);
        float det = Vector3.Dot(ab, p);
        if (MathF.Abs(det) < 1e-9f)
            return float.MaxValue;
        Vector3 t = from - a;
        float u = Vector3.Dot(t, p) / det;
        if (u < 0 || u > 1)
            return float.MaxValue;
        Vector3 q = Vector3.Cross(t, ab);
        float v = Vector3.Dot(ray, q) / det;
        if (v < 0 || u + v > 1)
            return float.MaxValue;
        float distance = Vector3.Dot(ac, q) / det;
        return distance > 1e-4f ? distance : float.MaxValue;
    }
}
