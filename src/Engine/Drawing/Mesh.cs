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
    private readonly Func<MeshVertex[]> _read;
    private MeshShape? _shape;

    /// <param name="read">Reads the corners from the bundle, now and whenever the device needs them again: the mesh doesn't keep them.</param>
    public Mesh(string name, Func<MeshVertex[]> read)
    {
        (Name, _read) = (name, read);
        MeshVertex[] vertices = read();
        foreach (ref readonly MeshVertex vertex in vertices.AsSpan())
            if (vertex.Position.X > Tip.X)
                Tip = vertex.Position;
        _shape = new MeshShape(vertices);
    }

    public string Name { get; }

    public MeshVertex[] Vertices => _read();

    /// <summary>The corner furthest to the right of its middle.</summary>
    public Vector3 Tip { get; }

    /// <summary>The device's own record of this mesh.</summary>
    public object? Handle { get; set; }

    /// <summary>Gives the device the shape to copy. It isn't kept here; a second call makes it anew from the bundle.</summary>
    public MeshShape TakeShape() => Interlocked.Exchange(ref _shape, null) ?? new MeshShape(_read());

    ~Mesh() => GameLoop.FreeLater(Handle);

    public void Dispose()
    {
        (Handle as IDisposable)?.Dispose();
        Handle = null;
        GC.SuppressFinalize(this);
    }
}
