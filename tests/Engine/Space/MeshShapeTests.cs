/*
 * Checks that MeshShape loses nothing when it cuts a mesh into blocks and shares corners between
 * facets. The test builds a landscape of separate triangles, reads the triangles back through
 * Blocks and Parts, and compares both as sets. Facet and Packed bring the two sides into the same
 * form first.
 */
using System.Numerics;

namespace Zentor.Engine.Tests;

public sealed class MeshShapeTests
{
    /// <summary>
    /// A landscape that is large enough to be cut into blocks; every fifth square is water. No two facets have the same normal.
    /// </summary>
    [Fact]
    public void Facets_keep_their_corners_and_looks_while_they_share()
    {
        var facets = new List<MeshVertex[]>();
        for (int x = 0; x < 40; x++)
            for (int z = 0; z < 40; z++)
            {
                Add((x, z), (x, z + 1), (x + 1, z), (x + z) % 5 == 0);
                Add((x + 1, z), (x, z + 1), (x + 1, z + 1), (x + z) % 5 == 0);
            }

        var shape = new MeshShape(facets.SelectMany(facet => facet).ToArray());

        var drawn = new HashSet<(Vector3, Vector3, Vector3, int, int, uint)>();
        int solid = 0;
        foreach (ref readonly MeshShape.Block block in shape.Blocks)
        {
            (MeshShape.Corner[] corners, ushort[] indices) = (shape.Parts[block.Part].Corners, shape.Parts[block.Part].Indices);
            // Three indices make a facet, and its last corner carries the normal and role for all
            // of it. The other two corners may belong to facets with different looks, so only
            // their positions are read.
            for (int i = block.Start; i < block.Start + block.Count; i += 3)
            {
                MeshShape.Corner last = corners[indices[i + 2]];
                uint role = last.TintAndRole >> 24;
                // Within a block the solid facets come first and those of role 11 follow from
                // Start + Solid on.
                Assert.Equal(role == 11, i >= block.Start + block.Solid);
                drawn.Add(Facet(corners[indices[i]].Position, corners[indices[i + 1]].Position,
                    last.Position, last.NormalX, last.NormalZ, role));
            }

            solid += block.Solid;
        }

        Assert.Equal(facets.Select(facet => Facet(facet[0].Position, facet[1].Position, facet[2].Position,
            Packed(facet[0].Normal.X), Packed(facet[0].Normal.Z), (uint)facet[0].Role)).ToHashSet(), drawn);
        Assert.Equal(facets.Count(facet => facet[0].Role < 11) * 3, solid);
        Assert.True(shape.Blocks.Length > 1);
        // Unshared, the 3200 facets would need 9600 corners; fewer than 4800 are allowed.
        Assert.True(shape.Parts.Sum(part => part.Corners.Length) < facets.Count * 1.5, "corners are hardly shared");

        void Add((int X, int Z) a, (int X, int Z) b, (int X, int Z) c, bool water)
        {
            // The facet's number, split by 61, gives each its own direction: number 62 gets (1,
            // 80, 1) before normalising.
            Vector3 normal = Vector3.Normalize(new Vector3(facets.Count % 61, 80, facets.Count / 61));
            facets.Add([.. new[] { a, b, c }
                .Select(at => new MeshVertex(new Vector3(at.X, 0, at.Z), normal, Vector3.UnitY, water ? 11 : 3, 1, 0xFFFFFFFF))]);
        }
    }

    /// <summary>The facet with its corners turned into a fixed order, for comparison.</summary>
    private static (Vector3, Vector3, Vector3, int, int, uint) Facet(Vector3 a, Vector3 b, Vector3 c, int normalX, int normalZ, uint role)
    {
        // Turning keeps the winding, which swapping two corners would reverse. It ends with the
        // lowest key in front; z stays below 1000, so no two corners of a facet have equal keys.
        while (Key(a) > Key(b) || Key(a) > Key(c))
            (a, b, c) = (b, c, a);
        return (a, b, c, normalX, normalZ, role);

        static float Key(Vector3 at) => at.X * 1000 + at.Z;
    }

    private static int Packed(float share) => (int)MathF.Round(share * short.MaxValue);
}
