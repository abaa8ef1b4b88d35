using System.Text.RegularExpressions;
using Zentor.Engine;
using Zentor.Play;

namespace Zentor.Workbench.Checks;

/// <summary>
/// Errors in styles, timelines and templates: unknown elements, unset fields, wrong types, missing methods, sprites, texts and
/// templates. It reads the sources, but pictures and texts of the last content build.
/// </summary>
public sealed partial class Templates(string sources) : ICheck
{
    public Templates() : this(Path.GetDirectoryName(Design.DocumentBuilder.FindSources())!) { }

    public IEnumerable<string> Faults()
    {
        using var loop = new GameLoop();
        using var content = new LocalContent();
        var assets = new SourceAssets(sources, Assets.Source!);
        Assets.Source = assets;
        var faults = new List<string>();
        Styles.Clear();
        foreach (string file in Files("styles"))
            faults.AddRange(Styles.Add(file, File.ReadAllText(file)));
        foreach (string file in Files("timelines"))
            faults.AddRange(assets.Timeline(file).Faults);
        HashSet<string> pieces = [.. Files("templates")
            .SelectMany(file => UsedTemplate().Matches(File.ReadAllText(file))).Select(match => match.Groups[1].Value)];
        foreach (string file in Files("templates"))
            faults.AddRange(LongLines(file));
        foreach (string file in Files("templates"))
            faults.AddRange(assets.Template(file).Faults.Where(fault => !IsForOwner(fault)
                || !pieces.Contains(Path.ChangeExtension(Path.GetRelativePath(Path.Combine(sources, "templates"), file), null))));
        // The error of a shared template appears for each of its users: report it once.
        return [.. faults.Distinct()];
    }

    /// <summary>
    /// Whether an error only means that a shared template needs something from
    /// its window. It is then checked in the windows that use it.
    /// </summary>
    private static bool IsForOwner(string fault) =>
        fault.Contains(": nothing above has", StringComparison.Ordinal)
        || fault.Contains(": nothing here or above has", StringComparison.Ordinal);

    /// <summary>A long line has one element, or nobody finds the others.</summary>
    private static IEnumerable<string> LongLines(string file)
    {
        const int Most = 160;
        return File.ReadLines(file).Index().Where(line => line.Item.Length > Most && Element().Count(line.Item) > 1)
            .Select(line => $"{Path.GetRelativePath(Directory.GetCurrentDirectory(), file)}({line.Index + 1}): {line.Item.Length} characters; above {Most} each element has a line of its own");
    }

    [GeneratedRegex("<[A-Za-z]")]
    private static partial Regex Element();

    [GeneratedRegex("template=\"([^\"]+)\"")]
    private static partial Regex UsedTemplate();

    private IEnumerable<string> Files(string kind) =>
        Directory.Exists(Path.Combine(sources, kind))
            ? Directory.EnumerateFiles(Path.Combine(sources, kind), "*.xml", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
            : [];

    /// <summary>Reads templates and timelines from their source files, other assets from the packed content.</summary>
    private sealed class SourceAssets(string sources, IAssetSource packed) : IAssetSource
    {
        private readonly Dictionary<string, object> _made = [];

        public object? Find(Type type, string path)
        {
            string? kind = type == typeof(Template) ? "templates" : type == typeof(Timeline) ? "timelines" : null;
            if (kind == null)
                return packed.Find(type, path);
            // Paths come from the sources, so make sure that they stay below the kind's folder.
            string file = Path.GetFullPath(Path.Combine(sources, kind,
                (path.StartsWith(kind + "/", StringComparison.Ordinal) ? path[(kind.Length + 1)..] : path) + ".xml"));
            return !file.StartsWith(Path.GetFullPath(sources), StringComparison.Ordinal) || !File.Exists(file) ? null
                : kind == "templates" ? Template(file)
                : Timeline(file);
        }

        public Template Template(string file) => (Template)Made(file, () => new Template(file, File.ReadAllText(file), Shown(file)));

        public Timeline Timeline(string file) => (Timeline)Made(file, () => new Timeline(file, File.ReadAllText(file), Shown(file)));

        private static string Shown(string file) => Path.GetRelativePath(Directory.GetCurrentDirectory(), file);

        private object Made(string file, Func<object> make)
        {
            file = Path.GetFullPath(file);
            if (!_made.TryGetValue(file, out object? made))
                _made[file] = made = make();
            return made;
        }
    }
}
