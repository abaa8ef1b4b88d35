/*
 * Searches the C# sources for numbers that look like text ids and reports those that the string
 * table lacks, with file and line.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Zentor.Design;

namespace Zentor.Workbench.Checks;

/// <summary>Texts that code names by their numbers and that don't exist: players would see the number.</summary>
public sealed partial class TextsOfCode : ICheck
{
    public IEnumerable<string> Faults()
    {
        AllDataSheet document = DesignDocument.Read();
        string code = Path.GetFullPath(Path.Combine(DocumentBuilder.FindSources(), "..", "..", "src"));
        return from file in Directory.EnumerateFiles(code, "*.cs", SearchOption.AllDirectories)
               from line in File.ReadLines(file).Index()
               from match in TextId().Matches(line.Item)
               where !document.StringTable.ContainsKey(long.Parse(match.Value, CultureInfo.InvariantCulture))
               select $"{Path.GetRelativePath(Directory.GetCurrentDirectory(), file)}({line.Index + 1}): there is no text {match.Value}";
    }

    /// <summary>
    /// Nine digits from 800000000 to 829999999. A letter, digit, underscore, dot or quote right
    /// before the number rules it out, as does a word character after it, so 8050901210 isn't cut
    /// down to an id.
    /// </summary>
    [GeneratedRegex(@"(?<![\w.""])8[0-2]\d{7}(?!\w)")]
    private static partial Regex TextId();
}
