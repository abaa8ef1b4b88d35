/*
 * Turns a mesh's loose triangles into indexed buffers on the graphics card and draws them block by
 * block. Of hands out the copy kept in the mesh's Handle, or builds one: the constructor sorts the
 * triangles by ground cell, PartBuilder merges their corners, and Finish uploads a part before its
 * 16-bit indices run out. Draw and DrawSolid then test each block's sphere against the view and
 * draw its range of indices. The buffers belong to the window they were made in, so both reuse and
 * release compare the window's number first.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Zentor.Engine.Raylib;

/// <summary>
/// The graphics card's copy of a mesh. Facets have one normal, tint and role each, which OpenGL takes from a triangle's
/// last corner: so corners can be shared, and there are a third as many of them to work on. Large meshes are cut into
/// blocks, of which only those in view are drawn.
/// </summary>
internal sealed unsafe class DeviceMesh : IDisposable
{
    private const int Byte = 0x1400, Short = 0x1402;
    /// <summary>
    /// Edge of a square cell on the ground, in the mesh's own units. Height doesn't divide blocks.
    /// </summary>
    private const float BlockSize = 6;
    private const int TrianglesOfLargeMesh = 1500;

    /// <summary>
    /// Finish gives the byte offsets of these fields to OpenGL as plain numbers, so order and types
    /// here must match them.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private record struct Corner(Vector3 Position, short NormalX, short NormalY, short NormalZ, short Open, uint Outward, uint TintAndRole);

    /// <summary>What corners must have in common to be one. Water moves, so it shares none with the ground.</summary>
    private readonly record struct Place(Vector3 Position, uint Outward, short Open, bool Water);

    /// <param name="Start">In the indices of its part.</param>
    /// <param name="Solid">How many of them come before the water's, which casts no shadow.</param>
    private readonly record struct Block(int Part, int Start, int Count, int Solid, Vector3 Centre, float Radius);

    private readonly record struct Part(uint Array, uint Corners, uint Indices);

    private readonly int _window = RaylibGraphics.WindowNumber;
    private readonly List<Part> _parts = [];
    private readonly List<Block> _blocks = [];

    private DeviceMesh(Mesh mesh)
    {
        MeshVertex[] vertices = mesh.Vertices;
        int triangles = vertices.Length / 3;
        var order = new int[triangles];
        var keys = new long[triangles];
        for (int i = 0; i < triangles; i++)
        {
            order[i] = i;
            // The first corner alone decides the cell. A small mesh has all its triangles in cell
            // 0 and so becomes a single block.
            Vector3 at = triangles < TrianglesOfLargeMesh ? Vector3.Zero : vertices[i * 3].Position / BlockSize;
            // Row, then column, then water in the lowest bit: a solid triangle at X 13, Z 7 lies
            // in column 2, row 1 and gets 2097152 + 4. So water comes last in its block, and cells
            // side by side along X tend to be neighbours in the list, which lets Draw join them.
            keys[i] = ((long)MathF.Floor(at.Z) << 21) + ((long)MathF.Floor(at.X) << 1) + (IsWater(vertices[i * 3]) ? 1 : 0);
        }

        Array.Sort(keys, order);
        var builder = new PartBuilder();
        for (int from = 0; from < triangles;)
        {
            int to = from + 1;
            while (to < triangles && keys[to] >> 1 == keys[from] >> 1)
                to++;
            // Counts three new corners for each triangle, the worst case, so that no index can
            // outgrow a ushort.
            if (builder.Corners.Count + (to - from) * 3 > ushort.MaxValue && builder.Corners.Count > 0)
                Finish(builder);
            // A cell with more than 21845 triangles goes on in another block, which the next round
            // starts with the same key.
            to = Math.Min(to, from + ushort.MaxValue / 3);
            int start = builder.Indices.Count, solid = 0;
            Vector3 min = new(float.MaxValue), max = new(float.MinValue);
            for (int i = from; i < to; i++)
            {
                ReadOnlySpan<MeshVertex> triangle = vertices.AsSpan(order[i] * 3, 3);
                builder.Add(triangle);
                solid += IsWater(triangle[0]) ? 0 : 3;
                foreach (ref readonly MeshVertex vertex in triangle)
                {
                    min = Vector3.Min(min, vertex.Position);
                    max = Vector3.Max(max, vertex.Position);
                }
            }

            // The part isn't finished yet, but Finish will add it at just this number. The sphere
            // goes around the box of all corners, as triangles may reach out of their cell.
            _blocks.Add(new Block(_parts.Count, start, builder.Indices.Count - start, solid, (min + max) / 2, (max - min).Length() / 2));
            Centre += (min + max) / 2;
            from = to;
        }

        if (builder.Corners.Count > 0)
            Finish(builder);
        if (_blocks.Count == 0)
            return;
        // Until here Centre held the sum of the blocks' centres. The radius then takes in each
        // block's whole sphere.
        Centre /= _blocks.Count;
        Radius = _blocks.Max(block => Vector3.Distance(block.Centre, Centre) + block.Radius);
    }

    public Vector3 Centre { get; }

    public float Radius { get; }

    public static DeviceMesh Of(Mesh mesh)
    {
        // A copy from an earlier window holds numbers that mean nothing in this one, so it is
        // replaced.
        if (mesh.Handle is DeviceMesh copy && copy._window == RaylibGraphics.WindowNumber)
            return copy;
        copy = new DeviceMesh(mesh);
        mesh.Handle = copy;
        // Only now, since the constructor reads the vertices.
        mesh.ForgetVertices();
        return copy;
    }

    /// <summary>Draws what of it lies in view and casts shadows.</summary>
    public void DrawSolid(in Frustum frustum, in Matrix4x4 place, float scale)
    {
        // Blocks can't be joined here as in Draw, because the water of one lies before the solid
        // indices of the next. The scale must fit the place, or blocks at the edge of the view go
        // missing.
        foreach (ref readonly Block block in CollectionsMarshal.AsSpan(_blocks))
        {
            if (block.Solid == 0 || _blocks.Count > 1 && !frustum.Sees(Vector3.Transform(block.Centre, place), block.Radius * scale))
                continue;
            Rlgl.EnableVertexArray(_parts[block.Part].Array);
            Rlgl.DrawVertexArrayElements(block.Start, block.Solid, null);
        }
    }

    /// <summary>Draws what of it lies in view.</summary>
    public void Draw(in Frustum frustum, in Matrix4x4 place, float scale)
    {
        for (int i = 0; i < _blocks.Count;)
        {
            Block block = _blocks[i++];
            if (_blocks.Count > 1 && !frustum.Sees(Vector3.Transform(block.Centre, place), block.Radius * scale))
                continue;
            // Neighbours in view go in one call.
            int count = block.Count;
            // Blocks of one part follow each other without gaps in its indices: two in view with
            // 300 and 240 make one call of 540. One that ends the run is looked at again by the
            // outer loop.
            while (i < _blocks.Count && _blocks[i].Part == block.Part && frustum.Sees(Vector3.Transform(_blocks[i].Centre, place), _blocks[i].Radius * scale))
                count += _blocks[i++].Count;
            Rlgl.EnableVertexArray(_parts[block.Part].Array);
            Rlgl.DrawVertexArrayElements(block.Start, count, null);
        }
    }

    public void Dispose()
    {
        // In another window the same numbers may name other buffers.
        if (RaylibGraphics.IsOpen && _window == RaylibGraphics.WindowNumber)
            foreach (Part part in _parts)
            {
                Rlgl.UnloadVertexArray(part.Array);
                Rlgl.UnloadVertexBuffer(part.Corners);
                Rlgl.UnloadVertexBuffer(part.Indices);
            }

        _parts.Clear();
        _blocks.Clear();
    }

    /// <summary>
    /// Roles are whole numbers kept as floats: 10 is not water, 11 is.
    /// </summary>
    private static bool IsWater(in MeshVertex vertex) => vertex.Role > 10.5f;

    private void Finish(PartBuilder builder)
    {
        uint array = Rlgl.LoadVertexArray(), corners, indices;
        // The array must be enabled first, as it records the index buffer and the inputs set
        // below, which read from the corner buffer bound last.
        Rlgl.EnableVertexArray(array);
        fixed (Corner* first = CollectionsMarshal.AsSpan(builder.Corners))
            corners = Rlgl.LoadVertexBuffer(first, builder.Corners.Count * sizeof(Corner), false);
        fixed (ushort* first = CollectionsMarshal.AsSpan(builder.Indices))
            indices = Rlgl.LoadVertexBufferElement(first, builder.Indices.Count * 2, false);
        Attribute(0, 3, Rlgl.FLOAT, false, 0);
        Attribute(1, 4, Short, true, 12);
        Attribute(2, 4, Byte, true, 20);
        Attribute(3, 4, Rlgl.UNSIGNED_BYTE, true, 24);
        Rlgl.DisableVertexArray();
        _parts.Add(new Part(array, corners, indices));
        builder.Clear();

        static void Attribute(uint index, int count, int type, bool share, int offset)
        {
            Rlgl.SetVertexAttribute(index, count, type, share, sizeof(Corner), offset);
            Rlgl.EnableVertexAttribute(index);
        }
    }

    private sealed class PartBuilder
    {
        private readonly Dictionary<Place, List<int>> _byPlace = [];
        /// <summary>
        /// Whether a facet has this corner as its last, for each entry of Corners. Such a corner's
        /// normal, tint and role must not change any more.
        /// </summary>
        private readonly List<bool> _taken = [];

        public List<Corner> Corners { get; } = [];

        public List<ushort> Indices { get; } = [];

        public void Clear()
        {
            _byPlace.Clear();
            _taken.Clear();
            Corners.Clear();
            Indices.Clear();
        }

        public void Add(ReadOnlySpan<MeshVertex> triangle)
        {
            // Take a square of facets A B C and A C D. The first makes A its last corner. If the
            // second looks the same, it shares A; if not, it claims C, which is still free. Either
            // way four corners do instead of six.
            int last = -1, corner = 0;
            // A corner that no other facet speaks through, or one that already says the same, can be this facet's last.
            for (int i = 0; i < 3 && last < 0; i++)
            {
                foreach (int known in Known(triangle[i]))
                    if (!_taken[known] || Corners[known] == Pack(triangle[i]))
                    {
                        (last, corner) = (known, i);
                        break;
                    }
            }

            if (last < 0)
                last = New(triangle[0]);
            // Facets that use this corner only for its place don't notice: position, outward and
            // open stay the same.
            Corners[last] = Pack(triangle[corner]);
            _taken[last] = true;
            // Starting after the chosen corner turns the triangle without flipping it: with corner
            // 1 chosen, the order is 2, 0, 1.
            Indices.Add((ushort)Any(triangle[(corner + 1) % 3]));
            Indices.Add((ushort)Any(triangle[(corner + 2) % 3]));
            Indices.Add((ushort)last);
        }

        private int Any(in MeshVertex vertex) => Known(vertex) is [var known, ..] ? known : New(vertex);

        private List<int> Known(in MeshVertex vertex)
        {
            // Compares the packed values, so that corners which would reach the card alike count
            // as one.
            var place = new Place(vertex.Position, PackOutward(vertex.Outward), PackShare(vertex.Open), IsWater(vertex));
            return _byPlace.TryGetValue(place, out List<int>? known) ? known : _byPlace[place] = [];
        }

        private int New(in MeshVertex vertex)
        {
            // The number goes into the list before the corner is added, while the count is still
            // its index.
            Known(vertex).Add(Corners.Count);
            Corners.Add(Pack(vertex));
            _taken.Add(false);
            return Corners.Count - 1;
        }

        private static Corner Pack(in MeshVertex vertex)
        {
            // A facet without area has no normal; light on it would come out as a white spot.
            Vector3 normal = vertex.Normal.LengthSquared() > 0.1f ? vertex.Normal : Vector3.UnitY;
            // Tint fills the lower 24 bits and the rounded role the upper eight: role 11 becomes
            // 0x0B000000.
            return new Corner(vertex.Position, PackShare(normal.X), PackShare(normal.Y), PackShare(normal.Z), PackShare(vertex.Open),
                PackOutward(vertex.Outward), PackTint(vertex.Tint) | (uint)(vertex.Role + 0.5f) << 24);
        }

        /// <summary>
        /// Maps -1 to 1 onto -32767 to 32767, which OpenGL turns back into shares; what lies
        /// outside is cut off.
        /// </summary>
        private static short PackShare(float value) => (short)MathF.Round(Math.Clamp(value, -1, 1) * short.MaxValue);

        /// <summary>So that the shader only has to square it to make it linear.</summary>
        private static uint PackTint(uint tint) => Linear.Half[tint & 255] | (uint)Linear.Half[tint >> 8 & 255] << 8 | (uint)Linear.Half[tint >> 16 & 255] << 16;

        private static uint PackOutward(Vector3 way)
        {
            return Part(way.X) | Part(way.Y) << 8 | Part(way.Z) << 16;

            // The step through byte keeps a negative value's sign out of the higher bits: -1
            // becomes 0x81, and (1, 0, -1) becomes 0x81007F.
            static uint Part(float value) => (byte)(sbyte)MathF.Round(Math.Clamp(value, -1, 1) * 127);
        }
    }
}
