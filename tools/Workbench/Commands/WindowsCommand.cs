/*
 * Builds an HTML table with a row for each window and a column for each folder of journey
 * pictures. AllNames supplies the rows from the template files, and Run looks for a picture of
 * each name in every folder; names without any are also told on the console.
 */
using System.CommandLine;
using System.Text;
using Zentor.Engine;

namespace Zentor.Workbench.Commands;

/// <summary>Puts pictures of all windows on one page, to compare their style.</summary>
public sealed class WindowsCommand : BenchCommand
{
    private const string Journeys = "journeys";

    private readonly Argument<string> _page = new("OUT.html");

    public WindowsCommand() : base("windows",
        "Puts every window on one page, from the pictures of the last journeys, in all languages in which they were played") =>
        Add(_page);

    protected override int Run(ParseResult given)
    {
        string file = Path.GetFullPath(given.GetValue(_page)!);
        string artifacts = Path.GetFullPath(Path.Combine(ContentFolder.Find(), ".."));
        // Each folder whose name begins with "journeys" is a column; the ordinal order keeps the
        // columns the same on every machine.
        string[] languages = [.. Directory.GetDirectories(artifacts, Journeys + "*").Order(StringComparer.Ordinal)];
        if (languages.Length == 0)
            throw new CommandException("there are no pictures: ./test Journeys takes them");

        var page = new StringBuilder("<!doctype html><meta charset=\"utf-8\"><title>Zentor's windows</title>\n")
            .Append("<style>body { font: 14px sans-serif; background: #0d1626; color: #dde } td { vertical-align: top; padding: 6px } img { width: 225px }</style>\n<table>\n");
        foreach (string name in AllNames())
        {
            string[][] pictures = [.. languages.Select(folder =>
                Directory.GetFiles(folder, name + ".png", SearchOption.AllDirectories).Order(StringComparer.Ordinal).ToArray())];
            // The name two folders above the picture: journeys/A/b/NAME.png gives "A". Distinct
            // names it once, however many folders have it.
            string met = string.Join(", ", pictures.SelectMany(found => found)
                .Select(picture => Path.GetFileName(Path.GetDirectoryName(Path.GetDirectoryName(picture)))).Distinct());
            page.Append($"<tr><td>{name}<p>{met}");
            // A folder without this picture still gets an empty cell, or the later columns would
            // slip to the left.
            foreach (string[] found in pictures)
                page.Append(found is [var first, ..]
                    ? $"<td><img loading=\"lazy\" src=\"{Path.GetRelativePath(Path.GetDirectoryName(file)!, first)}\">"
                    : "<td>");
            page.Append('\n');
            if (met.Length == 0)
                Console.WriteLine($"no journey meets {name}");
        }

        File.WriteAllText(file, page.Append("</table>\n").ToString());
        return 0;
    }

    /// <summary>
    /// Searches the text of all templates together for each window's name. The closing quote in the
    /// pattern matters: template="window/ShopList" doesn't rule out a window named Shop.
    /// </summary>
    internal static string[] AllNames()
    {
        string templates = Path.GetFullPath(Path.Combine(ContentFolder.Find(), "../../content/templates"));
        string others = string.Concat(Directory.GetFiles(templates, "*.xml", SearchOption.AllDirectories).Select(File.ReadAllText));
        return
        [
            .. Directory.GetFiles(Path.Combine(templates, "window"), "*.xml").Select(file => Path.GetFileNameWithoutExtension(file)!)
                // Leave out windows that are a part of another one.
                .Where(name => !others.Contains($"template=\"window/{name}\"", StringComparison.Ordinal))
                .Order(StringComparer.Ordinal),
        ];
    }
}
