using System.Numerics;
using Raylib_cs;

namespace Zentor.Engine.Desktop;

/// <summary>The graphics card's copy of a mesh.</summary>
internal sealed unsafe class DeviceMesh : IDisposable
{
    private const int Byte = 0x1400, Short = 0x1402;

    private readonly int _window = DesktopGraphics.WindowNumber;
    private readonly List<Part> _parts = [];
    private readonly MeshShape.Block[] _blocks;

    private DeviceMesh(MeshShape shape)
    {
        (Centre, Radius, _blocks) = (shape.Centre, shape.Radius, shape.Blocks.ToArray());
        foreach (MeshShape.Part part in shape.Parts)
            _parts.Add(Copy(part));
    }

    private readonly record struct Part(uint Array, uint Corners, uint Indices);

    public Vector3 Centre { get; }

    public float Radius { get; }

    public static DeviceMesh Of(Mesh mesh)
    {
        if (mesh.Handle is DeviceMesh copy && copy._window == DesktopGraphics.WindowNumber)
            return copy;
        mesh.Handle = copy = new DeviceMesh(mesh.TakeShape());
        return copy;
    }

    /// <summary>Draws the blocks in view without their water, which casts no shadow.</summary>
    public void DrawSolid(in Frustum frustum, in Matrix4x4 place, float scale)
    {
        foreach (ref readonly MeshShape.Block block in _blocks.AsSpan())
        {
            if (block.Solid == 0 || _blocks.Length > 1 && !frustum.Sees(Vector3.Transform(block.Centre, place), block.Radius * scale))
                continue;
            Rlgl.EnableVertexArray(_parts[block.Part].Array);
            Rlgl.DrawVertexArrayElements(block.Start, block.Solid, null);
        }
    }

    /// <summary>Draws the blocks in view.</summary>
    public void Draw(in Frustum frustum, in Matrix4x4 place, float scale)
    {
        for (int i = 0; i < _blocks.Length;)
        {
            MeshShape.Block block = _blocks[i++];
            if (_blocks.Length > 1 && !frustum.Sees(Vector3.Transform(block.Centre, place), block.Radius * scale))
                continue;
            // Neighbours in view go in one call.
            int count = block.Count;
            while (i < _blocks.Length && _blocks[i].Part == block.Part && frustum.Sees(Vector3.Transform(_blocks[i].Centre, place), _blocks[i].Radius * scale))
                count += _blocks[i++].Count;
            Rlgl.EnableVertexArray(_parts[block.Part].Array);
            Rlgl.DrawVertexArrayElements(block.Start, count, null);
        }
    }

    public void Dispose()
    {
        if (DesktopGraphics.IsOpen && _window == DesktopGraphics.WindowNumber)
            foreach (Part part in _parts)
            {
                Rlgl.UnloadVertexArray(part.Array);
                Rlgl.UnloadVertexBuffer(part.Corners);
                Rlgl.UnloadVertexBuffer(part.Indices);
            }

        _parts.Clear();
    }

    private static Part Copy(MeshShape.Part part)
    {
        uint array = Rlgl.LoadVertexArray(), corners, indices;
        Rlgl.EnableVertexArray(array);
        fixed (MeshShape.Corner* first = part.Corners)
            corners = Rlgl.LoadVertexBuffer(first, part.Corners.Length * sizeof(MeshShape.Corner), false);
        fixed (ushort* first = part.Indices)
            indices = Rlgl.LoadVertexBufferElement(first, part.Indices.Length * 2, false);
        Attribute(0, 3, Rlgl.FLOAT, false, 0);
        Attribute(1, 4, Short, true, 12);
        Attribute(2, 4, Byte, true, 20);
        Attribute(3, 4, Rlgl.UNSIGNED_BYTE, true, 24);
        Rlgl.DisableVertexArray();
        return new Part(array, corners, indices);

        static void Attribute(uint index, int count, int type, bool share, int offset)
        {
            Rlgl.SetVertexAttribute(index, count, type, share, sizeof(MeshShape.Corner), offset);
            Rlgl.EnableVertexAttribute(index);
        }
    }
}
