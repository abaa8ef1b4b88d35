using System.Numerics;
using System.Runtime.InteropServices;

namespace Zentor.Engine;

/// <summary>A corner of the interface's picture, in screen units from the bottom left.</summary>
/// <param name="Level">Which of the texture's smaller copies is shown, or how much of two:
/// 0 is the texture itself, 1 half its size.</param>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct UiVertex(Vector2 Position, Vector2 Uv, uint Colour, float Level = 0);

public enum UiShade
{
    /// <summary>Texture times colour.</summary>
    Plain,

    /// <summary>Like Plain, in shades of grey: for things that are switched off.</summary>
    Grey,

    /// <summary>Added to the colours below: light.</summary>
    Glow,
}

/// <summary>Quads that are drawn in one go. Without a texture they are plain colour.</summary>
public readonly record struct UiBatch(Texture? Texture, UiShade Shade, Area? Clip, int FirstQuad, int Quads);

/// <summary>The interface's whole picture as batches of quads, first drawn first.</summary>
public sealed class UiDrawing
{
    private readonly List<UiVertex> _vertices = [];
    private readonly List<UiBatch> _batches = [];

    /// <summary>Four corners for each quad, in order round it.</summary>
    public ReadOnlySpan<UiVertex> Vertices => CollectionsMarshal.AsSpan(_vertices);

    public ReadOnlySpan<UiBatch> Batches => CollectionsMarshal.AsSpan(_batches);

    /// <summary>Cuts off the following quads at this area; null for no limit.</summary>
    public Area? Clip { get; set; }

    /// <summary>Rises with every new picture: while it stands still, nothing needs to be drawn again.</summary>
    public int Version { get; private set; }

    public void Clear()
    {
        Version++;
        _vertices.Clear();
        _batches.Clear();
        Clip = null;
    }

    public void Quad(Texture? texture, UiShade shade, UiVertex a, UiVertex b, UiVertex c, UiVertex d)
    {
        int quad = _vertices.Count / 4;
        if (_batches.Count > 0 && _batches[^1] is var last && last.Texture == texture && last.Shade == shade && last.Clip == Clip)
            _batches[^1] = last with { Quads = last.Quads + 1 };
        else
            _batches.Add(new UiBatch(texture, shade, Clip, quad, 1));
        _vertices.Add(a);
        _vertices.Add(b);
        _vertices.Add(c);
        _vertices.Add(d);
    }
}
