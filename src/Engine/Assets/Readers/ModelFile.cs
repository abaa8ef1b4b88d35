/*
 * Turns a model's description into JSON and back. Write serializes the record; Read parses it, and
 * ToModel joins it with its meshes, which the file only names. Reader runs both, fetching each
 * mesh from the bundle that holds the model. The vectors keep their numbers in fields, so the
 * serializer has to include fields.
 */
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Zentor.Engine;

/// <summary>All parts of a model but its meshes, as JSON. The meshes are assets of their own in the same bundle.</summary>
public sealed partial record ModelFile
{
    public ModelFilePiece[] Pieces { get; init; } = [];
    public Dictionary<string, ModelMount> Mounts { get; init; } = [];
    public ModelNozzle[] Nozzles { get; init; } = [];
    /// <summary>
    /// Needs an entry "": ToModel puts this in place of Model's default, and Model.Skin falls back
    /// on that entry.
    /// </summary>
    public Dictionary<string, ModelSkin> Skins { get; init; } = [];
    public Vector3 Min { get; init; }
    public Vector3 Max { get; init; }
    public float Standing { get; init; }
    public MeshLook Look { get; init; }

    public byte[] Write() => JsonSerializer.SerializeToUtf8Bytes(this, Json.Default.ModelFile);

    public static ModelFile Read(byte[] file)
    {
        try
        {
            return JsonSerializer.Deserialize(file, Json.Default.ModelFile)!;
        }
        catch (JsonException error)
        {
            // Readers report damage by this type, so the parser's own exception is wrapped.
            throw new InvalidDataException(error.Message, error);
        }
    }

    public Model ToModel(string name, Func<string, Mesh> mesh) =>
        new(name, [.. Pieces.Select(piece => new ModelPiece(mesh(piece.Mesh), piece.Pivot, piece.Moves))])
        {
            Mounts = Mounts,
            Nozzles = Nozzles,
            Skins = Skins,
            Min = Min,
            Max = Max,
            Standing = Standing,
            Look = Look,
        };

    public sealed record ModelFilePiece(string Mesh, Vector3 Pivot, string? Moves);

    [JsonSourceGenerationOptions(IncludeFields = true, DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull)]
    [JsonSerializable(typeof(ModelFile))]
    private sealed partial class Json : JsonSerializerContext;

    internal sealed class Reader : IAssetReader
    {
        public string Kind => "model";

        public Type Type => typeof(Model);

        /// <summary>
        /// A missing mesh makes Need throw, so no model comes out with pieces lacking.
        /// </summary>
        public object Read(AssetData data) => ModelFile.Read(data.Bytes).ToModel(data.Name, data.Need<Mesh>);
    }
}
