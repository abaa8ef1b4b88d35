/*
 * Provides the vector arithmetic of the battle plane on fixed-point components. Lengths, distances
 * and angles all go back to sqrMagnitude or Dot, and the angle methods leave the arc cosine to
 * FMath. Operators and static methods return new values, while Set, Normalize and the one-argument
 * Scale change the vector they are called on. Equality and hash code go by exact components, with
 * no tolerance.
 */
using System.Numerics;

namespace Zentor.Battle;

/// <summary>A point or a direction on the battle plane. Sums are formed from left to right, each step to the last bit.</summary>
public struct FVector2(Fixed x, Fixed y) : IEquatable<FVector2>
{
    public Fixed x = x;
    public Fixed y = y;

    public static FVector2 zero => default;
    public static FVector2 one => new(Fixed.One, Fixed.One);
    public static FVector2 up => new(Fixed.Zero, Fixed.One);
    public static FVector2 down => new(Fixed.Zero, -Fixed.One);
    public static FVector2 left => new(-Fixed.One, Fixed.Zero);
    public static FVector2 right => new(Fixed.One, Fixed.Zero);

    /// <summary>
    /// The sum has to fit a 16.16 number, whose range ends just below 32768: a length of 181 gives
    /// 32761 and fits, 182 gives 33124 and doesn't.
    /// </summary>
    public readonly Fixed sqrMagnitude => x * x + y * y;
    public readonly Fixed magnitude => Fixed.Sqrt(sqrMagnitude);

    public readonly FVector2 normalized
    {
        get
        {
            // Normalize changes its target, so it works on a copy and this vector stays as it is.
            FVector2 copy = this;
            copy.Normalize();
            return copy;
        }
    }

    public static FVector2 operator +(FVector2 a, FVector2 b) => new(a.x + b.x, a.y + b.y);
    public static FVector2 operator -(FVector2 a, FVector2 b) => new(a.x - b.x, a.y - b.y);
    public static FVector2 operator -(FVector2 a) => new(-a.x, -a.y);
    public static FVector2 operator *(FVector2 a, Fixed d) => new(a.x * d, a.y * d);
    public static FVector2 operator *(Fixed d, FVector2 a) => a * d;
    /// <summary>
    /// Multiplies component by component; the scalar products are Dot and DotPerp.
    /// </summary>
    public static FVector2 operator *(FVector2 a, FVector2 b) => new(a.x * b.x, a.y * b.y);
    public static FVector2 operator /(FVector2 a, Fixed d) => new(a.x / d, a.y / d);
    public static FVector2 operator /(FVector2 a, FVector2 b) => new(a.x / b.x, a.y / b.y);
    public static bool operator ==(FVector2 a, FVector2 b) => a.x == b.x && a.y == b.y;
    public static bool operator !=(FVector2 a, FVector2 b) => !(a == b);

    public static implicit operator Vector2(FVector2 v) => new(v.x, v.y);
    public static implicit operator Vector3(FVector2 v) => new(v.x, v.y, 0);
    public static implicit operator FVector2(Vector2 v) => new(v.X, v.Y);
    /// <summary>
    /// Drops Z, so a trip through Vector3 keeps only the plane.
    /// </summary>
    public static implicit operator FVector2(Vector3 v) => new(v.X, v.Y);

    public void Set(Fixed x, Fixed y)
    {
        this.x = x;
        this.y = y;
    }

    /// <summary>Makes the length 1 and returns what it was. A vector too short to measure becomes zero.</summary>
    public Fixed Normalize()
    {
        Fixed length = magnitude;
        // Components of 100 raw steps square to less than half a step and vanish, so the length is
        // 0 and the division must be avoided.
        this = length.RawValue >= 1 ? this / length : zero;
        return length;
    }

    public static Fixed Dot(FVector2 a, FVector2 b) => a.x * b.x + a.y * b.y;

    /// <summary>
    /// Positive when o lies counter-clockwise of this vector, negative when clockwise: right with
    /// up gives 1, up with right gives -1.
    /// </summary>
    public readonly Fixed DotPerp(FVector2 o) => x * o.y - y * o.x;

    public static Fixed Distance(FVector2 a, FVector2 b) => (a - b).magnitude;

    /// <summary>
    /// Comparing squares saves the root for vectors that are short enough. (3, 4) with a maximum of
    /// 2 becomes (0.6, 0.8) * 2 = (1.2, 1.6).
    /// </summary>
    public static FVector2 ClampMagnitude(FVector2 v, Fixed max) => max * max >= v.sqrMagnitude ? v : v.normalized * max;

    public static FVector2 Lerp(FVector2 a, FVector2 b, Fixed t) => LerpUnclamped(a, b, Fixed.Clamp01(t));

    public static FVector2 LerpUnclamped(FVector2 a, FVector2 b, Fixed t) => new(Fixed.Lerp(a.x, b.x, t), Fixed.Lerp(a.y, b.y, t));

    public static FVector2 MoveTowards(FVector2 current, FVector2 target, Fixed maxDistanceDelta)
    {
        FVector2 way = target - current;
        Fixed length = way.magnitude;
        // Lands on the target instead of passing it, and the test for 0 guards the division when
        // the step is negative. From (0, 0) towards (3, 4) by 2.5 the result is (1.5, 2).
        return maxDistanceDelta >= length || length == Fixed.Zero ? target : current + way / length * maxDistanceDelta;
    }

    public static FVector2 Scale(FVector2 a, FVector2 b) => a * b;

    public void Scale(FVector2 s) => this *= s;

    /// <summary>
    /// Expects a normal of length 1: (1, -1) against (0, 1) has a dot of -1 and leaves as (1, 1).
    /// </summary>
    public static FVector2 Reflect(FVector2 inDirection, FVector2 inNormal) =>
        inNormal * (-Fixed.Two * Dot(inNormal, inDirection)) + inDirection;

    /// <summary>
    /// A quarter turn counter-clockwise: right becomes up.
    /// </summary>
    public static FVector2 Perpendicular(FVector2 v) => new(-v.y, v.x);

    /// <summary>Without a sign, in degrees; 0 when one of the vectors has no length.</summary>
    public static Fixed Angle(FVector2 from, FVector2 to)
    {
        Fixed lengths = Fixed.Sqrt(from.sqrMagnitude * to.sqrMagnitude);
        return lengths == Fixed.Zero ? Fixed.Zero : FMath.AngleFromCosine(Dot(from, to) / lengths);
    }

    /// <summary>
    /// Counter-clockwise is positive: from right to up is 90, from up to right is -90.
    /// </summary>
    public static Fixed SignedAngle(FVector2 from, FVector2 to) => Angle(from, to) * Fixed.Sign(from.x * to.y - from.y * to.x);

    public static FVector2 Min(FVector2 a, FVector2 b) => new(Fixed.Min(a.x, b.x), Fixed.Min(a.y, b.y));

    public static FVector2 Max(FVector2 a, FVector2 b) => new(Fixed.Max(a.x, b.x), Fixed.Max(a.y, b.y));

    public readonly bool Equals(FVector2 other) => this == other;
    public override readonly bool Equals(object? obj) => obj is FVector2 other && this == other;
    public override readonly int GetHashCode() => x.RawValue ^ (y.RawValue << 2);
    public override readonly string ToString() => $"({x}, {y})";
}
