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
public sealed class Mesh(string name, MeshVertex[] vertices) : IDisposable
{
    public string Name { get; } = name;

    public MeshVertex[] Vertices { get; } = vertices;

    /// <summary>The device's own record of this mesh.</summary>
    public object? Handle { get; set; }

    ~Mesh() => GameLoop.FreeLater(Handle);

    public void Dispose()
    {
        (Handle as IDisposable)?.Dispose();
        Handle = null;
        GC.SuppressFinalize(this);
    }
}
