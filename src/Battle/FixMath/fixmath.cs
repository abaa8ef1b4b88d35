/*
 * Does the arithmetic behind Fixed and Fixed64 on plain integers in which 65536 stands for 1.
 * fix16_mul and fix16_div are the base: the sine, arcs, powers and logarithms are built from them,
 * so a change to their rounding changes those results, too. Trouble is told by values rather than
 * exceptions: the plain 32-bit operations give fix16_overflow, and fix16_sadd, fix16_ssub,
 * fix16_smul and fix16_sdiv turn that into an end of the range. Truncations, the order of steps
 * and the number of loop turns shape the last bit, so they are part of the result.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Zentor.Battle;

#pragma warning disable CS8981 // the module's names are lower case throughout

/// <summary>
/// Arithmetic on raw fixed-point numbers: 16 fraction bits in 32 (<c>fix16</c>) or 64 (<c>fix64</c>) bits.
/// Every result is defined to the last bit, so that a battle runs the same on every machine. There is no state,
/// no table and no floating point but for the conversions.
/// </summary>
public static class fixmath
{
    public const int fix16_one = 65536;
    public const int fix16_two = 131072;
    public const int fix16_half = 32768;
    public const int fix16_pi = 205887;
    public const int fix16_pi_div_2 = fix16_pi >> 1;
    public const int fix16_pi_mul_2 = fix16_pi * 2;
    public const int fix16_e = 178145;
    public const int fix16_deg2rad = 1144;
    public const int fix16_rad2deg = 3754936;
    public const int fix16_maximum = int.MaxValue;
    public const int fix16_minimum = int.MinValue;

    /// <summary>The result of addition, subtraction and multiplication outside the range.</summary>
    public const int fix16_overflow = int.MinValue;

    public const long fix64_minimum = long.MinValue;
    public const long fix64_maximum = long.MaxValue;

    public const int FOUR_DIV_PI = 0x145F3;
    public const int _FOUR_DIV_PI2 = unchecked((int)0xFFFF9840);
    public const int X4_CORRECTION_COMPONENT = 0x399A;
    public const int PI_DIV_4 = 0xC90F;
    public const int THREE_PI_DIV_4 = 0x25B2F;

    public static int lzcnt(uint x) => BitOperations.LeadingZeroCount(x);

    public static int lzcnt(ulong x) => BitOperations.LeadingZeroCount(x);

    // ---- 32 bits

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static int fix16_add(int a, int b)
    {
        int sum = a + b;
        // The sum has left the range if its sign differs from the signs of both operands.
        return ((a ^ sum) & (b ^ sum)) < 0 ? fix16_overflow : sum;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static int fix16_sub(int a, int b)
    {
        int difference = a - b;
        return ((a ^ b) & (a ^ difference)) < 0 ? fix16_overflow : difference;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static int fix16_mul(int a, int b)
    {
        long product = (long)a * b;
        long sign = product >> 63;
        // The result takes bits 16 to 47 of the product, so the bits from 47 up have to be copies
        // of the sign.
        if (product >> 47 != sign)
            return fix16_overflow;
        product += sign; // halves go away from zero on both sides
        // Adds bit 15, the highest one dropped. With the 1 already taken off negatives, raw
        // products of 32768 and -32768 give 1 and -1.
        return (int)(product >> 16) + (int)((product >> 15) & 1);
    }

    /// <summary>A quotient outside the range wraps; only a zero divisor gives the overflow value.</summary>
    public static int fix16_div(int a, int b)
    {
        if (b == 0)
            return fix16_overflow;

        // The quotient is built from magnitudes with one bit more than needed, a * 2^17 / b, and
        // that bit does the rounding at the end. For 1 / 2 it is 65536, which is halved to 32768.
        uint remainder = Magnitude(a), divider = Magnitude(b), quotient = 0;
        if (divider >= 0x100000)
        {
            // The first estimate drops the fraction of its product. That loss is part of the result.
            quotient = remainder / ((divider >> 17) + 1);
            remainder -= (uint)(((ulong)quotient * divider) >> 17);
        }

        // The cast to 32 bits is where a large quotient wraps: 30000 / 0.5 comes out as 27232,
        // which is 60000 less 32768.
        quotient += (uint)(((ulong)remainder << 17) / divider);

        int result = (int)((quotient + 1) >> 1);
        return (a ^ b) < 0 ? -result : result;
    }

    public static int fix16_mod(int a, int b) => b switch
    {
        0 => a,
        -1 => 0, // the hardware refuses the smallest number % -1
        _ => a % b,
    };

    public static int fix16_abs(int a) => a < 0 ? -a : a;

    public static int fix16_min(int a, int b) => a < b ? a : b;

    public static int fix16_max(int a, int b) => a > b ? a : b;

    public static int fix16_clamp(int a, int lo, int hi) => fix16_min(fix16_max(a, lo), hi);

    public static int fix16_floor(int a) => a & ~0xFFFF;

    public static int fix16_ceil(int a) => (a & ~0xFFFF) + ((a & 0xFFFF) != 0 ? fix16_one : 0);

    public static int fix16_sadd(int a, int b)
    {
        int result = fix16_add(a, b);
        // An overflowing sum has operands of one sign, so a tells which end was passed.
        return result != fix16_overflow ? result : a >= 0 ? fix16_maximum : fix16_minimum;
    }

    public static int fix16_ssub(int a, int b)
    {
        int result = fix16_sub(a, b);
        return result != fix16_overflow ? result : a >= 0 ? fix16_maximum : fix16_minimum;
    }

    public static int fix16_smul(int a, int b)
    {
        int result = fix16_mul(a, b);
        return result != fix16_overflow ? result : a >= 0 == b >= 0 ? fix16_maximum : fix16_minimum;
    }

    public static int fix16_sdiv(int a, int b)
    {
        int result = fix16_div(a, b);
        // fix16_div gives the overflow value for a zero divisor. b = 0 counts as positive, so the
        // sign of a picks the end.
        return result != fix16_overflow ? result : a >= 0 == b >= 0 ? fix16_maximum : fix16_minimum;
    }

    /// <summary>The root of a negative number is the negated root of its magnitude.</summary>
    public static int fix16_sqrt(int value)
    {
        // Bit by bit, first the whole part, then the fraction. For some numbers near the top of the range the last bit
        // is one too low; a floating-point root would be right there, and different.
        uint left = Magnitude(value), root = 0;
        // bit runs through powers of 4 and has to start at the largest one not above left, or at 0
        // when left is 0. Numbers below 16 can skip the upper places.
        uint bit = left >= 0x100000 ? 1u << 30 : 1u << 18;
        while (bit > left)
            bit >>= 2;
        // Gives the whole root of the raw number. The raw result is 256 times as large, and the
        // eight turns of the second call add those eight bits: 2 (131072) gives 362 here and 92681
        // in the end.
        Digits(ref left, ref root, bit);
        // A remainder above 16 bits wouldn't survive the shift, so the first fraction bit, a half,
        // is taken into the root beforehand; the remainder less the root fits.
        if (left > 0xFFFF)
        {
            left = ((left - root) << 16) - 0x8000;
            root = (root << 16) + 0x8000;
        }
        else
        {
            left <<= 16;
            root <<= 16;
        }

        Digits(ref left, ref root, 1 << 14);
        return value < 0 ? -(int)root : (int)root;

        // Settles one binary place of root per turn: where left covers root + bit, the place is 1
        // and that amount is taken off left. Both go by reference, because the fraction continues
        // from what the whole part leaves.
        static void Digits(ref uint left, ref uint root, uint bit)
        {
            for (; bit != 0; bit >>= 2)
            {
                uint next = root + bit;
                root >>= 1;
                if (left < next)
                    continue;
                left -= next;
                root += bit;
            }
        }
    }

    public static int fix16_lerp8(int a, int b, byte fract) => (int)(((256L - fract) * a + (long)fract * b) >> 8);

    public static int fix16_lerp16(int a, int b, ushort fract) => (int)(((65536L - fract) * a + (long)fract * b) >> 16);

    /// <summary>
    /// The weights add up to 2^32, so the sum stays within 64 bits for all a and b, and no step
    /// like b - a can overflow.
    /// </summary>
    public static int fix16_lerp32(int a, int b, uint fract) => (int)(((0x1_0000_0000L - fract) * a + (long)fract * b) >> 32);

    // ---- Angles, in radians

    /// <summary>Taylor series to the eleventh power. Near a half turn the last power overflows and adds 53 raw.</summary>
    public static int fix16_sin(int angle)
    {
        // Brings the angle within half a turn of 0, as the series gets worse with distance: 5
        // (327680) becomes -84094, about -1.283.
        int t = angle % fix16_pi_mul_2;
        if (t > fix16_pi)
            t -= fix16_pi_mul_2;
        else if (t < -fix16_pi)
            t += fix16_pi_mul_2;

        // Each power is the last one times this square. The factorials divide raw numbers as plain
        // integers, which cuts off the remainder.
        int square = fix16_mul(t, t);
        int power = fix16_mul(t, square);
        int result = t - power / 6;
        power = fix16_mul(power, square);
        result += power / 120;
        power = fix16_mul(power, square);
        result -= power / 5040;
        power = fix16_mul(power, square);
        result += power / 362880;
        power = fix16_mul(power, square);
        return result - power / 39916800;
    }

    public static int fix16_cos(int angle) => fix16_sin(angle + fix16_pi_div_2);

    /// <summary>
    /// A cosine of exactly 0 gives an end of the range instead of the overflow value.
    /// </summary>
    public static int fix16_tan(int angle) => fix16_sdiv(fix16_sin(angle), fix16_cos(angle));

    /// <summary>A parabola with a correction of the fourth power: faster and coarser than <see cref="fix16_sin"/>.</summary>
    public static int fix16_sin_parabola(int x)
    {
        // The parabola is 0 at -pi, 0 and pi. x isn't folded, so it has to lie between those ends.
        int result = fix16_mul(FOUR_DIV_PI, x) + fix16_mul(fix16_mul(_FOUR_DIV_PI2, x), fix16_abs(x));
        return result + fix16_mul(X4_CORRECTION_COMPONENT, fix16_mul(result, fix16_abs(result)) - result);
    }

    public static int fix16_atan2(int y, int x)
    {
        int height = fix16_abs(y);
        // On either side of x = 0 the ratio runs from 1 to -1, and a cubic turns it into an angle.
        // For y = 1, x = 0 it is -1, and -12864 + 64336 + 51471 gives 102943, a quarter turn.
        int ratio = x >= 0 ? fix16_div(x - height, x + height) : fix16_div(x + height, height - x);
        int cube = fix16_mul(fix16_mul(ratio, ratio), ratio);
        int angle = fix16_mul(12864, cube) - fix16_mul(64336, ratio) + (x >= 0 ? PI_DIV_4 : THREE_PI_DIV_4);
        return y < 0 ? -angle : angle;
    }

    public static int fix16_atan(int x) => fix16_atan2(x, fix16_one);

    /// <summary>Zero outside -1 to 1.</summary>
    public static int fix16_asin(int x)
    {
        // At 1 and -1 the formula below would divide by zero.
        if (fix16_abs(x) == fix16_one)
            return x > 0 ? fix16_pi_div_2 : -fix16_pi_div_2;
        if (x > fix16_one || x < -fix16_one)
            return 0;
        // The tangent of the angle is x / sqrt(1 - x * x).
        return fix16_atan(fix16_div(x, fix16_sqrt(fix16_one - fix16_mul(x, x))));
    }

    public static int fix16_acos(int x) => fix16_pi_div_2 - fix16_asin(x);

    // ---- Powers and logarithms

    public static int fix16_exp(int value)
    {
        // Known answers first, then the ends: about 10.397 and up reach the top of the range, and
        // about -11.78 and down come to half a raw unit or so.
        switch (value)
        {
            case 0: return fix16_one;
            case fix16_one: return fix16_e;
            case >= 681391: return fix16_maximum;
            case <= -772243: return 0;
        }

        bool negative = value < 0;
        value = fix16_abs(value);
        int result = value + fix16_one, term = value;
        for (int i = 2; i < 30; i++)
        {
            // Each term is the last one times value / i. For 0.5 the terms 8192, 1365, 171 and 17
            // join 98304, and the last one ends the loop with 108049, about 1.6487.
            term = fix16_mul(term, fix16_div(value, i * fix16_one));
            result += term;
            if (term < 500 && (i > 15 || term < 20))
                break;
        }

        return negative ? fix16_div(fix16_one, result) : result;
    }

    public static int fix16_log(int value)
    {
        const int e4 = 3578144;
        if (value <= 0)
            return fix16_overflow;

        int scaling = 0;
        // Takes out factors of e^4 until value lies between 1 and 100, and counts 4 for each in
        // scaling: 200 becomes 3.66, whose logarithm 1.30 plus 4 gives 5.30.
        for (; value > 100 * fix16_one; scaling += 4)
            value = fix16_div(value, e4);
        for (; value < fix16_one; scaling -= 4)
            value = fix16_mul(value, e4);

        int guess = fix16_two, delta, count = 0;
        // Ends when a step is at most 1 raw either way, or after 11 turns.
        do
        {
            int e = fix16_exp(guess);
            // Newton's step towards e^guess = value. For 100 the first step from 2 would be 12.5,
            // beyond what fix16_exp can hold, hence the limit of 3.
            delta = fix16_min(fix16_div(value - e, e), 3 * fix16_one);
            guess += delta;
        }
        while (count++ < 10 && delta is > 1 or < -1);
        return guess + scaling * fix16_one;
    }

    /// <summary>
    /// Below 1 the logarithm is that of the reciprocal, negated. Raw 1 is 2^-16, whose reciprocal
    /// 65536 wouldn't fit, so it has its own case.
    /// </summary>
    public static int fix16_log2(int x) => x switch
    {
        <= 0 => fix16_overflow,
        1 => -16 * fix16_one,
        < fix16_one => -fix16__log2_inner(fix16_div(fix16_one, x)),
        _ => fix16__log2_inner(x),
    };

    public static int fix16_slog2(int x) => fix16_log2(x);

    private static int fix16__log2_inner(int x)
    {
        int result = 0;
        // The halvings that bring x below 2 count the whole part: 3 becomes 1.5 after one.
        for (; x >= fix16_two; result++)
            x = fix16_rs(x);
        if (x == 0)
            return result << 16;

        // Squaring doubles the logarithm, so each turn brings up one more fraction bit, which is 1
        // if x reaches 2. From 1.5 the square 2.25 gives 1 and leaves 1.125, whose square 1.27
        // gives 0.
        for (int i = 0; i < 16; i++)
        {
            x = fix16_mul(x, x);
            result <<= 1;
            if (x >= fix16_two)
            {
                result |= 1;
                x = fix16_rs(x);
            }
        }

        // One more squaring yields a 17th bit, which only rounds.
        return fix16_mul(x, x) >= fix16_two ? result + 1 : result;
    }

    private static int fix16_rs(int x) => (x >> 1) + (x & 1);

    // ---- 32-bit conversions

    public static int fix16_from_int(int value) => value * fix16_one;

    /// <summary>Rounds half away from zero. Values beyond the range end at its edge; not-a-number gives 0.</summary>
    public static int fix16_from_float(float value)
    {
        float scaled = value * fix16_one;
        return (int)(scaled >= 0 ? scaled + 0.5f : scaled - 0.5f);
    }

    /// <inheritdoc cref="fix16_from_float"/>
    public static int fix16_from_dbl(double value)
    {
        double scaled = value * fix16_one;
        return (int)(scaled >= 0 ? scaled + 0.5 : scaled - 0.5);
    }

    public static float fix16_to_float(int value) => value * (1f / fix16_one);

    public static double fix16_to_dbl(int value) => value * (1.0 / fix16_one);

    /// <summary>Rounds half away from zero; the added half may wrap at the range's ends.</summary>
    public static int fix16_to_int(int value) => (value >= 0 ? value + fix16_half : value - fix16_half) / fix16_one;

    // ---- 64 bits: nothing here detects overflow

    public static long fix64_add(long a, long b) => a + b;

    public static long fix64_sub(long a, long b) => a - b;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static long fix64_mul(long a, long b)
    {
        long product = a * b;
        // Takes 1 off negatives, so that halves go away from zero as in fix16_mul.
        product += product >> 63;
        return (product >> 16) + ((product >> 15) & 1);
    }

    public static long fix64_div(long a, long b)
    {
        if (b == 0)
            return fix64_minimum;

        ulong remainder = Magnitude(a), divider = Magnitude(b), quotient = 0;
        if (divider >= 0x100000)
        {
            quotient = remainder / ((divider >> 17) + 1);
            remainder -= (quotient * divider) >> 17; // the product wraps: part of the result, too
        }

        // The shift by 17 needs the top 17 bits clear; otherwise the division runs in 128 bits.
        quotient += remainder >> 47 == 0
            ? (remainder << 17) / divider
            : (ulong)(((UInt128)remainder << 17) / divider);

        long result = (long)((quotient + 1) >> 1);
        return (a ^ b) < 0 ? -result : result;
    }

    public static long fix64_mod(long a, long b) => b switch
    {
        0 => a,
        -1 => 0,
        _ => a % b,
    };

    public static long fix64_abs(long a) => a < 0 ? -a : a;

    public static long fix64_min(long a, long b) => a < b ? a : b;

    public static long fix64_max(long a, long b) => a > b ? a : b;

    public static long fix64_clamp(long a, long lo, long hi) => fix64_min(fix64_max(a, lo), hi);

    public static long fix64_floor(long a) => a & ~0xFFFFL;

    public static long fix64_ceil(long a) => (a & ~0xFFFFL) + ((a & 0xFFFF) != 0 ? fix16_one : 0);

    public static long fix64_from_long(long value) => value * fix16_one;

    public static long fix64_from_float(float value)
    {
        float scaled = value * fix16_one;
        return (long)(scaled >= 0 ? scaled + 0.5f : scaled - 0.5f);
    }

    public static long fix64_from_dbl(double value)
    {
        double scaled = value * fix16_one;
        return (long)(scaled >= 0 ? scaled + 0.5 : scaled - 0.5);
    }

    public static float fix64_to_float(long value) => value * (1f / fix16_one);

    public static double fix64_to_dbl(long value) => value * (1.0 / fix16_one);

    /// <summary>
    /// Adding a half and then dividing towards zero rounds halves away from it: 1.5 gives 2 and
    /// -1.5 gives -2.
    /// </summary>
    public static long fix64_to_long(long value) => (value >= 0 ? value + fix16_half : value - fix16_half) / fix16_one;

    /// <summary>
    /// The smallest int has no positive counterpart: -a wraps to a itself, and the cast reads that
    /// as 2^31, the right magnitude.
    /// </summary>
    private static uint Magnitude(int a) => (uint)(a < 0 ? -a : a);

    private static ulong Magnitude(long a) => (ulong)(a < 0 ? -a : a);
}
