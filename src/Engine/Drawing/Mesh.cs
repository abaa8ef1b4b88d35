using System.Numerics;
using System.Runtime.InteropServices;

namespace Zentor.Engine;

/// <summary>A corner of a flat-shaded mesh.</summary>
/// <param name="Outward">The way in which the corner moves when the shell is blown up for the line of light round it.</param>
/// <param name="Role">Index into the palette.</param>
/// <param name="Open">Share of open sky, 0 to 1.</param>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct MeshVertex(Vector3 Position, Vector3 Normal, Vector3 Outward, float Role, float Open, uint Tint);

/// <summary>Triangles in the battle's axes: x right, y up, z ahead. Three corners each, seen from outside clockwise.</summary>
public sealed class Mesh : IDisposable
{
    private MeshVertex[]? _vertices;

    public Mesh(string name, MeshVertex[] vertices)
    {
        (Name, _vertices) = (name, vertices);
        foreach (ref readonly MeshVertex vertex in vertices.AsSpan())
            if (vertex.Position.X > Tip.X)
                Tip = vertex.Position;
    }

    public string Name { get; }

    /// <summary>Read anew when they aren't here any more: see <see cref="Source"/>.</summary>
    public MeshVertex[] Vertices => _vertices ?? Source?.Invoke() ?? [];

    /// <summary>Where they can be read again: then they needn't lie here beside the device's copy.</summary>
    public Func<MeshVertex[]?>? Source { get; init; }

    /// <summary>The corner furthest to the right of its middle.</summary>
    public Vector3 Tip { get; }

    /// <summary>The device's own record of this mesh.</summary>
    public object? Handle { get; set; }

    /// <summary>For the device, which has made its copy.</summary>
    public void ForgetVertices()
    {
        if (Source != null)
            _vertices = null;
    }

    ~Mesh() => GameLoop.FreeLater(Handle);

    public void Dispose()
    {
        (Handle as IDisposable)?.Dispose();
        Handle = null;
        GC.SuppressFinalize(this);
    }
}
