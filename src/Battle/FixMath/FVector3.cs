/*
 * Computes with vectors of three Fixed numbers, component by component, so the rounding and the
 * Overflow value of Fixed carry through to the results. Lengths go through sqrMagnitude and
 * Fixed.Sqrt, and Normalize, MoveTowards and Angle build on them. The squares have to fit into
 * Fixed as well: a length above about 181 overflows, since 182 * 182 is more than 32767. Set and
 * the instance forms of Normalize and Scale replace the vector they are called on, while the
 * static forms return a new one.
 */
namespace Zentor.Battle;

/// <summary>Three components; the battle only stores it (places in a formation) and never reckons with it.</summary>
public struct FVector3(Fixed x, Fixed y, Fixed z) : IEquatable<FVector3>
{
    public Fixed x = x;
    public Fixed y = y;
    public Fixed z = z;

    public FVector3(Fixed x, Fixed y) : this(x, y, Fixed.Zero)
    {
    }

    public static FVector3 zero => default;
    public static FVector3 one => new(Fixed.One, Fixed.One, Fixed.One);
    public static FVector3 forward => new(Fixed.Zero, Fixed.Zero, Fixed.One);
    public static FVector3 back => -forward;
    public static FVector3 up => new(Fixed.Zero, Fixed.One, Fixed.Zero);
    public static FVector3 down => -up;
    public static FVector3 right => new(Fixed.One, Fixed.Zero, Fixed.Zero);
    public static FVector3 left => -right;

    public readonly Fixed sqrMagnitude => x * x + y * y + z * z;
    public readonly Fixed magnitude => Fixed.Sqrt(sqrMagnitude);
    public readonly FVector3 normalized => Normalize(this);

    public static FVector3 operator +(FVector3 a, FVector3 b) => new(a.x + b.x, a.y + b.y, a.z + b.z);
    public static FVector3 operator -(FVector3 a, FVector3 b) => new(a.x - b.x, a.y - b.y, a.z - b.z);
    public static FVector3 operator -(FVector3 a) => new(-a.x, -a.y, -a.z);
    public static FVector3 operator *(FVector3 a, Fixed d) => new(a.x * d, a.y * d, a.z * d);
    public static FVector3 operator *(Fixed d, FVector3 a) => a * d;
    public static FVector3 operator /(FVector3 a, Fixed d) => new(a.x / d, a.y / d, a.z / d);
    public static bool operator ==(FVector3 a, FVector3 b) => a.x == b.x && a.y == b.y && a.z == b.z;
    public static bool operator !=(FVector3 a, FVector3 b) => !(a == b);

    public void Set(Fixed x, Fixed y, Fixed z) => this = new FVector3(x, y, z);

    public static Fixed SqrMagnitude(FVector3 v) => v.sqrMagnitude;

    public static Fixed Magnitude(FVector3 v) => v.magnitude;

    public void Normalize() => this = Normalize(this);

    public static FVector3 Normalize(FVector3 v)
    {
        Fixed length = v.magnitude;
        // A component below 182 raw (about 0.0028) squares to 0, so a tiny vector gets length 0
        // and becomes zero here. Dividing by that length would put Overflow into each component.
        return length.RawValue >= 1 ? v / length : zero;
    }

    public static Fixed Dot(FVector3 a, FVector3 b) => a.x * b.x + a.y * b.y + a.z * b.z;

    public static FVector3 Cross(FVector3 a, FVector3 b) =>
        new(a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x);

    public static Fixed Distance(FVector3 a, FVector3 b) => (a - b).magnitude;

    /// <summary>
    /// Compares squares, so a vector within max comes back unrounded. max * max has to fit into
    /// Fixed, too.
    /// </summary>
    public static FVector3 ClampMagnitude(FVector3 v, Fixed max) => max * max >= v.sqrMagnitude ? v : Normalize(v) * max;

    public static FVector3 Lerp(FVector3 a, FVector3 b, Fixed t) => LerpUnclamped(a, b, Fixed.Clamp01(t));

    public static FVector3 LerpUnclamped(FVector3 a, FVector3 b, Fixed t) =>
        new(Fixed.Lerp(a.x, b.x, t), Fixed.Lerp(a.y, b.y, t), Fixed.Lerp(a.z, b.z, t));

    public static FVector3 MoveTowards(FVector3 current, FVector3 target, Fixed maxDistanceDelta)
    {
        FVector3 way = target - current;
        Fixed length = way.magnitude;
        // Lands exactly on target once the step reaches it; the test for 0 keeps a negative step
        // from dividing by no length. From 0 to (10, 0, 0) with 3 the result is (3, 0, 0).
        return maxDistanceDelta >= length || length == Fixed.Zero ? target : current + way / length * maxDistanceDelta;
    }

    public static FVector3 Scale(FVector3 a, FVector3 b) => new(a.x * b.x, a.y * b.y, a.z * b.z);

    public void Scale(FVector3 s) => this = Scale(this, s);

    /// <summary>
    /// inNormal has to be of length 1. (1, -1, 0) against up has the dot product -1, so up * 2 is
    /// added: (1, 1, 0).
    /// </summary>
    public static FVector3 Reflect(FVector3 inDirection, FVector3 inNormal) =>
        inNormal * (-Fixed.Two * Dot(inNormal, inDirection)) + inDirection;

    public static FVector3 Project(FVector3 v, FVector3 n)
    {
        Fixed square = Dot(n, n);
        // n needn't be of length 1, as its square is divided out: (3, 4, 0) on (2, 0, 0) gives
        // (12, 0, 0) / 4 = (3, 0, 0).
        return square == Fixed.Zero ? zero : n * Dot(v, n) / square;
    }

    public static FVector3 ProjectOnPlane(FVector3 v, FVector3 n) => v - Project(v, n);

    /// <summary>Without a sign, in degrees; 0 when one of the vectors has no length.</summary>
    public static Fixed Angle(FVector3 from, FVector3 to)
    {
        // The product of both squares has to fit into Fixed: lengths 13 and 13 give 28561, but 14
        // and 14 overflow.
        Fixed lengths = Fixed.Sqrt(from.sqrMagnitude * to.sqrMagnitude);
        return lengths == Fixed.Zero ? Fixed.Zero : FMath.AngleFromCosine(Dot(from, to) / lengths);
    }

    /// <summary>
    /// Positive when axis points the way of Cross(from, to); a dot product of 0 counts as positive,
    /// too, because Sign has no 0.
    /// </summary>
    public static Fixed SignedAngle(FVector3 from, FVector3 to, FVector3 axis) =>
        Angle(from, to) * Fixed.Sign(Dot(axis, Cross(from, to)));

    public static FVector3 Min(FVector3 a, FVector3 b) => new(Fixed.Min(a.x, b.x), Fixed.Min(a.y, b.y), Fixed.Min(a.z, b.z));

    public static FVector3 Max(FVector3 a, FVector3 b) => new(Fixed.Max(a.x, b.x), Fixed.Max(a.y, b.y), Fixed.Max(a.z, b.z));

    public readonly bool Equals(FVector3 other) => this == other;
    public override readonly bool Equals(object? obj) => obj is FVector3 other && this == other;
    public override readonly int GetHashCode() => x.RawValue ^ (y.RawValue << 2) ^ (z.RawValue >> 2);
    public override readonly string ToString() => $"({x}, {y}, {z})";
}
