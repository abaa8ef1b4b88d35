using System.Numerics;

namespace Zentor.Content.Models;

/// <summary>A smooth line from b to c that also minds its neighbours a and d (Catmull-Rom).</summary>
public static class Curve
{
    public static float Between(float a, float b, float c, float d, float t) =>
        b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));

    public static Vector3 Between(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t) =>
        new(Between(a.X, b.X, c.X, d.X, t), Between(a.Y, b.Y, c.Y, d.Y, t), Between(a.Z, b.Z, c.Z, d.Z, t));
}
