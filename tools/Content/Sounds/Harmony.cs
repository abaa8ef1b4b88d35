namespace Zentor.Content.Sounds;

/// <summary>A stretch with one chord, its bass note and its four voices.</summary>
public sealed record Harmony(string Section, double Start, double End, Chord Chord)
{
    public int Bass { get; set; }
    public int[] Voices { get; set; } = [];
}
