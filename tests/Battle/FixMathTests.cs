/*
 * Pins the raw results of the fixed-point library, down to the last bit for most scalar functions,
 * since machines that compute the same battle must not drift apart. Numbers have 16 fractional
 * bits, so 65536 stands for 1. The scalar tests compare tables of named cases; vectors and
 * rotations are partly compared to a few decimals only. Where a result differs from exact
 * mathematics, the table holds what the steps give, so a change to an algorithm shows here even if
 * it is more accurate.
 */
using static Zentor.Battle.fixmath;

namespace Zentor.Battle.Tests;

/// <summary>Raw results that every machine must give. Some look wrong, but follow from the defined steps.</summary>
public sealed class FixMathTests
{
    /// <summary>
    /// Also the raw value of -32768, so the number alone does not tell that value from an overflow,
    /// as the parsing cases show.
    /// </summary>
    private const int Overflow = int.MinValue;

    /// <summary>
    /// Products round halves away from zero: raw 3 * 0.5 = 1.5 gives 2, and raw -1 * 0.5 gives -1.
    /// Quotients such as 65536 / 3 = 21845.33 give 21845. 181 * 181 = 32761 still fits, 200 * 200 =
    /// 40000 does not. 30000 / 0.5 = 60000 is 0xEA60 and loses its top bit, leaving 0x6A60. The
    /// smallest number has no positive counterpart, so its absolute value is itself.
    /// </summary>
    [Fact]
    public void Thirty_two_bits()
    {
        (string What, int Expected, int Actual)[] cases =
        [
            ("largest + 1", Overflow, fix16_add(int.MaxValue, 1)),
            ("smallest - 1", Overflow, fix16_sub(int.MinValue, 1)),
            ("raw 1 * 0.5", 1, fix16_mul(1, fix16_half)),
            ("raw -1 * 0.5", -1, fix16_mul(-1, fix16_half)),
            ("raw 3 * 0.5", 2, fix16_mul(3, fix16_half)),
            ("200 * 200", Overflow, fix16_mul(200 << 16, 200 << 16)),
            ("181 * 181", 2147024896, fix16_mul(181 << 16, 181 << 16)),
            ("1 / 3", 21845, fix16_div(fix16_one, 3 << 16)),
            ("-1 / 3", -21845, fix16_div(-fix16_one, 3 << 16)),
            ("7 / 0", Overflow, fix16_div(7 << 16, 0)),
            ("30000 / 0.5 wraps", 0x6A600000, fix16_div(30000 << 16, fix16_half)),
            ("smallest % -1", 0, fix16_mod(int.MinValue, -1)),
            ("|smallest|", int.MinValue, fix16_abs(int.MinValue)),
            ("ceil raw 1", fix16_one, fix16_ceil(1)),
            ("floor -0.5", -fix16_one, fix16_floor(-fix16_half)),
            ("root of 2", 92681, fix16_sqrt(fix16_two)),
            ("root of -4", -fix16_two, fix16_sqrt(-4 << 16)),
            ("root of 0.25", fix16_half, fix16_sqrt(fix16_one / 4)),
            ("root of 27864.7, one too low", 10939889, fix16_sqrt(1826190082)),
            ("2.5 as int", 3, fix16_to_int(fix16_half * 5)),
            ("-2.5 as int", -3, fix16_to_int(fix16_half * -5)),
            ("largest as int wraps", -32767, fix16_to_int(int.MaxValue)),
            ("0.1f", 6554, fix16_from_float(0.1f)),
            ("1e10f", int.MaxValue, fix16_from_float(1e10f)),
            ("not a number", 0, fix16_from_float(float.NaN)),
            ("halfway from 1 to 3", 2, fix16_lerp32(1, 3, 1u << 31)),
            ("saturating", int.MaxValue, fix16_smul(-200 << 16, -200 << 16)),
        ];
        // Assert.All goes through the whole table before it fails, so one run names all the cases
        // that differ.
        Assert.All(cases, c => Assert.True(c.Expected == c.Actual, $"{c.What}: {c.Actual}, not {c.Expected}"));
    }

    /// <summary>
    /// The approximations are not exact at the ends: sin pi gives 508, about 0.008, and sin -pi
    /// gives -402, so the curve is not even symmetric. Arguments outside the domain have fixed
    /// answers too, such as 0 for asin 1.5. Repeat brings -0.5 up into the range from 0 to 2, at
    /// 1.5; PingPong runs 5 back and forth to 1.
    /// </summary>
    [Fact]
    public void Curves()
    {
        (string What, int Expected, int Actual)[] cases =
        [
            ("sin pi/2", 65536, fix16_sin(fix16_pi_div_2)),
            ("sin 1", 55147, fix16_sin(fix16_one)),
            ("sin 3", 9576, fix16_sin(3 << 16)),
            ("sin pi", 508, fix16_sin(fix16_pi)),
            ("sin -pi", -402, fix16_sin(-fix16_pi)),
            ("sin 2 pi", 0, fix16_sin(fix16_pi_mul_2)),
            ("cos pi", -65536, fix16_cos(fix16_pi)),
            ("atan2 1 1", 51471, fix16_atan2(fix16_one, fix16_one)),
            ("atan2 1 -1", 154415, fix16_atan2(fix16_one, -fix16_one)),
            ("atan2 -1 0", -102943, fix16_atan2(-fix16_one, 0)),
            ("atan2 0 -1", 205887, fix16_atan2(0, -fix16_one)),
            ("atan2 0 0", 1686685967, fix16_atan2(0, 0)),
            ("atan 0", -1, fix16_atan(0)),
            ("asin 0.5", 34481, fix16_asin(fix16_half)),
            ("asin 1", fix16_pi_div_2, fix16_asin(fix16_one)),
            ("asin -1", -fix16_pi_div_2, fix16_asin(-fix16_one)),
            ("asin 1.5", 0, fix16_asin(98304)),
            ("acos 0", 102944, fix16_acos(0)),
            ("exp 2", 484244, fix16_exp(fix16_two)),
            ("exp -1", 24110, fix16_exp(-fix16_one)),
            ("exp near the top", 2147460374, fix16_exp(681390)),
            ("exp near the bottom", -16060, fix16_exp(-772242)),
            ("log e", 65536, fix16_log(fix16_e)),
            ("log 100", 301805, fix16_log(100 << 16)),
            ("log 0", Overflow, fix16_log(0)),
            ("log2 3", 103872, fix16_log2(3 << 16)),
            ("log2 0.5", -65536, fix16_log2(fix16_half)),
            ("log2 raw 1", -1048576, fix16_log2(1)),
            ("repeat 7.5 in 2", fix16_one * 3 / 2, Fixed.Repeat(7.5, 2).RawValue),
            ("repeat -0.5 in 2", fix16_one * 3 / 2, Fixed.Repeat(-0.5, 2).RawValue),
            ("ping-pong 5 in 2", fix16_one, Fixed.PingPong(5, 2).RawValue),
        ];
        Assert.All(cases, c => Assert.True(c.Expected == c.Actual, $"{c.What}: {c.Actual}, not {c.Expected}"));
    }

    [Fact]
    public void Sixty_four_bits()
    {
        Assert.Equal(21845, fix64_div(fix16_one, 3 << 16));
        Assert.Equal(458752, fix64_mul(229376, fix16_two));
        Assert.Equal(-1, fix64_mul(-1, fix16_half));
        Assert.Equal(1L << 42, fix64_div(1L << 46, 16 << 16));
        // Exactly, this would be 2^46 = 70368744177664; the defined steps give 1.875 times that.
        // The line above, with 2^46 as its dividend, is still exact.
        Assert.Equal(131941395333120, fix64_div(1L << 50, 16 << 16)); // the first estimate's product wraps
        Assert.Equal(long.MinValue, fix64_div(1, 0));
    }

    /// <summary>
    /// Blanks around the number and a comma as decimal sign are accepted. Anything left over, an
    /// empty text or a number beyond the range gives the overflow value and no exception.
    /// </summary>
    [Theory]
    [InlineData("  -12.5", -819200)]
    [InlineData("0,25 ", 16384)]
    [InlineData("-32768", int.MinValue)]
    [InlineData("32768", Overflow)]
    [InlineData("1.5x", Overflow)]
    [InlineData("", Overflow)]
    public void A_text_becomes_a_number(string text, int raw) => Assert.Equal(raw, Fixed.Parse(text).RawValue);

    [Fact]
    public void Vectors()
    {
        Assert.Equal(5, (double)new FVector2(3, 4).magnitude);
        // 0.6 and 0.8, rounded to the nearest raw value from 39321.6 and 52428.8.
        Assert.Equal(new FVector2(Fixed.FromRaw(39322), Fixed.FromRaw(52429)), new FVector2(3, 4).normalized);

        // The square of 181 is 32761, just under the 32768 that would round up to one raw unit, so
        // the length counts as zero. Normalize then returns 0 and clears the vector itself.
        var tooShort = new FVector2(Fixed.FromRaw(181), Fixed.FromRaw(-181));
        Assert.Equal(Fixed.Zero, tooShort.Normalize());
        Assert.Equal(FVector2.zero, tooShort);

        // A step as long as the whole distance must land exactly on the target.
        Assert.Equal(new FVector2(1, 0), FVector2.MoveTowards(FVector2.zero, new(1, 0), 1));
        // The last argument is a number of decimal places here, not a tolerance.
        Assert.Equal(0, (double)FVector2.Angle(new(2, 1), new(2, 1)), 1);
        Assert.Equal(180, (double)FVector2.Angle(new(1, 0), new(-1, 0)), 1);
        // From up to right is clockwise, which counts as negative.
        Assert.Equal(-90, (double)FVector2.SignedAngle(new(0, 1), new(1, 0)), 1);
        Assert.Equal(205887, FMath.Deg2Rad(180).RawValue);
        // The distance is between two segments, each given by its end points, and it is squared.
        Assert.Equal(1, (double)FMath.DistanceSqr(new(0, 0), new(2, 0), new(1, 1), new(3, 1)), 3); // side by side
        Assert.Equal(0, (double)FMath.DistanceSqr(new(0, 0), new(2, 0), new(1, 1), new(1, -1)), 3); // crossing
    }

    [Fact]
    public void Rotations_in_space()
    {
        FQuaternion quarter = FQuaternion.Euler(0, 0, 90);
        FVector3 turned = quarter * FVector3.right;
        Assert.Equal(1, (double)turned.y, 3);
        Assert.Equal(0, (double)turned.x, 3);
        Assert.Equal(90, (double)quarter.eulerAngles.z, 1);
        quarter.ToAngleAxis(out Fixed angle, out FVector3 axis);
        Assert.Equal(90, (double)angle, 1);
        Assert.Equal(1, (double)axis.z, 2);
        Assert.Equal(45, (double)FQuaternion.Slerp(FQuaternion.identity, quarter, 0.5).eulerAngles.z, 1);
        // From right to up is the same quarter turn about the z axis.
        Assert.True(FQuaternion.FromToRotation(FVector3.right, FVector3.up) == quarter);
        // A quaternion of zeros has no length to divide by and becomes the identity.
        Assert.Equal(FQuaternion.identity, FQuaternion.Normalize(default));
        // Between equal rotations the angle is zero, where the usual formula would divide by its
        // sine.
        Assert.Equal(FQuaternion.identity, FQuaternion.Slerp(FQuaternion.identity, FQuaternion.identity, 0.3));
    }
}
