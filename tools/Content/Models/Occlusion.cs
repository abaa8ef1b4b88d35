using System.Numerics;

namespace Zentor.Content.Models;

/// <summary>How much open sky each corner of each face sees, from 0 to 1: the soft dark in gaps that makes a model look solid.</summary>
public static class Occlusion
{
    private const int Count = 40;

    /// <summary>Golden-angle spiral with more rays near the normal, which is z: each ray then counts the same.</summary>
    private static readonly Vector3[] _rays = [.. Enumerable.Range(0, Count).Select(i =>
    {
        float share = (i + 0.5f) / Count, angle = i * 2.39996f, flat = MathF.Sqrt(share);
        return new Vector3(MathF.Cos(angle) * flat, MathF.Sin(angle) * flat, MathF.Sqrt(1 - share));
    })];

    public static float[][] Bake(IReadOnlyList<Face> faces, float reach)
    {
        var triangles = new TriangleTree(faces);
        var result = new float[faces.Count][];
        Parallel.For(0, faces.Count, index =>
        {
            Face face = faces[index];
            Vector3 normal = face.Normal, centre = face.Centre;
            float middle = Open(centre + normal * reach * 0.004f, normal, triangles, reach);
            result[index] = [.. face.Points.Select(point =>
            {
                // A corner often lies inside a neighbouring part; a point a little further in tells more.
                float open = Open(Vector3.Lerp(point, centre, 0.12f) + normal * reach * 0.004f, normal, triangles, reach);
                return float.Lerp(open, middle, 0.35f);
            })];
        });
        return result;
    }

    private static float Open(Vector3 from, Vector3 normal, TriangleTree triangles, float reach)
    {
        Vector3 side = Vector3.Normalize(Vector3.Cross(normal, MathF.Abs(normal.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX));
        Vector3 other = Vector3.Cross(normal, side);
        float blocked = 0;
        foreach (Vector3 ray in _rays)
            blocked += 1 - triangles.Nearest(from, side * ray.X + other * ray.Y + normal * ray.Z, reach) / reach;
        return 1 - blocked / Count;
    }
}
