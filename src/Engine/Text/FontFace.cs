namespace Zentor.Engine;

/// <summary>A TrueType font: its file for the device that draws it, and its measures for whoever lays out text.</summary>
public sealed partial class FontFace(string name, byte[] file)
{
    public string Name { get; } = name;

    public byte[] File { get; } = file;

    /// <summary>The device's own record of this font.</summary>
    public object? Handle { get; set; }
}
