using System.Diagnostics.CodeAnalysis;
using System.Numerics;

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

    /// <summary>Most that distance and depth may take away.</summary>
    public Vector2 Haze { get; init; } = new(0.75f, 0.25f);

    /// <summary>Width and length of the ground that gets shadows; zero for none. The less, the sharper they are.</summary>
    public Vector2 ShadowReach { get; init; } = new(22, 38);

    public Vector3 ShadowMiddle { get; init; } = new(0, -3.5f, 6);

    public static Light Battle { get; } = new();

    /// <summary>Haze that begins at the canyon's rim and calms its floor.</summary>
    public static Light Canyon { get; } = new() { FogReach = new Vector4(6, 34, -2.6f, -8.1f), Haze = new Vector2(0.6f, 0.62f) };

    /// <summary>Cooler and calmer than sand is, so that red stays the enemy's.</summary>
    public static Light Desert { get; } = new() { Fog = Of("#2F3A58", 0.85f), FogReach = new Vector4(4, 34, -3, -8.5f), Haze = new Vector2(0.75f, 0.38f) };

    /// <summary>The canyon when the sun has just come over its rim, before the day's dust.</summary>
    public static Light Morning { get; } = new()
    {
        SunWay = new Vector3(0.62f, 0.74f, -0.12f),
        Sun = Of("#FFE8C0", 1.4f),
        Fill = Of("#5CA4D8", 0.4f),
        Sky = Of("#94BCD8", 0.66f),
        Earth = Of("#4C6468", 0.5f),
        Fog = Of("#3C5C70", 0.9f),
        FogReach = new Vector4(6, 34, -2.6f, -8.1f),
        Haze = new Vector2(0.62f, 0.4f),
    };

    /// <summary>The only hour in which the sun reaches the narrows' floor.</summary>
    public static Light CanyonNoon { get; } = Morning with
    {
        SunWay = new Vector3(-0.26f, 0.95f, -0.14f),
        Sun = Of("#FFF0D4", 1.5f),
        Fog = Of("#4C4A58", 0.9f),
        Haze = new Vector2(0.6f, 0.5f),
    };

    /// <summary>Rain that is too polite to interrupt anybody.</summary>
    public static Light Drizzle { get; } = Morning with
    {
        Sun = Of("#DCE0D0", 0.85f),
        Sky = Of("#A4B8B8", 0.74f),
        Fog = Of("#44585C", 0.95f),
        Haze = new Vector2(0.78f, 0.42f),
    };

    /// <summary>Thunder above the rim: the last light comes from the side.</summary>
    public static Light CanyonStorm { get; } = new()
    {
        SunWay = new Vector3(-0.7f, 0.62f, 0.16f),
        Sun = Of("#FFC49C", 1.1f),
        Fill = Of("#6C74D0", 0.5f),
        Sky = Of("#8890C0", 0.62f),
        Earth = Of("#3C3C60", 0.5f),
        Fog = Of("#2C2C4C", 0.95f),
        FogReach = new Vector4(5, 32, -2.6f, -8.1f),
        Haze = new Vector2(0.8f, 0.52f),
    };

    public static Light Night { get; } = new()
    {
        SunWay = new Vector3(0.4f, 0.85f, 0.1f),
        Sun = Of("#B4C8E4", 0.7f),
        Fill = Of("#4A68A8", 0.45f),
        Sky = Of("#7C92BC", 0.4f),
        Earth = Of("#263248", 0.5f),
        Fog = Of("#0C1424", 0.9f),
        Haze = new Vector2(0.8f, 0.35f),
    };

    /// <summary>After sunset, when the lighthouses have been lit.</summary>
    public static Light Twilight { get; } = new()
    {
        SunWay = new Vector3(-0.7f, 0.64f, 0.2f),
        Sun = Of("#F0B4C8", 0.8f),
        Fill = Of("#5C6CE0", 0.5f),
        Sky = Of("#A890DC", 0.58f),
        Earth = Of("#3C3470", 0.5f),
        Rim = Of("#FFD0D8", 0.8f),
        Fog = Of("#35265C", 0.9f),
        Haze = new Vector2(0.75f, 0.35f),
    };

    public static Light Rain { get; } = new()
    {
        Sun = Of("#D0D8D4", 0.75f),
        Sky = Of("#9CB0B4", 0.72f),
        Fog = Of("#2E4046", 0.95f),
        Haze = new Vector2(0.85f, 0.45f),
    };

    /// <summary>Early in the morning.</summary>
    public static Light Mist { get; } = new()
    {
        Sun = Of("#FFE2C4", 1.15f),
        Sky = Of("#B0C8D0", 0.75f),
        Fog = Of("#4E707C", 0.95f),
        FogReach = new Vector4(-4, 24, -2, -10),
        Haze = new Vector2(0.88f, 0.42f),
    };

    public static Light Noon { get; } = new()
    {
        SunWay = new Vector3(-0.2f, 0.95f, -0.12f),
        Sun = Of("#FFF3DC", 1.75f),
        Sky = Of("#9CC0E8", 0.75f),
        Fog = Of("#4C4A5C", 0.9f),
        Haze = new Vector2(0.6f, 0.38f),
    };

    public static Light Sand { get; } = new()
    {
        Sun = Of("#FFDDB8", 0.9f),
        Sky = Of("#A89A90", 0.7f),
        Fog = Of("#4C4040", 0.85f),
        FogReach = new Vector4(-4, 24, -2, -10),
        Haze = new Vector2(0.9f, 0.5f),
    };

    public static Light Ember { get; } = new()
    {
        SunWay = new Vector3(-0.75f, 0.6f, -0.1f),
        Sun = Of("#FFA878", 1.35f),
        Fill = Of("#5A5AD0", 0.5f),
        Sky = Of("#7C80C8", 0.6f),
        Fog = Of("#2A2850", 0.9f),
        FogReach = new Vector4(4, 34, -3, -8.5f),
        Haze = new Vector2(0.8f, 0.6f),
    };

    /// <summary>The last quarter of an hour before the Curfew: low and golden.</summary>
    public static Light Sunset { get; } = new()
    {
        SunWay = new Vector3(-0.72f, 0.62f, 0.2f),
        Sun = Of("#FFD2A0", 1.2f),
        FillWay = new Vector3(0.7f, 0.35f, -0.5f),
        Fill = Of("#A070C8", 0.4f),
        Sky = Of("#B0A0C0", 0.6f),
        Earth = Of("#4C5070", 0.5f),
        Rim = Of("#FFD9B0", 0.8f),
        Fog = Of("#5E4258", 0.85f),
        Haze = new Vector2(0.7f, 0.3f),
    };

    public static Light Storm { get; } = new()
    {
        Sun = Of("#C0CCE4", 1.0f),
        Sky = Of("#8C9CC4", 0.7f),
        Fog = Of("#2A3450", 0.95f),
        Haze = new Vector2(0.8f, 0.46f),
    };

    /// <summary>A low white sun over ice.</summary>
    public static Light Frost { get; } = new()
    {
        SunWay = new Vector3(-0.66f, 0.62f, 0.1f),
        Sun = Of("#E2ECFA", 1.0f),
        Fill = Of("#5C78D8", 0.45f),
        Sky = Of("#8CB0E0", 0.62f),
        Earth = Of("#30507C", 0.5f),
        Fog = Of("#33506E", 0.9f),
        FogReach = new Vector4(2, 30, -3, -12),
        Haze = new Vector2(0.85f, 0.3f),
    };

    /// <summary>The north at noon in winter: a night with a blue rim.</summary>
    public static Light PolarNight { get; } = Frost with
    {
        Sun = Of("#9CB4E0", 0.5f),
        Fill = Of("#3C58B0", 0.4f),
        Sky = Of("#6C88BC", 0.36f),
        Earth = Of("#1E2C48", 0.5f),
        Fog = Of("#0A1226", 0.92f),
        Haze = new Vector2(0.8f, 0.42f),
    };

    /// <summary>Ice that the northern lights have made green.</summary>
    public static Light GreenSky { get; } = Frost with
    {
        Sun = Of("#B4E8D4", 0.6f),
        Fill = Of("#48D8A0", 0.5f),
        Sky = Of("#70A8B8", 0.46f),
        Earth = Of("#1C4450", 0.5f),
        Rim = Of("#B4FFE0", 0.85f),
        Fog = Of("#0E2C38", 0.92f),
        Haze = new Vector2(0.8f, 0.36f),
    };

    /// <summary>The sun goes down over ice, and for once nobody minds.</summary>
    public static Light NorthSunset { get; } = Frost with
    {
        SunWay = new Vector3(-0.74f, 0.56f, 0.24f),
        Sun = Of("#FFC89C", 1.15f),
        Fill = Of("#7070DC", 0.5f),
        Sky = Of("#A49CCC", 0.58f),
        Earth = Of("#48507C", 0.5f),
        Rim = Of("#FFDCC0", 0.8f),
        Fog = Of("#4A3C60", 0.88f),
    };

    /// <summary>Rose and violet, as pale ground throws the evening back.</summary>
    public static Light Salt { get; } = new()
    {
        SunWay = new Vector3(0.7f, 0.6f, -0.1f),
        Sun = Of("#FFC4A4", 1.05f),
        FillWay = new Vector3(-0.8f, 0.3f, 0.4f),
        Fill = Of("#5068C8", 0.55f),
        Sky = Of("#9C90CC", 0.55f),
        Earth = Of("#584A78", 0.5f),
        Rim = Of("#FFD9C4", 0.8f),
        Fog = Of("#3C3058", 0.9f),
        FogReach = new Vector4(4, 34, -3, -8.5f),
        Haze = new Vector2(0.8f, 0.5f),
    };

    /// <summary>The blink of a storm.</summary>
    public static Light Lightning { get; } = Storm with { Sun = Of("#E4ECFF", 1.5f), Sky = Of("#C4D4FF", 0.85f), Fog = Of("#3C4668", 0.95f) };

    public static Light Hangar { get; } = new()
    {
        SunWay = new Vector3(-0.55f, 0.75f, -0.6f),
        Sun = Of("#FFF0DC", 1f),
        FillWay = new Vector3(0.35f, 0.3f, 0.9f),
        Fill = Of("#FF9E5E", 1.2f),
        Sky = Of("#7FB0EA", 0.5f),
        Earth = Of("#4FB4E0", 0.42f),
        Rim = Of("#BFE6FF", 0.45f),
        RimWidth = 0.0032f,
        Haze = Vector2.Zero,
        ShadowReach = new Vector2(7),
        ShadowMiddle = Vector3.Zero,
    };

    /// <summary>The harbour's waters after sunset: far land melts into the red of the sky.</summary>
    public static Light Dusk { get; } = new()
    {
        SunWay = new Vector3(-0.5f, 0.55f, -0.35f),
        Sun = Of("#FFD8B4", 1.0f),
        FillWay = new Vector3(0.1f, 0.12f, 0.98f),
        Fill = Of("#FF8E58", 1.4f),
        Sky = Of("#7F96E8", 0.75f),
        Earth = Of("#34508C", 0.5f),
        Rim = Of("#FFC9A0", 1.1f),
        RimWidth = 0.0032f,
        Fog = Of("#B0606A", 0.75f),
        FogReach = new Vector4(16, 100, -3, -12),
        Haze = new Vector2(0.9f, 0),
        ShadowReach = new Vector2(20),
        ShadowMiddle = Vector3.Zero,
    };

    /// <summary>The same waters on a late afternoon.</summary>
    public static Light Afternoon { get; } = Dusk with
    {
        Sun = Of("#FFE6BE", 1.7f),
        Fill = Of("#FFC890", 0.8f),
        Sky = Of("#9CC4F0", 0.85f),
        Earth = Of("#5C84A0", 0.55f),
        Fog = Of("#A0B4C8", 0.85f),
    };

    /// <summary>Ice under a green sky: cold light from above, and far land melts into the night.</summary>
    public static Light Aurora { get; } = Dusk with
    {
        Sun = Of("#E4ECFF", 0.9f),
        Fill = Of("#4FD8A4", 0.9f),
        Sky = Of("#78A8D8", 0.75f),
        Earth = Of("#28507C", 0.5f),
        Rim = Of("#B4FFE0", 0.9f),
        Fog = Of("#2A5468", 0.8f),
    };

    /// <summary>Rooms with lamps under the ceiling and the evening outside.</summary>
    public static Light Lamplight { get; } = new()
    {
        SunWay = new Vector3(0, 0.88f, -0.47f),
        Sun = Of("#FFDEBC", 1.5f),
        FillWay = new Vector3(-0.9f, 0.1f, -0.3f),
        Fill = Of("#5F8CE0", 0.5f),
        Sky = Of("#C8A890", 0.7f),
        Earth = Of("#6A74A8", 0.6f),
        Rim = Of("#FFD8B0", 0.8f),
        RimWidth = 0.003f,
        Haze = Vector2.Zero,
        ShadowReach = new Vector2(7),
        ShadowMiddle = Vector3.Zero,
    };

    /// <summary>Their names are those of the lights above, in small letters.</summary>
    public static bool TryParse(string? text, IFormatProvider? provider, [MaybeNullWhen(false)] out Light result) =>
        (result = text switch
        {
            "battle" => Battle,
            "canyon" => Canyon,
            "morning" => Morning,
            "canyon-noon" => CanyonNoon,
            "canyon-storm" => CanyonStorm,
            "drizzle" => Drizzle,
            "desert" => Desert,
            "night" => Night,
            "twilight" => Twilight,
            "rain" => Rain,
            "mist" => Mist,
            "noon" => Noon,
            "sand" => Sand,
            "ember" => Ember,
            "sunset" => Sunset,
            "storm" => Storm,
            "frost" => Frost,
            "polar-night" => PolarNight,
            "green-sky" => GreenSky,
            "north-sunset" => NorthSunset,
            "salt" => Salt,
            "lightning" => Lightning,
            "hangar" => Hangar,
            "dusk" => Dusk,
            "afternoon" => Afternoon,
            "aurora" => Aurora,
            "lamplight" => Lamplight,
            _ => null,
        }) != null;

    public static Light Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out Light? light) ? light : throw new FormatException($"there is no light '{text}'");

    /// <summary>A colour as painters write it, made linear.</summary>
    public static Vector3 Of(string hex, float strength)
    {
        Colour c = Colour.Parse(hex);
        return new Vector3(MathF.Pow(c.R, 2.2f), MathF.Pow(c.G, 2.2f), MathF.Pow(c.B, 2.2f)) * strength;
    }
}
