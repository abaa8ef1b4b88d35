using System.Numerics;

namespace Zentor.Engine.Desktop;

/// <summary>The graphics card's copy of a mesh.</summary>
internal sealed unsafe class DeviceMesh : IDisposable
{
    private readonly int _window = DesktopGraphics.WindowNumber;
    private readonly List<Part> _parts = [];
    private readonly MeshShape.Block[] _blocks;

    private DeviceMesh(MeshShape shape)
    {
        Centre = shape.Centre;
        Radius = shape.Radius;
        _blocks = shape.Blocks.ToArray();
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
            Gl.BindVertexArray(_parts[block.Part].Array);
            Gl.Draw(block.Start, block.Solid);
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
            while (i < _blocks.Length && _blocks[i].Part == block.Part
                && frustum.Sees(Vector3.Transform(_blocks[i].Centre, place), _blocks[i].Radius * scale))
            {
                count += _blocks[i++].Count;
            }

            Gl.BindVertexArray(_parts[block.Part].Array);
            Gl.Draw(block.Start, count);
        }
    }

    public void Dispose()
    {
        if (DesktopGraphics.IsOpen && _window == DesktopGraphics.WindowNumber)
            foreach (Part part in _parts)
            {
                Gl.Free(Gl.DeleteVertexArrays, part.Array);
                Gl.Free(Gl.DeleteBuffers, part.Corners);
                Gl.Free(Gl.DeleteBuffers, part.Indices);
            }

        _parts.Clear();
    }

    private static Part Copy(MeshShape.Part part)
    {
        uint array = Gl.NewVertexArray(), corners, indices;
        fixed (MeshShape.Corner* first = part.Corners)
            corners = Gl.NewBuffer(Gl.ArrayBuffer, first, part.Corners.Length * sizeof(MeshShape.Corner));
        fixed (ushort* first = part.Indices)
            indices = Gl.NewBuffer(Gl.ElementBuffer, first, part.Indices.Length * sizeof(ushort));
        Gl.SetInput(0, 3, Gl.Float, false, sizeof(MeshShape.Corner), 0);
        Gl.SetInput(1, 4, Gl.Short, true, sizeof(MeshShape.Corner), 12);
        Gl.SetInput(2, 4, Gl.Byte, true, sizeof(MeshShape.Corner), 20);
        Gl.SetInput(3, 4, Gl.UnsignedByte, true, sizeof(MeshShape.Corner), 24);
        return new Part(array, corners, indices);
    }
}
