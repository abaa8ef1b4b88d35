using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;
using System.Xml.Linq;

namespace Zentor.Engine;

/// <summary>The lighting of a view. Colours are linear, already multiplied by their strength; ways point towards the light.</summary>
public sealed record Light : IParsable<Light>
{
    public Vector3 SunWay { get; init; } = new(-0.44f, 0.82f, -0.24f);
    public Vector3 Sun { get; init; } = Of("#FFE4C8", 1.4f);
    public Vector3 FillWay { get; init; } = new(0.8f, 0.3f, 0.5f);
    public Vector3 Fill { get; init; } = Of("#4FA0E8", 0.4f);
    public Vector3 Sky { get; init; } = Of("#84B4E6", 0.7f);
    public Vector3 Earth { get; init; } = Of("#35507E", 0.5f);
    public Vector3 Rim { get; init; } = Of("#BFE6FF", 0.8f);

    /// <summary>Width of the line round what flies, in units of the world.</summary>
    public float RimWidth { get; init; } = 0.014f;

    public Vector3 Fog { get; init; } = Of("#2B4468", 0.9f);

    /// <summary>Distance ahead where the haze starts and is full; height where it starts and is full.</summary>
    public Vector4 FogReach { get; init; } = new(4, 34, -3, -12);

    /// <summary>The largest share of haze by distance and by depth.</summary>
    public Vector2 Haze { get; init; } = new(0.75f, 0.25f);

    /// <summary>Width and length of the ground that gets shadows; zero for none. The smaller, the sharper the shadows.</summary>
    public Vector2 ShadowReach { get; init; } = new(22, 38);

    public Vector3 ShadowMiddle { get; init; } = new(0, -3.5f, 6);

    /// <summary>The light of most battles.</summary>
    public static Light Default { get; } = new();

    /// <summary>Finds a light of content/styles by its name.</summary>
    public static bool TryParse(string? text, IFormatProvider? provider, [MaybeNullWhen(false)] out Light result) =>
        (result = Styles.FindLight(text ?? "")) != null;

    public static Light Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out Light? light) ? light : throw new FormatException($"there is no light '{text}'");

    /// <summary>A copy of this light with the element's attributes set.</summary>
    internal Light With(XElement element)
    {
        Light light = this;
        foreach (XAttribute attribute in element.Attributes())
        {
            string text = attribute.Value;
            light = attribute.Name.LocalName switch
            {
                "name" or "like" => light,
                "sunWay" => light with { SunWay = Place(text) },
                "sun" => light with { Sun = Of(text) },
                "fillWay" => light with { FillWay = Place(text) },
                "fill" => light with { Fill = Of(text) },
                "sky" => light with { Sky = Of(text) },
                "earth" => light with { Earth = Of(text) },
                "rim" => light with { Rim = Of(text) },
                "rimWidth" => light with { RimWidth = TemplateValues.Numbers(text, 1, 1)[0] },
                "fog" => light with { Fog = Of(text) },
                "fogReach" => light with { FogReach = new Vector4(TemplateValues.Numbers(text, 4, 4)) },
                "haze" => light with { Haze = (Vector2)TemplateValues.Parse(text, typeof(Vector2))! },
                "shadowReach" => light with { ShadowReach = (Vector2)TemplateValues.Parse(text, typeof(Vector2))! },
                "shadowMiddle" => light with { ShadowMiddle = Place(text) },
                _ => throw new FormatException($"a light has no {attribute.Name}"),
            };
        }

        return light;
    }

    /// <summary>A colour as painters write it, made linear.</summary>
    public static Vector3 Of(string hex, float strength)
    {
        Colour c = Colour.Parse(hex);
        return new Vector3(MathF.Pow(c.R, 2.2f), MathF.Pow(c.G, 2.2f), MathF.Pow(c.B, 2.2f)) * strength;
    }

    /// <param name="text">A colour and its strength: "#FFE4C8 1.4".</param>
    private static Vector3 Of(string text) =>
        text.Split(' ') is [var hex, var strength]
        && float.TryParse(strength, NumberStyles.Float, CultureInfo.InvariantCulture, out float number)
            ? Of(hex, number)
            : throw new FormatException($"'{text}' is no colour with its strength, like #FFE4C8 1.4");

    private static Vector3 Place(string text) => (Vector3)TemplateValues.Parse(text, typeof(Vector3))!;
}
