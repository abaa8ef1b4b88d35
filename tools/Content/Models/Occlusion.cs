using System.Numerics;

namespace Zentor.Content.Models;

/// <summary>How much open sky each corner of each face sees, from 0 to 1: the soft dark in gaps that makes a model look solid.</summary>
public static class Occlusion
{
    private const int Rays = 40;

    public static float[][] Bake(IReadOnlyList<Face> faces, float reach)
    {
        (Vector3 A, Vector3 B, Vector3 C, Vector3 Centre, float Radius)[] triangles =
        [
            .. faces.SelectMany(face => Enumerable.Range(1, face.Points.Length - 2).Select(i =>
            {
                (Vector3 a, Vector3 b, Vector3 c) = (face.Points[0], face.Points[i], face.Points[i + 1]);
                Vector3 centre = (a + b + c) / 3;
                float radius = MathF.Sqrt(MathF.Max(Vector3.DistanceSquared(a, centre), MathF.Max(Vector3.DistanceSquared(b, centre), Vector3.DistanceSquared(c, centre))));
                return (a, b, c, centre, radius);
            })),
        ];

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

    private static float Open(Vector3 from, Vector3 normal, (Vector3 A, Vector3 B, Vector3 C, Vector3 Centre, float Radius)[] triangles, float reach)
    {
        var near = triangles.Where(t => Vector3.DistanceSquared(t.Centre, from) < (t.Radius + reach) * (t.Radius + reach)
            && MathF.Max(Vector3.Dot(t.A - from, normal), MathF.Max(Vector3.Dot(t.B - from, normal), Vector3.Dot(t.C - from, normal))) > 1e-4f).ToArray();
        Vector3 side = Vector3.Normalize(Vector3.Cross(normal, MathF.Abs(normal.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX));
        Vector3 other = Vector3.Cross(normal, side);
        float blocked = 0;
        for (int i = 0; i < Rays; i++)
        {
            // Golden-angle spiral with more rays near the normal: each ray then counts the same.
            float share = (i + 0.5f) / Rays, angle = i * 2.39996f, flat = MathF.Sqrt(share);
            Vector3 ray = side * (MathF.Cos(angle) * flat) + other * (MathF.Sin(angle) * flat) + normal * MathF.Sqrt(1 - share);
            float nearest = reach;
            foreach (var (a, b, c, _, _) in near)
                nearest = MathF.Min(nearest, Hit(from, ray, a, b, c));
            blocked += 1 - nearest / reach;
        }
        return 1 - blocked / Rays;
    }

    private static float Hit(Vector3 from, Vector3 ray, Vector3 a, Vector3 b, Vector3 c)
    {
        Vector3 ab = b - a, ac = c - a, p = Vector3.Cross(ray, ac);
        float det = Vector3.Dot(ab, p);
        if (MathF.Abs(det) < 1e-9f) return float.MaxValue;
        Vector3 t = from - a;
        float u = Vector3.Dot(t, p) / det;
        if (u < 0 || u > 1) return float.MaxValue;
        Vector3 q = Vector3.Cross(t, ab);
        float v = Vector3.Dot(ray, q) / det;
        if (v < 0 || u + v > 1) return float.MaxValue;
        float distance = Vector3.Dot(ac, q) / det;
        return distance > 1e-4f ? distance : float.MaxValue;
    }
}
