/*
 * Tests whether flat shapes touch, in fixed-point and in float forms. For segments, Classify finds
 * where their lines cross, and IsIntersect checks that this point lies within both extents.
 * Capsules and circles compare a squared distance with the square of the summed radii, which needs
 * no root and counts bare contact as touching. ZCollisionHandler uses the Circle2 form to rule out
 * pairs before it compares their shapes.
 */
using System.Numerics;

namespace Zentor.Battle;

public static partial class ZMath
{
    /// <param name="param">Where the lines cross, as ways along them from their centres.</param>
    public static IntersectionType Classify(FSegment2 seg0, FSegment2 seg1, out FVector2 param, out FVector2 diff)
    {
        diff = seg1.Center - seg0.Center;
        Fixed d = seg0.Direction.DotPerp(seg1.Direction);
        if (Fixed.Abs(d) > Fixed.Zero)
        {
            // x runs along seg0 and y along seg1. From centre (0, 0) with direction (1, 0) and
            // centre (3, 2) with direction (0, 1) this gives (3, -2): both lead to (3, 0).
            // Comparing these with an extent needs directions of length 1.
            param = new(diff.DotPerp(seg1.Direction) / d, diff.DotPerp(seg0.Direction) / d);
            return IntersectionType.Point;
        }

        param = default;
        diff.Normalize();
        // The directions are parallel here, so it is one line only if the way between the centres
        // runs along it too.
        return diff.DotPerp(seg1.Direction) == Fixed.Zero ? IntersectionType.Segment : IntersectionType.Empty;
    }

    /// <inheritdoc cref="Classify(FSegment2, FSegment2, out FVector2, out FVector2)"/>
    public static IntersectionType Classify(Segment2 seg0, Segment2 seg1, out Vector2 param, out Vector2 diff)
    {
        diff = seg1.Center - seg0.Center;
        float d = DotPerp(seg0.Direction, seg1.Direction);
        // float.Epsilon is the least positive float, so this allows no tolerance: only an exact
        // zero counts as parallel.
        if (MathF.Abs(d) >= float.Epsilon)
        {
            param = new(DotPerp(diff, seg1.Direction) / d, DotPerp(diff, seg0.Direction) / d);
            return IntersectionType.Point;
        }

        param = default;
        float length = MathF.Sqrt(Dot(diff, diff));
        // Equal centres would divide by zero. The zero vector used instead makes the product below
        // zero, so the result is Segment.
        diff = length > 0f ? new(diff.X / length, diff.Y / length) : default;
        return MathF.Abs(DotPerp(diff, seg1.Direction)) < float.Epsilon ? IntersectionType.Segment : IntersectionType.Empty;
    }

    /// <summary>Segments on one line count as touching, even with a gap between them.</summary>
    public static bool IsIntersect(FSegment2 a, FSegment2 b) => Classify(a, b, out FVector2 param, out _) switch
    {
        IntersectionType.Point => Fixed.Abs(param.x) <= a.Extent && Fixed.Abs(param.y) <= b.Extent,
        IntersectionType.Segment => true,
        _ => false,
    };

    /// <inheritdoc cref="IsIntersect(FSegment2, FSegment2)"/>
    public static bool IsIntersect(Segment2 a, Segment2 b) => Classify(a, b, out Vector2 param, out _) switch
    {
        IntersectionType.Point =>
            Fixed.Abs((Fixed)param.X) <= (Fixed)a.Extent && Fixed.Abs((Fixed)param.Y) <= (Fixed)b.Extent,
        IntersectionType.Segment => true,
        _ => false,
    };

    public static bool IsIntersect(FCapsule2 a, FCapsule2 b)
    {
        Fixed radius = a.Radius + b.Radius;
        // The distance is measured in float and only then turned to Fixed for the comparison.
        return (Fixed)GetSquaredDistanceNative((Segment2)a.Segment, (Segment2)b.Segment) <= radius * radius;
    }

    public static bool IsIntersect(FCircle2 a, FCapsule2 b)
    {
        float radius = a.Radius + b.Radius;
        return GetSquaredDistanceNative((Vector2)a.Origin, (Segment2)b.Segment) <= radius * radius;
    }

    public static bool IsIntersect(FCircle2 a, FCircle2 b)
    {
        Fixed radius = a.Radius + b.Radius;
        // Centres 3 and 4 apart with radii 2 and 3 just touch: 9 + 16 = 25 is not more than 5 * 5.
        return (a.Origin - b.Origin).sqrMagnitude <= radius * radius;
    }

    public static bool IsIntersect(Capsule2 a, Capsule2 b)
    {
        Fixed radius = a.Radius + b.Radius;
        return (Fixed)GetSquaredDistanceNative(a.Segment, b.Segment) <= radius * radius;
    }

    public static bool IsIntersect(Circle2 a, Capsule2 b)
    {
        float radius = a.Radius + b.Radius;
        return GetSquaredDistanceNative(a.Origin, b.Segment) <= radius * radius;
    }

    public static bool IsIntersect(Circle2 a, Circle2 b)
    {
        Vector2 way = a.Origin - b.Origin;
        float radius = a.Radius + b.Radius;
        return Dot(way, way) <= radius * radius;
    }
}
