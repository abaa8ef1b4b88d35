using System.Numerics;

namespace Zentor.Engine;

/// <summary>
/// An aircraft, ship, thing or piece of ground: meshes, where things are fixed to them, and colours. Units and axes are
/// the battle's: x right, y up, z towards the nose.
/// </summary>
public sealed class Model(string name, ModelPiece[] pieces)
{
    public string Name { get; } = name;

    public IReadOnlyList<ModelPiece> Pieces { get; } = pieces;

    /// <summary>Named points: "Ma" to "Mn" are those of the battle's weapons.</summary>
    public IReadOnlyDictionary<string, ModelMount> Mounts { get; init; } = new Dictionary<string, ModelMount>();

    /// <summary>Where flames burn. They point backwards.</summary>
    public IReadOnlyList<ModelNozzle> Nozzles { get; init; } = [];

    /// <summary>Liveries by name; the model's own is "".</summary>
    public IReadOnlyDictionary<string, ModelSkin> Skins { get; init; } = new Dictionary<string, ModelSkin> { [""] = new([], null) };

    /// <summary>The box round it in flight.</summary>
    public Vector3 Min { get; init; }

    public Vector3 Max { get; init; }

    /// <summary>Height of its wheels when parked: below its origin, so mostly less than 0.</summary>
    public float Standing { get; init; }

    /// <summary>Ground and water only.</summary>
    public MeshLook Look { get; init; } = new();

    /// <summary>The livery of that name, else the model's own.</summary>
    public ModelSkin Skin(string? name) => name != null && Skins.TryGetValue(name, out ModelSkin? skin) ? skin : Skins[""];
}

/// <summary>One rigid mesh.</summary>
/// <param name="Pivot">Where its origin lies in the model.</param>
/// <param name="Moves">"aim" and "spin" turn about the pivot, "screw" about the way ahead,
/// "gear" is seen only when parked; null for what is fixed.</param>
public sealed record ModelPiece(Mesh Mesh, Vector3 Pivot, string? Moves);

/// <param name="Heading">Degrees to the right of straight ahead.</param>
public readonly record struct ModelMount(Vector3 Position, float Heading);

public readonly record struct ModelNozzle(Vector3 Position, float Width, float Height);

/// <param name="Palette">For each paint role its colour as painters write it, and in the fourth number how strongly it glows.</param>
/// <param name="Rim">Colour of the line of light round the silhouette; null for ground and buildings.</param>
public sealed record ModelSkin(Vector4[] Palette, Vector3? Rim)
{
    private Vector4[]? _burnt;

    /// <summary>Its colours under soot; nothing shines any more.</summary>
    public Vector4[] Burnt =>
        _burnt ??= [.. Palette.Select(static paint => new Vector4(new Vector3(paint.X, paint.Y, paint.Z) * 0.42f, 0))];
}
