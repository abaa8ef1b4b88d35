/*
 * Checks how model and terrain descriptions become meshes, mounts and ground. Most tests write
 * descriptions to a scratch folder, build them and measure the loaded model; the terrain tests
 * also ask TerrainBuilder for heights directly, without a build. The first test reads the game's
 * own maps and tiles instead. Descriptions are ten times as large as the battle's units, so a 10
 * in a description is expected as 1 in a model.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Zentor.Content.Building;
using Zentor.Content.Models;
using Zentor.Design;
using Zentor.Engine;

namespace Zentor.Content.Tests;

public sealed partial class ModelTests
{
    [Fact]
    public void Tiles_that_take_turns_on_a_map_leave_no_hole_between_them()
    {
        string content = Path.GetDirectoryName(DocumentBuilder.FindSources())!;
        var library = new Library(new SourceTree(content).In("models"));
        // For every different tile named in a map, the surface along its edge at Z 0: 61 points
        // from X -90 to 90, 3 apart. Where there is water the higher of ground and water counts;
        // without water the lowest float lets the ground win.
        float[][] Edges(string map) =>
            [.. Tile().Matches(File.ReadAllText(map)).Select(tile => tile.Groups[1].Value).Distinct().Select(tile =>
            {
                var ground = new TerrainBuilder(library, tile);
                float water = library.Read<TerrainDescription>(tile).Water?.Level ?? float.MinValue;
                return Enumerable.Range(-30, 61).Select(x => MathF.Max(ground.Height(x * 3, 0), water)).ToArray();
            })];
        // Each edge is compared with that of the map's first tile, and a step of more than 0.5 is
        // listed with the map's name. A map without tiles has no edges, so edges[0] isn't read for
        // it.
        Assert.Empty(from map in Directory.GetFiles(Path.Combine(content, "templates/zentor/map"))
                     let edges = Edges(map)
                     from edge in edges
                     let step = edge.Zip(edges[0]).Max(pair => MathF.Abs(pair.First - pair.Second))
                     where step > 0.5f
                     select $"{Path.GetFileName(map)}: {step:0.0} m");
    }

    /// <summary>
    /// Finds the attributes a to e of a map and captures the tile's name: b="terrain/bay" gives
    /// bay. The leading space keeps longer attribute names that end in these letters out.
    /// </summary>
    [GeneratedRegex(" [a-e]=\"terrain/([^\"]+)\"")]
    private static partial Regex Tile();

    [Fact]
    public void Description_becomes_closed_meshes_in_battle_units_with_what_is_fixed_to_them()
    {
        using var content = new ScratchContent();
        content.Write("models/palettes.json", """{ "player": { "hull": "#FF0000", "rim": "#00FF00" } }""");
        content.Write("models/parts/gun.json", """{ "parts": [{ "box": [2, 2, 6] }] }""");
        content.Write("models/aircraft/crate.json", """
            {
              "skins": { "blue": { "hull": "#0000FF" } },
              "parts": [
                { "box": [10, 4, 20], "at": [0, -2, 0] },
                { "nozzle": [2, 2, 3], "at": [4, 0, -10], "mirror": true },
                { "at": [0, 3, 0], "parts": [{ "use": "gun", "at": [0, 0, 5], "moves": "aim" }] }
              ],
              "mounts": { "Ma": [5, 0, 10] }
            }
            """);
        Assert.Empty(content.Build());

        using FolderAssets assets = content.Open();
        var crate = (Model)assets.Find(typeof(Model), "aircraft/crate")!;
        Assert.Equal(new Vector3(0.5f, 0, 1), crate.Mounts["Ma"].Position);
        // One nozzle at X 4 with mirror gives two, at 0.4 and -0.4. They are sorted because their
        // order doesn't matter.
        Assert.Equal([-0.4f, 0.4f], crate.Nozzles.Select(nozzle => nozzle.Position.X).Order());
        // Whatever doesn't move is joined in one piece without a name; the gun that moves as "aim"
        // gets a piece of its own.
        Assert.Equal([null, "aim"], crate.Pieces.Select(piece => piece.Moves));
        // The offsets of nested parts add up: (0, 3, 0) and (0, 0, 5) make (0, 3, 5), a tenth of
        // which is the pivot.
        Assert.Equal(new Vector3(0, 0.3f, 0.5f), crate.Pieces[1].Pivot);
        // Palette[0] is the hull and X its red: 1 in the usual skin, 0 in the blue one.
        Assert.Equal((1, 0), (crate.Skin(null).Palette[0].X, crate.Skin("blue").Palette[0].X));
        foreach (ModelPiece piece in crate.Pieces)
        {
            float volume = 0;
            // Every three vertices are a triangle. Each adds the signed volume of the tetrahedron
            // it forms with the origin; over a closed mesh the sum is positive only if the faces
            // look outwards.
            foreach (MeshVertex[] corner in piece.Mesh.Vertices.Chunk(3))
            {
                Vector3 normal = Vector3.Cross(corner[1].Position - corner[0].Position, corner[2].Position - corner[0].Position);
                // The order of the corners must agree with the stored normal, whatever the length
                // of the cross product.
                Assert.True(Vector3.Dot(normal, corner[0].Normal) > 0, "a triangle looks the other way than its face");
                volume += Vector3.Dot(corner[0].Position, normal) / 6;
            }

            Assert.True(volume > 0, "the shell is inside out");
        }
    }

    [Fact]
    public void Tile_keeps_the_points_of_all_that_stands_on_it()
    {
        using var content = new ScratchContent();
        content.Write("models/palettes.json", """{ "player": {} }""");
        content.Write("models/props/ship.json", """{ "parts": [{ "box": [2, 2, 8] }], "mounts": { "Wake": [0, 1, -4] } }""");
        // A place reads X, Z, heading, scale and model. The second ship's wake, (0, 1, -4), is
        // doubled to (0, 2, -8), turned by 90 degrees to (-8, 2, 0) and moved to (-28, 2, 50),
        // which is (-2.8, 0.2, 5) in battle units.
        content.Write("models/terrain/bay.json", """
            { "size": [80, 80], "cell": 10, "colours": [[0, "#808080"]], "place": [[10, 20, 0, 1, "ship"], [-20, 50, 90, 2, "ship"]] }
            """);
        Assert.Empty(content.Build());

        using FolderAssets assets = content.Open();
        // Sorted by key, so that the two wakes can be told apart by their position in the array.
        ModelMount[] wakes = [.. ((Model)assets.Find(typeof(Model), "terrain/bay")!).Mounts
            .OrderBy(mount => mount.Key).Select(mount => mount.Value)];
        Assert.Equal([0, 90], wakes.Select(wake => wake.Heading));
        Assert.Equal(0, Vector3.Distance(new Vector3(1, 0.1f, 1.6f), wakes[0].Position), 0.001f);
        Assert.Equal(0, Vector3.Distance(new Vector3(-2.8f, 0.2f, 5), wakes[1].Position), 0.001f);
    }

    [Fact]
    public void What_stands_on_land_has_level_ground_above_the_waves_and_nothing_stands_in_the_sea()
    {
        // The part both terrains share, without its braces: ground at -9 with one island, and
        // waves.
        const string Hill = """ "size": [160, 160], "cell": 5, "base": -9, "islands": [[0, 80, 70, 7, 1]], "water": { "wave": 1 }, "colours": [[0, "#808080"]] """;
        using var content = new ScratchContent();
        content.Write("models/palettes.json", """{ "player": {} }""");
        content.Write("models/props/house.json", """{ "parts": [{ "box": [6, 4, 8] }] }""");
        content.Write("models/terrain/isle.json", $$"""{ {{Hill}}, "pads": [[-24, 80, 7, 1]], "place": [[20, 80, 0, 1, "house"]] }""");

        var isle = new TerrainBuilder(new Library(new SourceTree(content.Sources).In("models")), "isle");
        // The house measures 6 by 8 around (20, 80), so these are two opposite corners of its
        // footprint, 17 to 23 by 76 to 84.
        Assert.Equal(isle.Height(17, 76), isle.Height(23, 84));
        // Ground away from the house has another height; a tile that was flat all over would pass
        // the line above too.
        Assert.NotEqual(isle.Height(0, 80), isle.Height(23, 84));
        Assert.All([isle.Height(20, 80), isle.Height(-24, 80)],
            height => Assert.True(height > 2, $"waves of two metres wash over {height}"));
        // A grid of 40 by 40 points, 4 apart: X from -80 to 76, Z from 0 to 156.
        IEnumerable<float> ground = Enumerable.Range(0, 1600).Select(i => isle.Height(i % 40 * 4 - 80, i / 40 * 4));
        Assert.DoesNotContain(ground, height => height is > 0 and < 2); // it would come and go with them

        // The same island, but the house is set near the tile's corner, away from it.
        content.Write("models/terrain/sea.json", $$"""{ {{Hill}}, "place": [[75, 10, 0, 1, "house"]] }""");
        Assert.Contains(content.Build(), fault => fault.Contains("stands in the water"));
    }

    /// <summary>
    /// One mistake a row: a number as colour, a box of two sizes, an unreadable colour, an unknown
    /// part, and a part with the name of the file itself. The descriptions have a single line,
    /// hence the 1 in brackets.
    /// </summary>
    [Theory]
    [InlineData("""{ "parts": [{ "box": [1, 1, 1], "colour": 3 }] }""")]
    [InlineData("""{ "parts": [{ "box": [1, 1] }] }""")]
    [InlineData("""{ "parts": [{ "box": [1, 1, 1] }], "colours": { "hull": "#red" } }""")]
    [InlineData("""{ "parts": [{ "use": "nothing" }] }""")]
    [InlineData("""{ "parts": [{ "use": "crate" }] }""")]
    public void Fault_in_a_description_is_reported_with_its_file(string description)
    {
        using var content = new ScratchContent();
        content.Write("models/palettes.json", """{ "player": {} }""");
        content.Write("models/aircraft/crate.json", description);
        Assert.Contains("crate.json(1)", Assert.Single(content.Build()));
    }
}
