using System.Diagnostics.CodeAnalysis;

namespace Zentor.Engine;

/// <summary>Sounds that get louder and softer together.</summary>
public sealed class SoundGroup(string name) : IParsable<SoundGroup>
{
    /// <summary>Background music.</summary>
    public static SoundGroup Music { get; } = new("BGM");

    /// <summary>Effects that go on, like the sea: they follow the player's volume while they sound.</summary>
    public static SoundGroup Effects { get; } = new("SE");

    /// <summary>Effects that sound once. Each keeps the volume with which it began.</summary>
    public static SoundGroup Moments { get; } = new("SE");

    public static IReadOnlyList<SoundGroup> All { get; } = [Music, Effects, Moments];

    public string Name { get; } = name;

    /// <summary>0 to 1.</summary>
    public float Volume { get; set; } = 1;

    public static SoundGroup? Find(string name) => name switch { "BGM" => Music, "SE" => Effects, _ => null };

    public static bool TryParse(string? text, IFormatProvider? provider, [MaybeNullWhen(false)] out SoundGroup result) =>
        (result = Find(text ?? "")) != null;

    public static SoundGroup Parse(string text, IFormatProvider? provider) =>
        Find(text) ?? throw new FormatException($"there is no group of sounds '{text}'");
}
