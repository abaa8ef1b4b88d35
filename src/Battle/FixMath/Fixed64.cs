/*
 * Wraps a raw 64-bit integer with the same 16 fraction bits as Fixed, so a Fixed turns into a
 * Fixed64 without a change to its raw number. Addition, subtraction and comparison work on
 * RawValue directly; multiplication, division and most conversions go through fixmath. A sum or
 * product beyond the range looks like an ordinary number afterwards, so the caller has to keep the
 * operands small enough.
 */
namespace Zentor.Battle;

/// <summary>A large number of the battle (hit points, mileage, score): 48 whole and 16 fraction bits. Overflow wraps.</summary>
public readonly struct Fixed64 : IEquatable<Fixed64>, IComparable<Fixed64>, IFormattable
{
    public static readonly Fixed64 Zero = default;
    public static readonly Fixed64 One = new(fixmath.fix16_one);
    public static readonly Fixed64 Half = new(fixmath.fix16_half);
    public static readonly Fixed64 MinValue = new(fixmath.fix64_minimum);
    public static readonly Fixed64 MaxValue = new(fixmath.fix64_maximum);

    public readonly long RawValue;

    private Fixed64(long raw) => RawValue = raw;

    public static Fixed64 FromRaw(long raw) => new(raw);

    public static Fixed64 operator +(Fixed64 a, Fixed64 b) => new(a.RawValue + b.RawValue);
    public static Fixed64 operator -(Fixed64 a, Fixed64 b) => new(a.RawValue - b.RawValue);
    /// <summary>
    /// The raw product has to fit into 64 bits before it is shifted back, so results are limited to
    /// about 2^31, far below MaxValue: 50000 * 50000 already wraps.
    /// </summary>
    public static Fixed64 operator *(Fixed64 a, Fixed64 b) => new(fixmath.fix64_mul(a.RawValue, b.RawValue));
    /// <summary>
    /// A zero divisor gives MinValue.
    /// </summary>
    public static Fixed64 operator /(Fixed64 a, Fixed64 b) => new(fixmath.fix64_div(a.RawValue, b.RawValue));
    public static Fixed64 operator %(Fixed64 a, Fixed64 b) => new(fixmath.fix64_mod(a.RawValue, b.RawValue));
    public static Fixed64 operator -(Fixed64 a) => new(-a.RawValue);

    public static bool operator <(Fixed64 a, Fixed64 b) => a.RawValue < b.RawValue;
    public static bool operator <=(Fixed64 a, Fixed64 b) => a.RawValue <= b.RawValue;
    public static bool operator >(Fixed64 a, Fixed64 b) => a.RawValue > b.RawValue;
    public static bool operator >=(Fixed64 a, Fixed64 b) => a.RawValue >= b.RawValue;
    public static bool operator ==(Fixed64 a, Fixed64 b) => a.RawValue == b.RawValue;
    public static bool operator !=(Fixed64 a, Fixed64 b) => a.RawValue != b.RawValue;

    /// <summary>
    /// An Overflow arrives as an ordinary -32768 and can't be recognised by Fixed64.
    /// </summary>
    public static implicit operator Fixed64(Fixed value) => new(value.RawValue);
    /// <summary>
    /// Holds for whole numbers from -2^47 to 2^47 - 1; others wrap.
    /// </summary>
    public static implicit operator Fixed64(long value) => new(fixmath.fix64_from_long(value));
    public static implicit operator Fixed64(float value) => new(fixmath.fix64_from_float(value));
    public static implicit operator Fixed64(double value) => new(fixmath.fix64_from_dbl(value));

    /// <summary>Drops the bits that <see cref="Fixed"/> can't hold.</summary>
    public static explicit operator Fixed(Fixed64 value) => Fixed.FromRaw((int)value.RawValue);

    public static implicit operator float(Fixed64 value) => fixmath.fix64_to_float(value.RawValue);
    /// <summary>
    /// Exact as long as the raw number needs no more than 53 bits, which is up to about 137
    /// billion; beyond that the last bits are rounded.
    /// </summary>
    public static implicit operator double(Fixed64 value) => fixmath.fix64_to_dbl(value.RawValue);

    /// <summary>The nearest whole number, halves away from zero.</summary>
    public static implicit operator long(Fixed64 value) => fixmath.fix64_to_long(value.RawValue);

    public static Fixed64 Abs(Fixed64 a) => new(fixmath.fix64_abs(a.RawValue));
    public static Fixed64 Min(Fixed64 a, Fixed64 b) => a < b ? a : b;
    public static Fixed64 Max(Fixed64 a, Fixed64 b) => a > b ? a : b;
    /// <summary>
    /// With lo above hi the result is hi, because Min comes last.
    /// </summary>
    public static Fixed64 Clamp(Fixed64 a, Fixed64 lo, Fixed64 hi) => Min(Max(a, lo), hi);
    public static Fixed64 Clamp01(Fixed64 a) => Clamp(a, Zero, One);

    /// <summary>Never 0: the sign of 0 is 1.</summary>
    public static Fixed64 Sign(Fixed64 f) => new(f.RawValue < 0 ? -fixmath.fix16_one : fixmath.fix16_one);

    /// <summary>
    /// Not clamped. The product has the limit of the * operator, so the distance times t has to
    /// stay below 2^31.
    /// </summary>
    public static Fixed64 Lerp(Fixed64 a, Fixed64 b, Fixed64 t) => a + (b - a) * t;

    public int CompareTo(Fixed64 other) => RawValue.CompareTo(other.RawValue);
    public bool Equals(Fixed64 other) => RawValue == other.RawValue;
    public override bool Equals(object? obj) => obj is Fixed64 other && Equals(other);
    /// <summary>
    /// Folds the upper half into the lower, so numbers that differ only above bit 31 still get
    /// different hashes.
    /// </summary>
    public override int GetHashCode() => (int)RawValue ^ (int)(RawValue >> 32);
    public override string ToString() => fixmath.fix64_to_dbl(RawValue).ToString();
    public string ToString(string? format, IFormatProvider? provider) => fixmath.fix64_to_dbl(RawValue).ToString(format, provider);
}
