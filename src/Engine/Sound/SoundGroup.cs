using System.Diagnostics.CodeAnalysis;

namespace Zentor.Engine;

/// <summary>Sounds that get louder and softer together.</summary>
public sealed class SoundGroup(string name) : IParsable<SoundGroup>
{
    /// <summary>Background music.</summary>
    public static SoundGroup Music { get; } = new("BGM");

    public static SoundGroup Effects { get; } = new("SE");

    public string Name { get; } = name;

    /// <summary>0 to 1.</summary>
    public float Volume { get; set; } = 1;

    public static SoundGroup? Find(string name) => name switch { "BGM" => Music, "SE" => Effects, _ => null };

    public static bool TryParse(string? text, IFormatProvider? provider, [MaybeNullWhen(false)] out SoundGroup result) => (result = Find(text ?? "")) != null;

    public static SoundGroup Parse(string text, IFormatProvider? provider) => Find(text) ?? throw new FormatException($"there is no group of sounds '{text}'");
}
