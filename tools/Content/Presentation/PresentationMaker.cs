using System.Text.Encodings.Web;
using System.Text.Json;
using Zentor.Content.Building;
using Zentor.Design;
using Asset = Zentor.Content.Building.Asset;

namespace Zentor.Content.Presentation;

/// <summary>
/// "module/contentcollection/ContentCollection": how each row of the design data is shown. Names, pictures and words follow
/// from the row's id and content, so whoever adds a row or draws a picture needn't tell anybody.
/// </summary>
public sealed class PresentationMaker : IMaker
{
    private static readonly JsonSerializerOptions _readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public IEnumerable<Job> Plan(SourceTree sources, Cache cache)
    {
        IReadOnlyList<SourceFile> files = sources.In("design");
        if (files.Count == 0)
            return [];
        HashSet<string> drawn = [.. sources.In("sprites").Select(file => file.Place()).Select(place => $"{place.Bundle}/{place.Name}")];
        return
        [
            new Job("module/contentcollection", Keys.Of(typeof(PresentationMaker), files, drawn.Order(StringComparer.Ordinal)), () => Make(sources, drawn), Cost: 1),
        ];
    }

    private static IReadOnlyList<Asset> Make(SourceTree sources, HashSet<string> drawn)
    {
        AllDataSheet document;
        try
        {
            document = DocumentBuilder.Build(Path.Combine(sources.Folder, "design"));
        }
        catch (InvalidDataException)
        {
            return []; // the design data's own maker tells what is wrong
        }

        var rows = new Rows(document, drawn);
        Dictionary<string, IEnumerable<Record>> collection = typeof(IRecords).Assembly.GetTypes()
            .Where(type => type.IsClass && type.IsAssignableTo(typeof(IRecords))).OrderBy(type => type.Name, StringComparer.Ordinal)
            .SelectMany(type => ((IRecords)Activator.CreateInstance(type)!).Make(rows)).ToDictionary(kind => kind.Kind, kind => kind.Records);
        return [new Asset("configuration", "ContentCollection", JsonSerializer.SerializeToUtf8Bytes(collection, _readable))];
    }
}
