using System.Text.Encodings.Web;
using System.Text.Json;
using Zentor.Content.Building;
using Zentor.Design;
using Asset = Zentor.Content.Building.Asset;

namespace Zentor.Content.Presentation;

/// <summary>
/// Makes "module/contentcollection/ContentCollection": name, picture and texts for each row of the design data. They follow from
/// the row's id and content, so a new row or picture needs no entry anywhere.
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
            new Job("module/contentcollection",
                Keys.Of(typeof(PresentationMaker), files,
                    drawn.Order(StringComparer.Ordinal).Append($"{typeof(AllDataSheet).Module.ModuleVersionId}")),
                () => Make(sources, drawn), Cost: 1),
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
            return []; // DesignMaker reports the errors
        }

        var rows = new Rows(document, drawn);
        Dictionary<string, IEnumerable<Record>> collection = typeof(IRecords).Assembly.GetTypes()
            .Where(type => type.IsClass && type.IsAssignableTo(typeof(IRecords))).OrderBy(type => type.Name, StringComparer.Ordinal)
            .SelectMany(type => ((IRecords)Activator.CreateInstance(type)!).Make(rows))
            .ToDictionary(kind => kind.Kind, kind => kind.Records);
        return [new Asset("configuration", "ContentCollection", JsonSerializer.SerializeToUtf8Bytes(collection, _readable))];
    }
}
