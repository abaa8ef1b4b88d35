/*
 * Wraps a raw 32-bit integer as a number type with operators, conversions and functions. The
 * methods unpack RawValue, let fixmath do the work and pack the result again; comparison, equality
 * and hashing use the raw integer directly. Instances don't change after construction. A sum,
 * difference or product out of range and a zero divisor yield Overflow instead of an exception, so
 * a caller who cares has to look for it right after the operation.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Zentor.Battle;

/// <summary>
/// A number of the battle: 16 whole and 16 fraction bits. A result outside the range becomes <see cref="Overflow"/>,
/// which later operations take as an ordinary number.
/// </summary>
public readonly struct Fixed : IEquatable<Fixed>, IComparable<Fixed>, IFormattable,
    IAdditionOperators<Fixed, Fixed, Fixed>, ISubtractionOperators<Fixed, Fixed, Fixed>, IMultiplyOperators<Fixed, Fixed, Fixed>,
    IUnaryNegationOperators<Fixed, Fixed>, IComparisonOperators<Fixed, Fixed, bool>
{
    public static readonly Fixed Zero = default;
    public static readonly Fixed One = new(fixmath.fix16_one);
    public static readonly Fixed Two = new(fixmath.fix16_two);
    public static readonly Fixed Half = new(fixmath.fix16_half);
    public static readonly Fixed PI = new(fixmath.fix16_pi);
    public static readonly Fixed PI2 = new(fixmath.fix16_pi_mul_2);
    public static readonly Fixed HalfPI = new(fixmath.fix16_pi_div_2);
    /// <summary>
    /// Rounded to 1144 raw, so 180 degrees come to 205920 raw, 33 more than PI.
    /// </summary>
    public static readonly Fixed Deg2Rad = new(fixmath.fix16_deg2rad);
    public static readonly Fixed Rad2Deg = new(fixmath.fix16_rad2deg);
    public static readonly Fixed MinValue = new(fixmath.fix16_minimum);
    public static readonly Fixed MaxValue = new(fixmath.fix16_maximum);
    /// <summary>
    /// The same raw number as MinValue, so the two compare equal and a true -32768 can't be told
    /// from an overflow.
    /// </summary>
    public static readonly Fixed Overflow = new(fixmath.fix16_overflow);

    /// <summary>
    /// The value times 65536: 1.5 is 98304.
    /// </summary>
    public readonly int RawValue;

    private Fixed(int raw) => RawValue = raw;

    /// <summary>
    /// Takes the integer as it is, unlike the conversion from int: FromRaw(1) is 1/65536, while
    /// (Fixed)1 has the raw value 65536.
    /// </summary>
    public static Fixed FromRaw(int raw) => new(raw);

    /// <summary>
    /// 30000 + 10000 gives Overflow, and adding 1 to that gives -32767, an ordinary number again.
    /// </summary>
    public static Fixed operator +(Fixed a, Fixed b) => new(fixmath.fix16_add(a.RawValue, b.RawValue));
    public static Fixed operator -(Fixed a, Fixed b) => new(fixmath.fix16_sub(a.RawValue, b.RawValue));
    public static Fixed operator *(Fixed a, Fixed b) => new(fixmath.fix16_mul(a.RawValue, b.RawValue));
    /// <summary>
    /// A zero divisor gives Overflow, but a quotient beyond the range wraps and leaves no mark.
    /// </summary>
    public static Fixed operator /(Fixed a, Fixed b) => new(fixmath.fix16_div(a.RawValue, b.RawValue));
    /// <summary>
    /// The sign is that of a, and a zero divisor gives a back.
    /// </summary>
    public static Fixed operator %(Fixed a, Fixed b) => new(fixmath.fix16_mod(a.RawValue, b.RawValue));
    /// <summary>
    /// Overflow negated stays Overflow, since 32768 has no place in the range.
    /// </summary>
    public static Fixed operator -(Fixed a) => new(-a.RawValue);

    public static bool operator <(Fixed a, Fixed b) => a.RawValue < b.RawValue;
    public static bool operator <=(Fixed a, Fixed b) => a.RawValue <= b.RawValue;
    public static bool operator >(Fixed a, Fixed b) => a.RawValue > b.RawValue;
    public static bool operator >=(Fixed a, Fixed b) => a.RawValue >= b.RawValue;
    public static bool operator ==(Fixed a, Fixed b) => a.RawValue == b.RawValue;
    public static bool operator !=(Fixed a, Fixed b) => a.RawValue != b.RawValue;

    /// <summary>
    /// Holds for -32768 to 32767; beyond that the multiplication by 65536 wraps, and 65536 becomes
    /// 0.
    /// </summary>
    public static implicit operator Fixed(int value) => new(fixmath.fix16_from_int(value));
    /// <summary>
    /// Rounds to the nearest 1/65536, halves away from zero: 0.1f becomes 6554 raw.
    /// </summary>
    public static implicit operator Fixed(float value) => new(fixmath.fix16_from_float(value));
    public static implicit operator Fixed(double value) => new(fixmath.fix16_from_dbl(value));
    /// <summary>
    /// A float has 24 significant bits, so large numbers lose their last fraction bits here; the
    /// conversion to double is exact.
    /// </summary>
    public static implicit operator float(Fixed value) => fixmath.fix16_to_float(value.RawValue);
    public static implicit operator double(Fixed value) => fixmath.fix16_to_dbl(value.RawValue);

    /// <summary>The nearest whole number, halves away from zero.</summary>
    public static implicit operator int(Fixed value) => fixmath.fix16_to_int(value.RawValue);

    public static Fixed Abs(Fixed a) => new(fixmath.fix16_abs(a.RawValue));
    public static Fixed Min(Fixed a, Fixed b) => a < b ? a : b;
    public static Fixed Max(Fixed a, Fixed b) => a > b ? a : b;

    /// <summary>With the bounds the wrong way round the result is <paramref name="hi"/>.</summary>
    public static Fixed Clamp(Fixed a, Fixed lo, Fixed hi) => Min(Max(a, lo), hi);

    public static Fixed Clamp01(Fixed a) => Clamp(a, Zero, One);

    /// <summary>Never 0: the sign of 0 is 1.</summary>
    public static Fixed Sign(Fixed f) => new(f.RawValue < 0 ? -fixmath.fix16_one : fixmath.fix16_one);

    /// <summary>
    /// Towards negative infinity, not towards zero: -0.5 becomes -1.
    /// </summary>
    public static Fixed Floor(Fixed a) => new(fixmath.fix16_floor(a.RawValue));
    public static Fixed Ceil(Fixed a) => new(fixmath.fix16_ceil(a.RawValue));

    /// <summary>Not clamped.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Fixed Lerp(Fixed a, Fixed b, Fixed t) => a + (b - a) * t;

    /// <param name="fract">The way from a to b in units of 2^-32.</param>
    public static Fixed Lerp(Fixed a, Fixed b, uint fract) => new(fixmath.fix16_lerp32(a.RawValue, b.RawValue, fract));

    /// <summary>Folds t into 0 to length.</summary>
    public static Fixed Repeat(Fixed t, Fixed length) => Min(Max(t - Floor(t / length) * length, Zero), length);

    /// <summary>Runs from 0 to length and back.</summary>
    public static Fixed PingPong(Fixed t, Fixed length) => length - Abs(Repeat(t, length * Two) - length);

    /// <summary>
    /// A negative number gives a negative root: -4 gives -2.
    /// </summary>
    public static Fixed Sqrt(Fixed a) => new(fixmath.fix16_sqrt(a.RawValue));
    public static Fixed Sin(Fixed a) => new(fixmath.fix16_sin(a.RawValue));
    public static Fixed Cos(Fixed a) => new(fixmath.fix16_cos(a.RawValue));
    public static Fixed Tan(Fixed a) => new(fixmath.fix16_tan(a.RawValue));
    /// <summary>
    /// 0 for a number beyond -1 to 1, so Acos gives a quarter turn there.
    /// </summary>
    public static Fixed Asin(Fixed a) => new(fixmath.fix16_asin(a.RawValue));
    public static Fixed Acos(Fixed a) => new(fixmath.fix16_acos(a.RawValue));
    public static Fixed Atan(Fixed a) => new(fixmath.fix16_atan(a.RawValue));
    public static Fixed Atan2(Fixed y, Fixed x) => new(fixmath.fix16_atan2(y.RawValue, x.RawValue));
    public static Fixed Exp(Fixed a) => new(fixmath.fix16_exp(a.RawValue));
    public static Fixed Log(Fixed a) => new(fixmath.fix16_log(a.RawValue));
    public static Fixed Log2(Fixed a) => new(fixmath.fix16_log2(a.RawValue));

    /// <summary><see cref="Overflow"/> for a text that is no number of the range.</summary>
    public static Fixed Parse(string text) => new(fixutil.fix16_from_str(text));

    /// <summary>
    /// Overflow sorts before the other numbers, having the smallest raw value.
    /// </summary>
    public int CompareTo(Fixed other) => RawValue.CompareTo(other.RawValue);
    public bool Equals(Fixed other) => RawValue == other.RawValue;
    public override bool Equals(object? obj) => obj is Fixed other && Equals(other);
    public override int GetHashCode() => RawValue;
    public override string ToString() => fixmath.fix16_to_dbl(RawValue).ToString();
    public string ToString(string? format, IFormatProvider? provider) => fixmath.fix16_to_dbl(RawValue).ToString(format, provider);
}
