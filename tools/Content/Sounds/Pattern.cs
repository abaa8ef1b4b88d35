namespace Zentor.Content.Sounds;

/// <summary>Some bars for one or more tracks, still as written.</summary>
public sealed class Pattern
{
    public List<(string Track, string[] Bars, Line Source)> Lines { get; } = [];
    public int Length => Lines.Max(line => line.Bars.Length);
}
