/*
 * Measures squared distances from a point to a segment and between two segments, in fixed-point
 * and, in the methods ending in Native, in single precision. The point methods clamp a projection
 * to the segment's ends. The segment methods boil both segments down to six numbers, from which
 * SegmentDistance gets the result through Skew or Parallel, so both number types share one
 * algorithm. Directions must have length 1, because the formulas leave their squares out.
 */
using System.Numerics;

namespace Zentor.Battle;

public static partial class ZMath
{
    public static Fixed GetSquaredDistance(FVector2 point, FSegment2 seg)
    {
        // The way along the segment to the point's projection, from -Extent at P0 to Extent at P1.
        // With centre (0, 0), direction (1, 0), extent 2 and point (5, 1), t is 5, so P1 = (2, 0)
        // is closest and the result is 9 + 1 = 10.
        Fixed t = FVector2.Dot(seg.Direction, point - seg.Center);
        FVector2 closest = t <= -seg.Extent ? seg.P0 : t >= seg.Extent ? seg.P1 : seg.Center + t * seg.Direction;
        return (closest - point).sqrMagnitude;
    }

    public static float GetSquaredDistanceNative(Vector2 point, Segment2 seg)
    {
        float t = Dot(seg.Direction, point - seg.Center);
        Vector2 closest = t <= -seg.Extent ? seg.P0 : t >= seg.Extent ? seg.P1 : seg.Center + seg.Direction * t;
        Vector2 way = closest - point;
        return Dot(way, way);
    }

    public static Fixed GetSquaredDistance(FSegment2 seg0, FSegment2 seg1)
    {
        FVector2 diff = seg0.Center - seg1.Center;
        return new SegmentDistance<Fixed>(Fixed.Zero, Fixed.Half, Fixed.One)
        {
            a01 = -FVector2.Dot(seg0.Direction, seg1.Direction),
            b0 = FVector2.Dot(diff, seg0.Direction),
            b1 = -FVector2.Dot(diff, seg1.Direction),
            c = diff.sqrMagnitude,
            extent0 = seg0.Extent,
            extent1 = seg1.Extent,
        }.GetSquared();
    }

    public static float GetSquaredDistanceNative(Segment2 seg0, Segment2 seg1)
    {
        Vector2 diff = seg0.Center - seg1.Center;
        return new SegmentDistance<float>(0f, 0.5f, 1f)
        {
            a01 = -Dot(seg0.Direction, seg1.Direction),
            b0 = Dot(diff, seg0.Direction),
            b1 = -Dot(diff, seg1.Direction),
            c = Dot(diff, diff),
            extent0 = seg0.Extent,
            extent1 = seg1.Extent,
        }.GetSquared();
    }

    /// <summary>
    /// With s0 and s1 as the ways along the segments from their centres, the squared distance is
    /// s0² + 2·a01·s0·s1 + s1² + 2·b0·s0 + 2·b1·s1 + c, to be made smallest within both extents.
    /// </summary>
    private struct SegmentDistance<T>(T zero, T half, T one)
        where T : struct, IAdditionOperators<T, T, T>, ISubtractionOperators<T, T, T>, IMultiplyOperators<T, T, T>,
            IUnaryNegationOperators<T, T>, IComparisonOperators<T, T, bool>
    {
        public T a01, b0, b1, c, extent0, extent1;

        public readonly T GetSquared()
        {
            // Shrinks to 0 as the segments become parallel; rounding can take it just below, hence
            // the change of sign.
            T det = one - a01 * a01;
            if (det < zero)
                det = -det;
            T distance = det > zero ? Skew(det) : Parallel();
            return distance > zero ? distance : zero;
        }

        private readonly T Skew(T det)
        {
            // Both ways are det times too large, which saves a division; the limits are scaled by
            // det to match.
            T s0 = a01 * b1 - b0, s1 = a01 * b0 - b1;
            T limit0 = extent0 * det, limit1 = extent1 * det;
            int side0 = Side(s0, limit0), side1 = Side(s1, limit1);
            if (side0 == 0 && side1 == 0)
                return zero; // they cross

            T edge0 = side0 < 0 ? -extent0 : extent0, edge1 = side1 < 0 ? -extent1 : extent1;
            if (side1 == 0)
                return OnEdge(edge0, b0, -(a01 * edge0 + b1), extent1);

            // The best way along segment 0 while segment 1 is held at its end. If that overshoots
            // the end that s0 overshot too, segment 0 is held at its end instead.
            T best0 = -(a01 * edge1 + b0);
            bool beyondCorner = side0 < 0 ? best0 < -extent0 : side0 > 0 && best0 > extent0;
            return beyondCorner
                ? OnEdge(edge0, b0, -(a01 * edge0 + b1), extent1)
                : OnEdge(edge1, b1, best0, extent0);
        }

        private readonly T Parallel()
        {
            // Only the sum or difference of the two ways counts here, so one variable within
            // extent0 + extent1 is enough. With a01 = -1, b0 = 5, b1 = -5, c = 34 and extents of
            // 1, lambda is -2 and the result -2 * (-2 + 10) + 34 = 18.
            T b1Signed = a01 > zero ? -b1 : b1;
            T average = half * (b0 - b1Signed);
            T limit = extent0 + extent1;
            T lambda = Clamp(-average, limit);
            return lambda * (lambda + (average + average)) + c;
        }

        /// <param name="edge">The end of the one segment.</param>
        /// <param name="bEdge">That segment's b.</param>
        /// <param name="best">The best way along the other segment.</param>
        private readonly T OnEdge(T edge, T bEdge, T best, T extent)
        {
            T other = Clamp(best, extent);
            return other * (other - (best + best)) + edge * (edge + (bEdge + bEdge)) + c;
        }

        private static int Side(T value, T limit) => value < -limit ? -1 : value > limit ? 1 : 0;

        private static T Clamp(T value, T limit) => value < -limit ? -limit : value > limit ? limit : value;
    }
}
