/*
 * Keeps a circle in single precision and finds the circle round two circles or round a capsule, by
 * the same steps as FCircle2.
 */
using System.Numerics;

namespace Zentor.Battle;

public struct Circle2(Vector2 origin, float radius)
{
    public Vector2 Origin = origin;
    public float Radius = radius;

    /// <inheritdoc cref="FCircle2.Include(FCircle2, FCircle2)"/>
    public static Circle2 Include(Circle2 c1, Circle2 c2)
    {
        (Circle2 small, Circle2 big) = c1.Radius < c2.Radius ? (c1, c2) : (c2, c1);
        Vector2 way = small.Origin - big.Origin;
        float length = MathF.Sqrt(ZMath.Dot(way, way));
        Vector2 direction = new(way.X / length, way.Y / length);
        // With both origins the same, length is 0 and direction is not a number, but then this
        // test holds, as big has the larger or an equal radius.
        if (big.Radius >= small.Radius + length)
            return big;
        return new(
            (big.Origin - direction * big.Radius + (small.Origin + direction * small.Radius)) * 0.5f,
            (small.Radius + (big.Radius + length)) * 0.5f);
    }

    public static Circle2 Include(Capsule2 capsule) =>
        Include(new Circle2(capsule.Segment.P0, capsule.Radius), new Circle2(capsule.Segment.P1, capsule.Radius));
}
