/*
 * Splits a 64-bit value into 32-bit halves and parses decimal text into a 16.16 fixed-point
 * number. The parser builds the magnitude first and applies the sign last.
 */
namespace Zentor.Battle;

#pragma warning disable CS8981 // the module's names are lower case throughout

/// <summary>Bits and texts of fixed-point numbers.</summary>
public static class fixutil
{
    public static uint lo(long x) => (uint)x;

    /// <summary>
    /// The shift keeps the sign: -1 gives -1 here, but uint.MaxValue in lo.
    /// </summary>
    public static int hi(long x) => (int)(x >> 32);

    /// <summary>Reads a decimal number with a point or a comma; anything else gives <see cref="fixmath.fix16_overflow"/>.</summary>
    public static int fix16_from_str(ReadOnlySpan<char> text)
    {
        int end = text.IndexOf('\0');
        if (end >= 0)
            text = text[..end];

        int at = 0;
        while (at < text.Length && char.IsWhiteSpace(text[at]))
            at++;

        bool negative = at < text.Length && text[at] == '-';
        if (at < text.Length && text[at] is '+' or '-')
            at++;

        uint whole = 0;
        int digits = 0;
        for (; at < text.Length && char.IsDigit(text[at]); at++, digits++)
        {
            // A sixth digit is refused, leading zeros included, so whole can't wrap.
            if (digits == 5)
                return fixmath.fix16_overflow;
            whole = whole * 10 + Digit(text[at]);
        }

        // The range is asymmetric: 32768 passes only after a minus.
        if (digits == 0 || whole > 32768 || (whole > 32767 && !negative))
            return fixmath.fix16_overflow;

        int value = (int)(whole << 16);
        if (at < text.Length && text[at] is '.' or ',')
        {
            at++;
            uint fraction = 0, scale = 1;
            // Five decimals count at most; the last loop checks the rest and drops them.
            for (; at < text.Length && char.IsDigit(text[at]) && scale < 100000; at++)
            {
                scale *= 10;
                fraction = fraction * 10 + Digit(text[at]);
            }

            // For 1.5 this adds 5/10, which is 32768, to 65536 and gives 98304.
            value += fixmath.fix16_div((int)fraction, (int)scale);
        }

        for (; at < text.Length; at++)
        {
            if (!char.IsDigit(text[at]) && !char.IsWhiteSpace(text[at]))
                return fixmath.fix16_overflow;
        }

        return negative ? -value : value;
    }

    /// <summary>
    /// IsDigit also accepts digits of other scripts, for which subtracting '0' would give wrong
    /// values.
    /// </summary>
    private static uint Digit(char c) => (uint)char.GetNumericValue(c);
}
