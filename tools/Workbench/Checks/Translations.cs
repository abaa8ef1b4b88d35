/*
 * Compares each text in every language with its en_us version, by whether it is there and which
 * places in braces it has. Rows without en_us words are skipped, as there is nothing to compare
 * with.
 */
using System.Text.RegularExpressions;
using Zentor.Design;

namespace Zentor.Workbench.Checks;

/// <summary>Texts that are missing in a language, or lack one of the places for names and numbers.</summary>
public sealed partial class Translations : ICheck
{
    public IEnumerable<string> Faults()
    {
        foreach ((long id, var text) in DesignDocument.Read().StringTable.Where(row => row.Value.EnUs.Length > 0))
        {
            foreach (string language in LocalizedString.Languages)
            {
                string words = text.In(language)!;
                if (words.Length == 0)
                    yield return $"StringTable {id}: nothing in {language}";
                else if (!Places(words).SetEquals(Places(text.EnUs)))
                    yield return $"StringTable {id}: {language} has '{string.Join(' ', Places(words))}', en_us '{string.Join(' ', Places(text.EnUs))}'";
            }
        }
    }

    /// <summary>
    /// The pattern stops before a format and the brace is put back, so "{0:N0}" and "{0}" both
    /// become "{0}". Being a set, it ignores order and repetition.
    /// </summary>
    private static HashSet<string> Places(string text) => [.. Place().Matches(text).Select(match => match.Value + '}')];

    [GeneratedRegex(@"\{[0-9A-Z_]+")]
    private static partial Regex Place();
}
