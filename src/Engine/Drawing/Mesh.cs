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

    /// <param name="read">Reads the corners from the bundle, now and whenever the device needs them again:
    /// the mesh doesn't keep them.</param>
    public Mesh(string name, Func<MeshVertex[]> read)
    {
        Name = name;
        _read = read;
        MeshVertex[] vertices = read();
        foreach (ref readonly MeshVertex vertex in vertices.AsSpan())
            if (vertex.Position.X > Tip.X)
                Tip = vertex.Position;
        GroundColour = SeenFromAbove(vertices);
        _shape = new MeshShape(vertices);
    }

    public string Name { get; }

    public MeshVertex[] Vertices => _read();

    /// <summary>The corner furthest to the right of its middle.</summary>
    public Vector3 Tip { get; }

    /// <summary>Average colour of land and water along the middle, as it is painted. Black for other meshes.</summary>
    public Vector3 GroundColour { get; }

    /// <summary>The device's own record of this mesh.</summary>
    public object? Handle { get; set; }

    /// <summary>Gives the device the shape to copy. It isn't kept here; a second call makes it anew from the bundle.</summary>
    public MeshShape TakeShape() => Interlocked.Exchange(ref _shape, null) ?? new MeshShape(_read());

    ~Mesh() => GameLoop.FreeLater(Handle);

    private Vector3 SeenFromAbove(ReadOnlySpan<MeshVertex> vertices)
    {
        const float Land = 9.5f, Middle = 0.35f; // the palette's last two roles; the part over which the battle flies
        Vector3 sum = default;
        float area = 0;
        for (int i = 0; i + 2 < vertices.Length; i += 3)
        {
            if (vertices[i].Role < Land || MathF.Abs(vertices[i].Position.X) > Tip.X * Middle)
                continue;
            Vector3 a = vertices[i].Position, b = vertices[i + 1].Position - a, c = vertices[i + 2].Position - a;
            float share = MathF.Abs(b.Z * c.X - b.X * c.Z);
            uint tint = vertices[i].Tint;
            sum += share * new Vector3(tint & 255, tint >> 8 & 255, tint >> 16 & 255);
            area += share * 255;
        }

        return area > 0 ? sum / area : default;
    }

    public void Dispose()
    {
        (Handle as IDisposable)?.Dispose();
        Handle = null;
        GC.SuppressFinalize(this);
    }
}
