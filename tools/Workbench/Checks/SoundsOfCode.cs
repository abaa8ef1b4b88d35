/*
 * Searches the C# sources for lines that play a sound and looks up each quoted name of these lines
 * as a clip under "sound/" in the content. The search goes line by line, so a name is only found
 * if it stands on the same line as the call.
 */
using System.Text.RegularExpressions;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Play;

namespace Zentor.Workbench.Checks;

/// <summary>
/// Sounds that code plays by their names and that don't exist: players would hear nothing. Looks at the last content build.
/// </summary>
public sealed partial class SoundsOfCode : ICheck
{
    public IEnumerable<string> Faults()
    {
        using var loop = new GameLoop();
        using var content = new LocalContent();
        string code = Path.GetFullPath(Path.Combine(DocumentBuilder.FindSources(), "..", "..", "src"));
        // Filled at once, while the content is still open for Assets.Find.
        return
        [
            .. from file in Directory.EnumerateFiles(code, "*.cs", SearchOption.AllDirectories)
               from line in File.ReadLines(file).Index()
               where Playing().IsMatch(line.Item)
               from name in Name().Matches(line.Item)
               where Assets.Find<SoundClip>($"sound/{name.Groups[1]}") == null
               select $"{Path.GetRelativePath(Directory.GetCurrentDirectory(), file)}({line.Index + 1}): there is no sound '{name.Groups[1]}'",
        ];
    }

    [GeneratedRegex(@"\b(Play(Sound|Music)|Sounds\.Play)\(")]
    private static partial Regex Playing();

    /// <summary>
    /// Only quoted strings made wholly of word characters and hyphens count, which leaves out paths
    /// and sentences.
    /// </summary>
    [GeneratedRegex(@"""([\w-]+)""")]
    private static partial Regex Name();
}
