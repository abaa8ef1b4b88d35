using System.Numerics;
using System.Runtime.InteropServices;

namespace Zentor.Engine;

/// <summary>
/// A mesh as devices draw it. A facet's normal, tint and role stand in its triangle's last corner; so the other two corners can
/// be shared with neighbours, which leaves a third of all corners. Large meshes are cut into blocks, of which only those in view
/// are drawn. Make it on any thread: it takes longer than a frame.
/// </summary>
public sealed class MeshShape
{
    private const float BlockSize = 6;
    private const int TrianglesOfLargeMesh = 1500;

    private readonly List<Part> _parts = [];
    private readonly List<Block> _blocks = [];

    public MeshShape(ReadOnlySpan<MeshVertex> vertices)
    {
        int triangles = vertices.Length / 3;
        var order = new int[triangles];
        var keys = new long[triangles];
        for (int i = 0; i < triangles; i++)
        {
            order[i] = i;
            Vector3 at = triangles < TrianglesOfLargeMesh ? Vector3.Zero : vertices[i * 3].Position / BlockSize;
            keys[i] = ((long)MathF.Floor(at.Z) << 21) + ((long)MathF.Floor(at.X) << 1) + (IsWater(vertices[i * 3]) ? 1 : 0);
        }

        Array.Sort(keys, order);
        var builder = new PartBuilder();
        for (int from = 0; from < triangles;)
        {
            int to = from + 1;
            while (to < triangles && keys[to] >> 1 == keys[from] >> 1)
                to++;
            if (builder.Corners.Count + (to - from) * 3 > ushort.MaxValue && builder.Corners.Count > 0)
                _parts.Add(builder.Finish());
            to = Math.Min(to, from + ushort.MaxValue / 3);
            int start = builder.Indices.Count, solid = 0;
            Vector3 min = new(float.MaxValue), max = new(float.MinValue);
            for (int i = from; i < to; i++)
            {
                ReadOnlySpan<MeshVertex> triangle = vertices.Slice(order[i] * 3, 3);
                builder.Add(triangle);
                solid += IsWater(triangle[0]) ? 0 : 3;
                foreach (ref readonly MeshVertex vertex in triangle)
                {
                    min = Vector3.Min(min, vertex.Position);
                    max = Vector3.Max(max, vertex.Position);
                }
            }

            _blocks.Add(new Block(_parts.Count, start, builder.Indices.Count - start, solid, (min + max) / 2, (max - min).Length() / 2));
            Centre += (min + max) / 2;
            from = to;
        }

        if (builder.Corners.Count > 0)
            _parts.Add(builder.Finish());
        if (_blocks.Count == 0)
            return;
        Centre /= _blocks.Count;
        Radius = _blocks.Max(block => Vector3.Distance(block.Centre, Centre) + block.Radius);
    }

    public IReadOnlyList<Part> Parts => _parts;

    public ReadOnlySpan<Block> Blocks => CollectionsMarshal.AsSpan(_blocks);

    public Vector3 Centre { get; }

    public float Radius { get; }

    [StructLayout(LayoutKind.Sequential)]
    public record struct Corner(Vector3 Position, short NormalX, short NormalY, short NormalZ, short Open, uint Outward, uint TintAndRole);

    public readonly record struct Part(Corner[] Corners, ushort[] Indices);

    /// <param name="Start">In the indices of its part.</param>
    /// <param name="Solid">How many of them come before the water's, which casts no shadow.</param>
    public readonly record struct Block(int Part, int Start, int Count, int Solid, Vector3 Centre, float Radius);

    /// <summary>
    /// Corners of different triangles that are equal in this are stored once. Water moves, so it shares none with the ground.
    /// </summary>
    private readonly record struct Place(Vector3 Position, uint Outward, short Open, bool Water);

    private static bool IsWater(in MeshVertex vertex) => vertex.Role > 10.5f;

    private sealed class PartBuilder
    {
        /// <summary>Colours to the power of 1.1. The shader squares them, which makes them linear.</summary>
        private static readonly byte[] _half = [.. Enumerable.Range(0, 256)
            .Select(i => (byte)MathF.Round(MathF.Pow(i / 255f, 1.1f) * 255))];

        /// <summary>The last corner at each place; <see cref="_before"/> leads from each to the one before it, or to -1.</summary>
        private readonly Dictionary<Place, int> _lastAt = [];
        private readonly List<int> _before = [];
        private readonly List<bool> _taken = [];

        public List<Corner> Corners { get; } = [];

        public List<ushort> Indices { get; } = [];

        public Part Finish()
        {
            var part = new Part([.. Corners], [.. Indices]);
            _lastAt.Clear();
            _before.Clear();
            _taken.Clear();
            Corners.Clear();
            Indices.Clear();
            return part;
        }

        public void Add(ReadOnlySpan<MeshVertex> triangle)
        {
            int last = -1, corner = 0;
            // Look for a stored corner that can be this facet's last: one that holds no other facet's values, or the same ones.
            for (int i = 0; i < 3 && last < 0; i++)
            {
                Corner own = Pack(triangle[i]);
                for (int known = Find(triangle[i]); known >= 0 && last < 0; known = _before[known])
                    if (!_taken[known] || Corners[known] == own)
                    {
                        last = known;
                        corner = i;
                    }
            }

            if (last < 0)
                last = New(triangle[0]);
            Corners[last] = Pack(triangle[corner]);
            _taken[last] = true;
            Indices.Add((ushort)Any(triangle[(corner + 1) % 3]));
            Indices.Add((ushort)Any(triangle[(corner + 2) % 3]));
            Indices.Add((ushort)last);
        }

        private int Any(in MeshVertex vertex) => Find(vertex) is >= 0 and var known ? known : New(vertex);

        private int Find(in MeshVertex vertex) => _lastAt.GetValueOrDefault(PlaceOf(vertex), -1);

        private int New(in MeshVertex vertex)
        {
            int corner = Corners.Count;
            ref int last = ref CollectionsMarshal.GetValueRefOrAddDefault(_lastAt, PlaceOf(vertex), out bool exists);
            _before.Add(exists ? last : -1);
            last = corner;
            Corners.Add(Pack(vertex));
            _taken.Add(false);
            return corner;
        }

        private static Place PlaceOf(in MeshVertex vertex) =>
            new(vertex.Position, PackOutward(vertex.Outward), PackShare(vertex.Open), IsWater(vertex));

        private static Corner Pack(in MeshVertex vertex)
        {
            // A facet without area has no normal; light on it would come out as a white spot.
            Vector3 normal = vertex.Normal.LengthSquared() > 0.1f ? vertex.Normal : Vector3.UnitY;
            return new Corner(vertex.Position, PackShare(normal.X), PackShare(normal.Y), PackShare(normal.Z), PackShare(vertex.Open),
                PackOutward(vertex.Outward), PackTint(vertex.Tint) | (uint)(vertex.Role + 0.5f) << 24);
        }

        private static short PackShare(float value) => (short)MathF.Round(Math.Clamp(value, -1, 1) * short.MaxValue);

        private static uint PackTint(uint tint) =>
            _half[tint & 255] | (uint)_half[tint >> 8 & 255] << 8 | (uint)_half[tint >> 16 & 255] << 16;

        private static uint PackOutward(Vector3 way)
        {
            return Part(way.X) | Part(way.Y) << 8 | Part(way.Z) << 16;

            static uint Part(float value) => (byte)(sbyte)MathF.Round(Math.Clamp(value, -1, 1) * 127);
        }
    }
}
