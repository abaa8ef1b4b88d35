using System.Xml;
using System.Xml.Linq;
using Zentor.Core;

namespace Zentor.Engine;

/// <summary>
/// Names for what interface and scenes repeat: colours, lights, fonts, and styles, which are sets of attributes; and the words
/// that no line tears apart. All files of content/styles together form one table.
/// </summary>
public static class Styles
{
    private static readonly Dictionary<string, Colour> _colours = [];
    private static readonly Dictionary<string, Light> _lights = [];
    private static readonly Dictionary<string, IReadOnlyDictionary<string, string>> _sets = [];

    public static Colour? FindColour(string name) => _colours.TryGetValue(name, out Colour colour) ? colour : null;

    public static Light? FindLight(string name) => _lights.GetValueOrDefault(name);

    /// <summary>The attributes of a style, those of the styles that it is based on included.</summary>
    public static IReadOnlyDictionary<string, string>? Find(string name) => _sets.GetValueOrDefault(name);

    public static void Clear()
    {
        _colours.Clear();
        _lights.Clear();
        _sets.Clear();
        ChineseWords.Clear();
    }

    /// <summary>Adds a file's definitions and returns what is wrong with them, each with file and line.</summary>
    public static IReadOnlyList<string> Add(string file, string xml)
    {
        var faults = new List<string>();
        XElement root;
        try
        {
            root = XElement.Parse(xml, LoadOptions.SetLineInfo);
        }
        catch (XmlException error)
        {
            return [$"{file}({error.LineNumber}): {error.Message}"];
        }

        foreach (XElement element in root.Elements())
        {
            try
            {
                Add(element);
            }
            catch (FormatException error)
            {
                faults.Add($"{file}({((IXmlLineInfo)element).LineNumber}): {error.Message}");
            }
        }

        return faults;
    }

    /// <summary>Takes all style files that the assets have under these names.</summary>
    public static void Load(params IEnumerable<string> paths)
    {
        foreach (string path in paths)
        {
            if (Assets.Find<StyleSheet>(path) is not { } sheet)
                Log.Error($"there is no style file '{path}'");
            else
                foreach (string fault in Add(path, sheet.Xml))
                    Log.Error(fault);
        }
    }

    private static void Add(XElement element)
    {
        string name = element.Attribute("name")?.Value ?? throw new FormatException($"a {element.Name} without a name");
        switch (element.Name.LocalName)
        {
            case "Colour":
                _colours[name] = Colour.Parse(element.Attribute("value")?.Value ?? "");
                break;
            case "Font":
                FamilyFace[] faces = [.. element.Elements("Face").Select(face => new FamilyFace(
                    new Lazy<FontFace>(() => (FontFace)TemplateValues.Parse(face.Attribute("font")?.Value ?? "", typeof(FontFace))!),
                    (float?)face.Attribute("scale") ?? 1,
                    face.Attribute("language")?.Value))];
                foreach (FamilyFace face in faces.Where(face => face.IsOfLanguage))
                    _ = face.Face; // now, in the background, and not with the first text
                Fonts.Add(new FontFamily(name, faces, (float?)element.Attribute("lineHeight") ?? 1.2f));
                break;
            case "Light":
                Light like = element.Attribute("like")?.Value is not { } other ? Light.Default
                    : FindLight(other) ?? throw new FormatException($"there is no light '{other}' before this one");
                _lights[name] = like.With(element);
                break;
            case "Words":
                ChineseWords.Add(element.Value);
                break;
            case "Style":
                var set = new Dictionary<string, string>();
                foreach (string parent in (element.Attribute("from")?.Value ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
                    foreach ((string key, string value) in Find(parent)
                        ?? throw new FormatException($"there is no style '{parent}' before this one"))
                    {
                        set[key] = value;
                    }

                foreach (XAttribute attribute in element.Attributes())
                    if (attribute.Name.LocalName is not ("name" or "from"))
                        set[attribute.Name.LocalName] = attribute.Value;
                _sets[name] = set;
                break;
            default:
                throw new FormatException($"a style file has no <{element.Name}>: Colour, Light, Font, Style and Words are all it has");
        }
    }
}

/// <summary>One file of content/styles as it stands.</summary>
public sealed record StyleSheet(string Path, string Xml);

internal sealed class StyleReader : IAssetReader
{
    public string Kind => "styles";

    public Type Type => typeof(StyleSheet);

    public object Read(AssetData data) => new StyleSheet(data.Path, System.Text.Encoding.UTF8.GetString(data.Bytes));
}
