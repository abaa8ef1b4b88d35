using System.Globalization;

namespace Zentor.Engine;

/// <summary>A colour of a gradient that runs from the top of a picture (0) to its bottom (1).</summary>
public readonly record struct ColourStop(float At, Colour Colour) : IParsable<ColourStop>
{
    /// <summary>"#101D33" stands at the top, "#FFB078@0.24" about a quarter below it.</summary>
    public static bool TryParse(string? text, IFormatProvider? provider, out ColourStop result)
    {
        result = default;
        string[] parts = (text ?? "").Split('@');
        float at = 0;
        if (parts.Length > 2 || !Colour.TryParse(parts[0], out Colour colour)
            || parts.Length == 2 && !float.TryParse(parts[1], NumberStyles.Float, CultureInfo.InvariantCulture, out at))
        {
            return false;
        }

        result = new ColourStop(at, colour);
        return true;
    }

    public static ColourStop Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out ColourStop stop) ? stop
            : throw new FormatException($"'{text}' is no colour with a place like #FFB078@0.24");
}
