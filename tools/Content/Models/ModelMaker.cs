/*
 * Plans one job for each description; when run, the job turns it into a model asset and its
 * meshes. The folder below models/ picks the way: MakeModel writes a mesh for each piece, so that
 * pieces can move on their own, while MakeTerrain and MakeClouds end in Whole, which writes a
 * single mesh. Each way hands MeshBuilder the faces together with the openness of their corners,
 * in the same order.
 */
using System.Numerics;
using Zentor.Content.Building;
using Zentor.Engine;

namespace Zentor.Content.Models;

/// <summary>
/// Makes models: "models/aircraft/corvid.json" becomes "aircraft/corvid". Files in "terrain" are tiles of ground, those in
/// "clouds" layers of clouds. Descriptions may use others by name.
/// </summary>
public sealed class ModelMaker : IMaker
{
    /// <summary>
    /// PlaceLimit holds for descriptions in models/places, TriangleLimit for the others that reach
    /// MakeModel.
    /// </summary>
    private const int TriangleLimit = 2500, PlaceLimit = 12_000;

    /// <summary>Most metres by which a tile's ends may differ in height. More would show as a step where the tile repeats.</summary>
    private const float SeamLimit = 0.01f;

    public IEnumerable<Job> Plan(SourceTree sources, Cache cache)
    {
        var library = new Library(sources.In("models"));
        return library.Descriptions.Select(file => Plan(library, file));
    }

    /// <summary>
    /// The key is made from all that SourcesOf finds, not from the file alone, since a used part or
    /// the palettes shape the result too. The work waits in the lambda until the job runs.
    /// </summary>
    public static Job Plan(Library library, SourceFile file) =>
        new(file.Place().Bundle, Keys.Of(typeof(ModelMaker), library.SourcesOf(file)), () => file.Make(() =>
        {
            // Number lists such as mounts are indexed without a length check, so a mount of two
            // numbers fails deep inside the build and is turned into a fault of the file here.
            try
            {
                // The second part of the path: "models/terrain/x.json" gives "terrain".
                return file.Path.Split('/')[1] switch
                {
                    "terrain" => MakeTerrain(library, file.Name),
                    "clouds" => MakeClouds(library, file.Name),
                    var kind => MakeModel(library, file.Name, kind == "places" ? PlaceLimit : TriangleLimit),
                };
            }
            catch (IndexOutOfRangeException)
            {
                throw file.Fault(1, "a list of numbers is too short");
            }
        }), Cost: 0.5);

    private static Asset[] MakeModel(Library library, string name, int limit)
    {
        BuiltModel model = new ModelBuilder(library).Build(name);
        if (model.Triangles > limit)
            throw new InvalidDataException($"{model.Triangles} triangles; {limit} are allowed");

        // Pieces shade one another where they rest, so all are lit together.
        Face[] all = [.. model.Pieces.SelectMany(piece =>
            piece.Faces.Select(face => face with { Points = [.. face.Points.Select(point => point + piece.Pivot)] }))];
        // Rays reach 16 % of the diagonal of the bounds: 0.32 units for a diagonal of 2. The
        // result has one row for each face, in the order of "all".
        float[][] open = Occlusion.Bake(all, Vector3.Distance(model.Min, model.Max) * 0.16f);
        var assets = new List<Asset>();
        var pieces = new List<ModelFile.ModelFilePiece>();
        int done = 0;
        foreach (Piece piece in model.Pieces)
        {
            string mesh = $"{name}.{pieces.Count}";
            // The left end of the range is read before "done" grows, so pieces of 10 and 4 faces
            // take 0..10 and 10..14. This holds only while pieces and faces keep the order they
            // had in "all". The mesh itself gets the faces relative to the pivot.
            assets.Add(new Asset("mesh", mesh, MeshFile.Write(MeshBuilder.Build(piece.Faces, open[done..(done += piece.Faces.Count)]))));
            pieces.Add(new ModelFile.ModelFilePiece(mesh, piece.Pivot, piece.Moves));
        }

        ModelSkin Skin(string? skin)
        {
            Palette palette = library.PaletteOf(model.Description, skin);
            return new ModelSkin(palette.Colours, palette.Rim);
        }

        var file = new ModelFile
        {
            Pieces = [.. pieces],
            Mounts = model.Mounts,
            Nozzles = [.. model.Flames],
            Skins = model.Description.Skins.Keys.ToDictionary(skin => skin, Skin),
            Min = model.Min,
            Max = model.Max,
            Standing = model.Standing,
        };
        // The empty name holds the model's colours with no skin on, so a model without skins still
        // has one entry.
        file.Skins[""] = Skin(null);
        return [.. assets, new Asset("model", name, file.Write())];
    }

    private static Asset[] MakeTerrain(Library library, string name)
    {
        var builder = new TerrainBuilder(library, name);
        Terrain tile = builder.Build();
        float length = tile.Length / ModelBuilder.UnitsPerMetre;
        // Compares the heights of both ends at 81 places from x -124 to 124. Height works in
        // metres, so the tile's length is first turned back from battle units: 20 units are 200
        // metres.
        float step = Enumerable.Range(-40, 81).Max(x => MathF.Abs(builder.Height(x * 3.1f, 0) - builder.Height(x * 3.1f, length)));
        if (step > SeamLimit)
            throw new InvalidDataException($"the tile doesn't follow itself: a step of {step * 1000:0} mm");
        return Whole(name, tile.Faces, tile.Open, new Palette(), new MeshLook(Wave: tile.Wave, TileLength: tile.Length), tile.Mounts);
    }

    private static Asset[] MakeClouds(Library library, string name)
    {
        var clouds = library.Read<CloudDescription>(name);
        List<Face> faces = CloudBuilder.Build(clouds);
        var palette = new Palette();
        palette.Colours[(int)Paint.Plain] = new Vector4(Palette.Rgb(clouds.Colour), 0.12f);
        // Nothing is baked for clouds: every corner counts as fully open, with one value for each
        // point as MeshBuilder expects.
        return Whole(name, faces, [.. faces.Select(face => face.Points.Select(_ => 1f).ToArray())], palette,
            new MeshLook(SoftEdge: clouds.Cover < 1 ? 1 : 0, TileLength: clouds.Size[1] * ModelBuilder.UnitsPerMetre));
    }

    /// <summary>
    /// Puts all faces into one still piece at the origin. They must be in battle units already, as
    /// nothing is scaled here, and there must be at least one triangle, or the bounds' Aggregate
    /// throws.
    /// </summary>
    private static Asset[] Whole(string name, IReadOnlyList<Face> faces, float[][] open,
        Palette palette, MeshLook look, Dictionary<string, ModelMount>? mounts = null)
    {
        MeshVertex[] vertices = MeshBuilder.Build(faces, open);
        var file = new ModelFile
        {
            Pieces = [new ModelFile.ModelFilePiece($"{name}.0", Vector3.Zero, null)],
            Mounts = mounts ?? [],
            Skins = { [""] = new ModelSkin(palette.Colours, null) },
            Min = vertices.Select(vertex => vertex.Position).Aggregate(Vector3.Min),
            Max = vertices.Select(vertex => vertex.Position).Aggregate(Vector3.Max),
            Look = look,
        };
        return [new Asset("mesh", $"{name}.0", MeshFile.Write(vertices)), new Asset("model", name, file.Write())];
    }
}
