namespace Zentor.Engine;

/// <summary>Sounds that get louder and softer together.</summary>
public sealed class SoundGroup(string name)
{
    /// <summary>Background music.</summary>
    public static SoundGroup Music { get; } = new("BGM");

    public static SoundGroup Effects { get; } = new("SE");

    public string Name { get; } = name;

    /// <summary>0 to 1.</summary>
    public float Volume { get; set; } = 1;

    public static SoundGroup? Find(string name) => name switch { "BGM" => Music, "SE" => Effects, _ => null };
}
