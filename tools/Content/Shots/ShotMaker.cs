using System.Numerics;
using Zentor.Content.Building;
using Zentor.Content.Models;
using Zentor.Content.Sprites;
using Zentor.Engine;

namespace Zentor.Content.Shots;

/// <summary>
/// "shots/card.json" takes a picture of each model of a folder: the sprite "card/corvid", and "card/corvid-aurora" for its skin.
/// </summary>
public sealed class ShotMaker : IMaker
{
    public IEnumerable<Job> Plan(SourceTree sources, Cache cache)
    {
        var library = new Library(sources.In("models"));
        foreach (SourceFile file in sources.In("shots"))
        {
            var shot = file.ReadJson<ShotDescription>();
            SourceFile[] shown = [.. library.Descriptions.Where(model =>
                model.Path.StartsWith($"models/{shot.Models}/") || model.Path == $"models/{shot.Models}.json")];
            if (shot.Only.Length > 0)
                shown = [.. shot.Only.Select(name =>
                    Array.Find(shown, model => model.Name == name) ?? throw file.Fault(1, $"there is no models/{shot.Models}/{name}"))];
            if (shown.Length == 0)
                throw file.Fault(1, $"there are no models/{shot.Models}");
            Job[] models = [.. shown.Select(model => ModelMaker.Plan(library, model))];
            yield return new Job(file.Name,
                Keys.Of(typeof(ShotMaker), [file], [.. models.Select(model => model.Key), Keys.Of(typeof(SpriteMaker), [])]), () =>
                {
                    var drawings = new Drawing[models.Length][];
                    Parallel.For(0, models.Length, i => drawings[i] = [.. Take(shot, cache.Remember(models[i].Key, models[i].Make))]);
                    (List<Asset> textures, List<PackedSprite> sprites) =
                        AtlasPacker.Pack([.. drawings.SelectMany(ofModel => ofModel)], "page");
                    return [.. textures, .. sprites.Select(sprite => new Asset("sprite", sprite.Name, SpriteFile.Write(sprite)))];
                }, Cost: 0.4); // all cores share it; less than a model's, so that it finds them made
        }
    }

    /// <summary>Makes a picture of the model in each of its skins.</summary>
    /// <param name="assets">The model's assets from <see cref="ModelMaker"/>.</param>
    public static IEnumerable<Drawing> Take(ShotDescription shot, IReadOnlyList<Asset> assets)
    {
        Asset record = assets.Single(asset => asset.Kind == "model");
        Dictionary<string, Mesh> meshes = assets.Where(asset => asset.Kind == "mesh")
            .ToDictionary(asset => asset.Name, asset => new Mesh(asset.Name, () => MeshFile.Read(asset.Bytes)));
        Model model = ModelFile.Read(record.Bytes).ToModel(record.Name, name => meshes[name]);
        var size = new Vector2(shot.Size[0], shot.Size[1]);
        float scale = Drawing.ScaleFor(size);
        KeyValuePair<string, ModelSkin>[] skins = [.. model.Skins.Where(skin => skin.Key == "" || !shot.Blueprint)
            .OrderBy(skin => skin.Key, StringComparer.Ordinal)];
        foreach (((string name, _), Picture picture) in skins.Zip(new Studio(shot).Draw(model, skins.Select(skin => skin.Value), scale)))
            yield return new Drawing(name == "" ? model.Name : $"{model.Name}-{name}", picture, scale, size, default, default);
    }
}
