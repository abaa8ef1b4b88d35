using Zentor.Content.Building;
using Zentor.Content.Models;
using Zentor.Engine;

namespace Zentor.Content.Prefabs;

/// <summary>
/// Makes the templates of the player's aircraft from their models: "zentor/prefabs/corvid" for battles, "corvid_Hangar" for the
/// hangar, and "corvid-aurora" for another skin.
/// </summary>
public sealed class AircraftPrefabMaker : IMaker
{
    private const string InBattle = "battle/Aircraft", InHangar = "hangar/Aircraft";

    /// <summary>
    /// Width in battle units above which an aircraft is shown from further away
    /// in the hangar: when it turns it would touch the picture's edges.
    /// </summary>
    private const float Wide = 1.45f;

    public IEnumerable<Job> Plan(SourceTree sources, Cache cache)
    {
        var library = new Library(sources.In("models"));
        foreach (SourceFile file in library.Descriptions.Where(file => file.Path.StartsWith("models/aircraft/", StringComparison.Ordinal)))
        {
            Job model = ModelMaker.Plan(library, file);
            string path = $"aircraft/{file.Name}";
            yield return new Job("zentor/prefabs", Keys.Of(typeof(AircraftPrefabMaker), [], model.Key),
                () => [.. Make(path, cache.Remember(model.Key, model.Make))])
            {
                Mentions = [InBattle, InHangar, path],
            };
        }
    }

    private static IEnumerable<Asset> Make(string path, IReadOnlyList<Asset> made)
    {
        Asset record = made.Single(asset => asset.Kind == "model");
        ModelFile model = ModelFile.Read(record.Bytes);
        string size = model.Max.X - model.Min.X > Wide ? "Large" : "Small";
        foreach (string skin in model.Skins.Keys.Order(StringComparer.Ordinal))
        {
            string name = skin == "" ? record.Name : $"{record.Name}-{skin}";
            yield return Template(name, $"""<Use template="{InBattle}" model="{path}" skin="{skin}"/>""");
            yield return Template($"{name}_Hangar", $"""<Use template="{InHangar}" model="{path}" skin="{skin}" size="{size}"/>""");
        }
    }

    private static Asset Template(string name, string text) => new("templates", name, System.Text.Encoding.UTF8.GetBytes(text));
}
