/*
 * Represents rotations as quaternions in fixed-point numbers and converts them to and from Euler
 * angles, axis and angle, and pairs of directions. The public members that speak in degrees
 * convert at the border and leave the work to the Internal methods, which use radians. Turning
 * points, inverting and measuring angles rely on a length of 1, which scaling, adding and linear
 * blending don't keep; Normalize restores it. The operator == compares by dot product, whereas
 * Equals and the hash code go by exact components.
 */
namespace Zentor.Battle;

/// <summary>
/// A rotation in space. The battle itself turns on a plane and doesn't need it. Angles are radians unless a name says degrees.
/// </summary>
public struct FQuaternion(Fixed x, Fixed y, Fixed z, Fixed w) : IEquatable<FQuaternion>
{
    // One raw step below 1: two rotations closer than this count as the same.
    private const int AlmostOne = fixmath.fix16_one - 1;

    public Fixed x = x;
    public Fixed y = y;
    public Fixed z = z;
    public Fixed w = w;

    /// <summary>
    /// A default value has four zeros and is no rotation, so start from this one when nothing
    /// should turn.
    /// </summary>
    public static FQuaternion identity => new(Fixed.Zero, Fixed.Zero, Fixed.Zero, Fixed.One);

    /// <summary>In degrees, 0 to 360.</summary>
    public FVector3 eulerAngles
    {
        // The setter's angles may come back as others for the same rotation, because y is
        // recovered only between -90 and 90 before the shift to positive: (0, 120, 0) reads as
        // (180, 60, 180).
        readonly get => Internal_MakePositive(Internal_ToEulerRad(this) * Fixed.Rad2Deg);
        set => this = Internal_FromEulerRad(value * Fixed.Deg2Rad);
    }

    public readonly FQuaternion normalized => Normalize(this);

    /// <summary>
    /// The order matters: applied to a point, q1 * q2 turns it by q2 first and by q1 afterwards.
    /// </summary>
    public static FQuaternion operator *(FQuaternion q1, FQuaternion q2) => new(
        q1.w * q2.x + q1.x * q2.w + q1.y * q2.z - q1.z * q2.y,
        q1.w * q2.y + q1.y * q2.w + q1.z * q2.x - q1.x * q2.z,
        q1.w * q2.z + q1.z * q2.w + q1.x * q2.y - q1.y * q2.x,
        q1.w * q2.w - q1.x * q2.x - q1.y * q2.y - q1.z * q2.z);

    /// <summary>
    /// Changes the length, so the result is a step in a calculation such as Normalize or a blend,
    /// not a rotation by itself.
    /// </summary>
    public static FQuaternion operator *(FQuaternion q, Fixed s) => new(q.x * s, q.y * s, q.z * s, q.w * s);

    public static FQuaternion operator +(FQuaternion a, FQuaternion b) => new(a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w);

    /// <summary>Turns a point.</summary>
    public static FVector3 operator *(FQuaternion q, FVector3 p)
    {
        // Builds the rotation matrix from doubled products without dividing by the length, so q
        // must have length 1. For a quarter turn about z, with z and w about 0.7071, zz and wz are
        // about 1 and (1, 0, 0) goes to (0, 1, 0).
        Fixed x2 = q.x * Fixed.Two, y2 = q.y * Fixed.Two, z2 = q.z * Fixed.Two;
        Fixed xx = q.x * x2, yy = q.y * y2, zz = q.z * z2;
        Fixed xy = q.x * y2, xz = q.x * z2, yz = q.y * z2;
        Fixed wx = q.w * x2, wy = q.w * y2, wz = q.w * z2;
        return new(
            (Fixed.One - (yy + zz)) * p.x + (xy - wz) * p.y + (xz + wy) * p.z,
            (xy + wz) * p.x + (Fixed.One - (xx + zz)) * p.y + (yz - wx) * p.z,
            (xz - wy) * p.x + (yz + wx) * p.y + (Fixed.One - (xx + yy)) * p.z);
    }

    /// <summary>Nearly the same rotation; <see cref="Equals(FQuaternion)"/> compares exactly.</summary>
    public static bool operator ==(FQuaternion a, FQuaternion b) => IsEqualUsingDot(Dot(a, b));

    public static bool operator !=(FQuaternion a, FQuaternion b) => !(a == b);

    public void Set(Fixed x, Fixed y, Fixed z, Fixed w) => this = new FQuaternion(x, y, z, w);

    /// <summary>
    /// For rotations of length 1 this is the cosine of half the angle between them; of a value with
    /// itself it is the squared length.
    /// </summary>
    public static Fixed Dot(FQuaternion a, FQuaternion b) => a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;

    /// <summary>
    /// Raw 65536 is 1, so the dot has to reach 1 in full: 65535 fails and 65536 passes.
    /// </summary>
    public static bool IsEqualUsingDot(Fixed dot) => dot.RawValue > AlmostOne;

    /// <summary>For rotations of length 1.</summary>
    public static FQuaternion Inverse(FQuaternion q) => new(-q.x, -q.y, -q.z, q.w);

    public void Normalize() => this = Normalize(this);

    public static FQuaternion Normalize(FQuaternion q)
    {
        // Four zeros have no direction and become the identity, which also avoids dividing by
        // zero. A square of exactly 1 returns q untouched, without rounding it again.
        Fixed square = Dot(q, q);
        return square == Fixed.Zero ? identity : square == Fixed.One ? q : q * (Fixed.One / Fixed.Sqrt(square));
    }

    /// <summary>In degrees.</summary>
    public static Fixed Angle(FQuaternion a, FQuaternion b)
    {
        // The absolute value treats q and -q, which turn alike, as one rotation, and the cap at 1
        // keeps rounding out of Acos. A dot of 0.5 gives 60 degrees, doubled to 120.
        Fixed dot = Dot(a, b);
        return IsEqualUsingDot(dot) ? Fixed.Zero : Fixed.Acos(Fixed.Min(Fixed.Abs(dot), Fixed.One)) * Fixed.Two * Fixed.Rad2Deg;
    }

    /// <summary>From degrees.</summary>
    public static FQuaternion Euler(Fixed x, Fixed y, Fixed z) => Euler(new FVector3(x, y, z));

    public static FQuaternion Euler(FVector3 degrees) => Internal_FromEulerRad(degrees * Fixed.Deg2Rad);

    /// <param name="axis">Of length 1.</param>
    public static FQuaternion AngleAxis(Fixed angle, FVector3 axis)
    {
        // The angle is in radians here, while ToAngleAxis returns degrees. A quaternion holds the
        // half angle, hence the halving.
        Fixed sin = Fixed.Sin(angle * Fixed.Half);
        return new(axis.x * sin, axis.y * sin, axis.z * sin, Fixed.Cos(angle * Fixed.Half));
    }

    /// <param name="angle">In degrees.</param>
    public readonly void ToAngleAxis(out Fixed angle, out FVector3 axis)
    {
        Internal_ToAxisAngleRad(this, out axis, out angle);
        angle *= Fixed.Rad2Deg;
    }

    public void SetFromToRotation(FVector3 from, FVector3 to) => this = FromToRotation(from, to);

    public static FQuaternion FromToRotation(FVector3 from, FVector3 to)
    {
        from.Normalize();
        to.Normalize();
        Fixed dot = FVector3.Dot(from, to);
        if (dot.RawValue > AlmostOne)
            return identity;
        // Opposite directions have a cross product of zero and so give no axis; they need one
        // chosen for them.
        if (dot.RawValue < -AlmostOne)
        {
            // Half a turn about any axis that stands on the direction.
            FVector3 axis = FVector3.Cross(FVector3.right, from);
            // A direction along x has no cross product with right, but it has one with up.
            if (axis.sqrMagnitude == Fixed.Zero)
                axis = FVector3.Cross(FVector3.up, from);
            // A w of 0 is the cosine of 90 degrees, half of the 180 to turn.
            return Normalize(new(axis.x, axis.y, axis.z, Fixed.Zero));
        }

        // This is twice the cosine of the half angle; dividing the cross product by it leaves the
        // axis times the sine of the half angle. At a right angle s is about 1.4142, and both the
        // axis part and w come to about 0.7071. It can't be 0, since the opposite case has already
        // returned.
        Fixed s = Fixed.Sqrt((Fixed.One + dot) * Fixed.Two);
        FVector3 cross = FVector3.Cross(from, to) * (Fixed.One / s);
        return Normalize(new(cross.x, cross.y, cross.z, s * Fixed.Half));
    }

    public static FQuaternion Lerp(FQuaternion q1, FQuaternion q2, Fixed t) => LerpUnclamped(q1, q2, Fixed.Clamp01(t));

    /// <summary>
    /// The sum isn't brought back to length 1: halfway between two rotations with a dot of 0 it is
    /// about 0.707 long.
    /// </summary>
    public static FQuaternion LerpUnclamped(FQuaternion q1, FQuaternion q2, Fixed t) => q1 * (Fixed.One - t) + q2 * t;

    public static FQuaternion Slerp(FQuaternion q1, FQuaternion q2, Fixed t) => SlerpUnclamped(q1, q2, Fixed.Clamp01(t));

    public static FQuaternion SlerpUnclamped(FQuaternion q1, FQuaternion q2, Fixed t)
    {
        Fixed dot = Dot(q1, q2);
        // Negating q1 keeps its rotation but makes the dot positive, so the blend follows the
        // shorter arc.
        if (dot < Fixed.Zero)
        {
            q1 *= -Fixed.One;
            dot = -dot;
        }

        Fixed angle = Fixed.Acos(dot), sin = Fixed.Sin(angle);
        if (dot >= Fixed.One || sin == Fixed.Zero)
            return LerpUnclamped(q1, q2, t); // the same rotation: there is no arc to follow
        Fixed scale = Fixed.One / sin;
        // The weights follow the arc, so the length stays 1 up to rounding: with a dot of 0 and t
        // at one half, both are about 0.7071.
        return q1 * (Fixed.Sin((Fixed.One - t) * angle) * scale) + q2 * (scale * Fixed.Sin(t * angle));
    }

    public static FQuaternion Internal_FromEulerRad(FVector3 e)
    {
        // The products below amount to z * y * x: a point turns about x first, then y, then z.
        // Internal_ToEulerRad relies on the same order.
        Fixed hx = e.x * Fixed.Half, hy = e.y * Fixed.Half, hz = e.z * Fixed.Half;
        Fixed sx = Fixed.Sin(hx), sy = Fixed.Sin(hy), sz = Fixed.Sin(hz);
        Fixed cx = Fixed.Cos(hx), cy = Fixed.Cos(hy), cz = Fixed.Cos(hz);
        Fixed cycz = cz * cy, sycz = cz * sy, cysz = cy * sz, sysz = sy * sz;
        return new(sx * cycz - cx * sysz, cx * sycz + sx * cysz, cx * cysz - sx * sycz, cx * cycz + sx * sysz);
    }

    public static FVector3 Internal_ToEulerRad(FQuaternion q)
    {
        Fixed ww = q.w * q.w, xx = q.x * q.x, yy = q.y * q.y, zz = q.z * q.z;
        // The sine of the angle about y.
        Fixed t = (q.w * q.y - q.x * q.z) * Fixed.Two;
        if (Fixed.Abs(t) == Fixed.One) // straight up or down: the two other angles turn about one axis
            return new(Fixed.Zero, Fixed.HalfPI, Fixed.Atan2(q.x, q.w) * (t < Fixed.Zero ? Fixed.Two : -Fixed.Two));
        // Rounding can push t a little past 1, where Asin has no value, hence the clamp.
        return new(
            Fixed.Atan2((q.y * q.z + q.w * q.x) * Fixed.Two, ww + (-xx - yy + zz)),
            Fixed.Asin(Fixed.Clamp(t, -Fixed.One, Fixed.One)),
            Fixed.Atan2((q.x * q.y + q.w * q.z) * Fixed.Two, ww + (xx - yy - zz)));
    }

    /// <summary>One turn up or down, no more.</summary>
    public static FVector3 Internal_MakePositive(FVector3 v)
    {
        return new(Positive(v.x), Positive(v.y), Positive(v.z));

        // -90 becomes 270 and 360 becomes 0, but 725 only comes down to 365.
        static Fixed Positive(Fixed c) => c < Fixed.Zero ? c + (Fixed)360 : c >= (Fixed)360 ? c - (Fixed)360 : c;
    }

    public static void Internal_ToAxisAngleRad(FQuaternion q, out FVector3 axis, out Fixed angle)
    {
        Fixed length = Fixed.Sqrt(q.x * q.x + q.y * q.y + q.z * q.z);
        // Without a vector part there is no axis to read, and dividing by the length would fail; a
        // w beyond 1 has no arc cosine. Both cases report no turn, about up.
        if (length == Fixed.Zero || Fixed.Abs(q.w) > Fixed.One)
        {
            axis = FVector3.up;
            angle = Fixed.Zero;
            return;
        }

        Fixed inverse = Fixed.One / length;
        axis = new(q.x * inverse, q.y * inverse, q.z * inverse);
        angle = Fixed.Acos(q.w) * Fixed.Two;
    }

    /// <summary>
    /// Exact, to agree with GetHashCode: rotations that are equal by == can still be separate keys
    /// in a dictionary.
    /// </summary>
    public readonly bool Equals(FQuaternion other) => x == other.x && y == other.y && z == other.z && w == other.w;
    public override readonly bool Equals(object? obj) => obj is FQuaternion other && Equals(other);
    public override readonly int GetHashCode() => x.RawValue ^ (y.RawValue << 2) ^ (z.RawValue >> 2) ^ (w.RawValue >> 1);
    public override readonly string ToString() => $"({x}, {y}, {z}, {w})";
}
