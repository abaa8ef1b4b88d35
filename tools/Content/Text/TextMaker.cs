using System.Text.Json;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Zentor.Content.Building;

namespace Zentor.Content.Text;

/// <summary>
/// Packs text files without changes: templates, timelines, styles, configuration. The folder in content/ is the asset's kind, so
/// a new kind needs only a folder and a reader.
/// </summary>
public sealed partial class TextMaker : IMaker
{
    /// <summary>Folders with makers of their own. "text" is for assets that the game reads as plain text.</summary>
    private static readonly HashSet<string> _others = ["atlases", "design", "fonts", "models", "shots", "sounds", "sprites"];

    public IEnumerable<Job> Plan(SourceTree sources, Cache cache) =>
        from folder in sources.Folders
        where !_others.Contains(folder)
        from file in sources.In(folder)
        group (file, file.Place().Name) by (folder, file.Place().Bundle) into bundle
        let files = bundle.ToArray()
        select new Job(bundle.Key.Bundle, Keys.Of(typeof(TextMaker), files.Select(item => item.file)),
            () => [.. files.Select(item => new Asset(bundle.Key.folder, item.Name, Read(item.file)))])
        {
            Mentions = [.. files.SelectMany(item => Path().Matches(item.file.Text())).Select(match => match.Groups[1].Value).Distinct()],
        };

    /// <summary>The file as it is. XML or JSON that nobody could read ends the build.</summary>
    private static byte[] Read(SourceFile file)
    {
        try
        {
            if (file.Extension == ".xml")
                XElement.Parse(file.Text());
            else if (file.Extension == ".json")
                file.ReadJson<JsonElement>();
            return file.Bytes();
        }
        catch (XmlException error)
        {
            throw file.Fault(error.LineNumber, error.Message);
        }
    }

    [GeneratedRegex("""
        "([\w-]+(?:/[\w-]+)+)"
        """)]
    private static partial Regex Path();
}
