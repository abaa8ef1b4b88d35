using System.Globalization;
using System.Numerics;

namespace Zentor.Engine;

/// <summary>Red, green, blue and opacity from 0 to 1, as they stand on the screen.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1)
{
    public static readonly Colour White = new(1, 1, 1);
    public static readonly Colour Black = new(0, 0, 0);
    public static readonly Colour Clear = new(1, 1, 1, 0);

    public Vector4 Vector => new(R, G, B, A);

    /// <summary>Reads "#rgb", "#rgba", "#rrggbb" and "#rrggbbaa".</summary>
    public static bool TryParse(string text, out Colour colour)
    {
        colour = White;
        if (text.Length is not (4 or 5 or 7 or 9) || text[0] != '#'
            || !uint.TryParse(text.AsSpan(1), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint bits))
        {
            return false;
        }

        int digits = text.Length < 7 ? 1 : 2, parts = (text.Length - 1) / digits;
        uint mask = digits == 1 ? 15u : 255u;
        float Part(int index) => index < parts ? (bits >> (parts - 1 - index) * digits * 4 & mask) / (float)mask : 1;
        colour = new Colour(Part(0), Part(1), Part(2), Part(3));
        return true;
    }

    public static Colour Parse(string text) =>
        TryParse(text, out Colour colour) ? colour : throw new FormatException($"'{text}' is no colour like #35C8F0");

    public Colour WithAlpha(float alpha) => this with { A = alpha };

    public Colour Faded(float by) => this with { A = A * by };

    public static Colour Mix(Colour from, Colour to, float share) =>
        new(from.R + (to.R - from.R) * share, from.G + (to.G - from.G) * share,
            from.B + (to.B - from.B) * share, from.A + (to.A - from.A) * share);

    /// <summary>Four bytes, red first, for a corner of a mesh.</summary>
    public uint Packed => Byte(R) | Byte(G) << 8 | Byte(B) << 16 | Byte(A) << 24;

    public static Colour operator *(Colour a, Colour b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    private static uint Byte(float value) => (uint)(Math.Clamp(value, 0, 1) * 255 + 0.5f);
}
