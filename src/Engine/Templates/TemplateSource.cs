using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Zentor.Engine;

/// <summary>An element of a template with its nested templates put in their places.</summary>
internal sealed class TemplateElement(string name, string file, int line)
{
    /// <summary>The element that nests this template.</summary>
    private TemplateElement? _user;

    public string Name { get; set; } = name;

    public string File { get; } = file;

    public int Line { get; } = line;

    public Dictionary<string, string> Attributes { get; } = [];

    public List<TemplateElement> Children { get; } = [];

    /// <summary>
    /// Begins an error message. An error in a nested template names all that nest it first: one of them mostly causes it.
    /// </summary>
    public string Place => _user == null ? $"{File}({Line})" : $"{_user.Place}: {File}({Line})";

    public void SetUser(TemplateElement use)
    {
        TemplateElement last = this;
        while (last._user is { } user && user != use)
            last = user;
        last._user = use;
        foreach (TemplateElement child in Children)
            child.SetUser(use);
    }

    public string? Take(string attribute) => Attributes.Remove(attribute, out string? value) ? value : null;
}

/// <summary>
/// Reads a template's text and puts together what it nests: "Use" elements become the root of the template they name,
/// with their own attributes and children added.
/// </summary>
internal sealed partial class TemplateSource(List<string> faults)
{
    /// <summary>Levels of nested templates. One that nests itself is stopped here.</summary>
    private const int Deepest = 16;

    public TemplateElement? Read(Template template) => Read(template, [], null, 0);

    /// <param name="use">The nesting element, whose attributes and children are added to the root. Null for the outermost template.</param>
    private TemplateElement? Read(Template template, Dictionary<string, string> given, TemplateElement? use, int depth)
    {
        XElement root;
        try
        {
            using var reader = XmlReader.Create(new StringReader(template.Xml),
                new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit, IgnoreComments = true });
            root = XElement.Load(reader, LoadOptions.SetLineInfo);
        }
        catch (XmlException error)
        {
            faults.Add($"{template.File}({error.LineNumber}): {error.Message}");
            return null;
        }

        if (use != null && root.Name.LocalName == "Use")
        {
            foreach ((string key, string value) in use.Attributes)
                root.SetAttributeValue(key, value);
            use.Attributes.Clear();
        }

        return Read(root, template.File, given, depth);
    }

    private TemplateElement? Read(XElement xml, string file, Dictionary<string, string> given, int depth)
    {
        var element = new TemplateElement(xml.Name.LocalName, file, ((IXmlLineInfo)xml).LineNumber);
        foreach (XAttribute attribute in xml.Attributes())
            if (Fill(attribute.Value, given) is { } value)
                element.Attributes[attribute.Name.LocalName] = value;
        if (xml.Attribute("if") != null
            && (element.Take("if") is null or "" or "false" || !Template.ShowsSamples && xml.Attribute("if")!.Value == "sample"))
        {
            return null;
        }

        foreach (XElement child in xml.Elements())
            if (Read(child, file, given, depth) is { } read)
            {
                string? samples = read.Take("samples");
                element.Children.Add(read);
                int more = Template.ShowsSamples && samples != null ? int.Parse(samples, CultureInfo.InvariantCulture) : 0;
                for (; more > 0; more--)
                    element.Children.Add(Sample(Read(child, file, given, depth)!));
            }

        return element.Name == "Use" ? Nest(element, depth) : Styled(element);
    }

    /// <summary>A cell that code copies is inactive in the template. Tools show it as if it had been copied.</summary>
    private static TemplateElement Sample(TemplateElement cell)
    {
        foreach (string own in (string[])["samples", "set", "active"])
            cell.Attributes.Remove(own);
        return cell;
    }

    private TemplateElement? Nest(TemplateElement use, int depth)
    {
        string path = use.Take("template") ?? "";
        if (Assets.Find<Template>(path) is not { } template)
        {
            faults.Add($"{use.Place}: there is no template '{path}'");
            return null;
        }

        if (depth >= Deepest)
        {
            faults.Add($"{use.Place}: {path} nests itself");
            return null;
        }

        // Attributes that the nested template uses as "$name" are its parameters; all others are set on its root.
        HashSet<string> asked = [.. Parameter().Matches(template.Xml).Select(NameOf)];
        var given = new Dictionary<string, string>();
        foreach (string name in use.Attributes.Keys.Where(asked.Contains).ToArray())
            given[name] = use.Take(name)!;
        if (Read(template, given, use, depth + 1) is not { } root)
            return null;
        root.SetUser(use);
        Styled(use);
        Override(root, use);
        TemplateElement slot = Slot(root) ?? root; // its own, not one of a child that comes now
        foreach (TemplateElement child in use.Children)
        {
            if (child.Name != "At")
                slot.Children.Add(child);
            else if (child.Take("name") is { } name && Named(root, name) is { } target)
                Override(target, child);
            else
                faults.Add($"{child.Place}: {path} has nothing of that name");
        }

        return root;
    }

    private static void Override(TemplateElement target, TemplateElement by)
    {
        // An edge or a size of its own replaces all that the target said about that direction.
        if (by.Attributes.Keys.Any(key => key is "left" or "right" or "x" or "fill"))
            Drop("left", "right", "x", "fill");
        if (by.Attributes.Keys.Any(key => key is "top" or "bottom" or "y" or "fill"))
            Drop("top", "bottom", "y", "fill");
        // Between two edges it is as long as they leave room for.
        if (by.Attributes.ContainsKey("left") && by.Attributes.ContainsKey("right"))
            DropLength("width", "height", 1);
        if (by.Attributes.ContainsKey("top") && by.Attributes.ContainsKey("bottom"))
            DropLength("height", "width", 0);
        foreach ((string key, string value) in by.Attributes)
            target.Attributes[key] = value;

        void DropLength(string length, string other, int axis)
        {
            target.Attributes.Remove(length);
            if (target.Attributes.Remove("size", out string? size) && size.Split(' ') is var sides)
                target.Attributes.TryAdd(other, sides[Math.Min(axis, sides.Length - 1)]);
        }

        void Drop(params string[] names)
        {
            foreach (string name in names)
                target.Attributes.Remove(name);
        }
    }

    private TemplateElement Styled(TemplateElement element)
    {
        if (element.Take("style") is not { } names)
            return element;
        foreach (string name in names.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (Styles.Find(name) is not { } style)
            {
                faults.Add($"{element.Place}: there is no style '{name}'");
                continue;
            }

            foreach ((string key, string value) in style)
                element.Attributes.TryAdd(key, value);
        }

        return element;
    }

    private static TemplateElement? Slot(TemplateElement element)
    {
        if (element.Attributes.ContainsKey("slot"))
            return element;
        foreach (TemplateElement child in element.Children)
            if (Slot(child) is { } found)
                return found;
        return null;
    }

    private static TemplateElement? Named(TemplateElement element, string name)
    {
        if (element.Attributes.GetValueOrDefault("name") == name)
            return element;
        foreach (TemplateElement child in element.Children)
            if (Named(child, name) is { } found)
                return found;
        return null;
    }

    /// <summary>Replaces each "$name" by its parameter. Null when one is missing and has no default.</summary>
    private static string? Fill(string value, Dictionary<string, string> given)
    {
        if (!value.Contains('$'))
            return value;
        bool missing = false;
        string filled = Parameter().Replace(value, match =>
        {
            if (given.TryGetValue(NameOf(match), out string? found))
                return found;
            if (match.Groups[2].Success)
                return match.Groups[2].Value;
            missing = true;
            return "";
        });
        return missing ? null : filled;
    }

    /// <summary>"$icon", or "${icon|kit/icon-plus}" with a default.</summary>
    [GeneratedRegex(@"\$(?:\{([a-zA-Z]\w*)(?:\|([^}]*))?\}|([a-zA-Z]\w*))")]
    private static partial Regex Parameter();

    private static string NameOf(Match match) => match.Groups[1].Success ? match.Groups[1].Value : match.Groups[3].Value;
}
