/*
 * Splits the line once, in the constructor, into a queue of words and a dictionary of options.
 * Reading a word uses it up, while an option can be read again and again. Has, Text and Number
 * note each name they are asked for, and Done compares the options given with those names, so it
 * belongs after the last read.
 */
using System.Globalization;

namespace Zentor.Workbench;

/// <summary>Words and options of a command line: "fly --stage 20000101 --pilot" has no words, one value and one switch.</summary>
public sealed class Arguments
{
    private readonly Queue<string> _words = new();
    private readonly Dictionary<string, string> _options = [];
    private readonly HashSet<string> _asked = [];

    public Arguments(IEnumerable<string> line, params string[] switches)
    {
        string? open = null;
        foreach (string word in line)
        {
            if (word.StartsWith("--", StringComparison.Ordinal))
            {
                // A second option closes the first: "--a --b 1" keeps a without a value and gives
                // b "1".
                if (open != null)
                    _options[open] = "";
                open = word[2..];
                // A listed switch closes at once, so in "--pilot fly" the word fly stays a word
                // instead of becoming the switch's value.
                if (switches.Contains(open))
                {
                    _options[open] = "";
                    open = null;
                }
            }
            else if (open != null)
            {
                // One dash is no option, so "--x -5" gives x the value "-5". A repeated option
                // keeps its last value.
                _options[open] = word;
                open = null;
            }
            else
            {
                _words.Enqueue(word);
            }
        }

        if (open != null)
            _options[open] = "";
    }

    /// <summary>The next word that isn't an option.</summary>
    public string Next(string what) =>
        _words.TryDequeue(out string? word) ? word : throw new CommandException($"missing {what}");

    public string? NextOrNone() => _words.TryDequeue(out string? word) ? word : null;

    public bool Has(string option)
    {
        _asked.Add(option);
        return _options.ContainsKey(option);
    }

    public string? Text(string option)
    {
        _asked.Add(option);
        return _options.GetValueOrDefault(option);
    }

    /// <summary>
    /// Only a missing option gives the fallback; text that doesn't parse throws.
    /// </summary>
    public T Number<T>(string option, T otherwise) where T : struct, IParsable<T> =>
        Text(option) is not { } text ? otherwise
        : T.TryParse(text, CultureInfo.InvariantCulture, out T value) ? value
        : throw new CommandException($"--{option} takes a number, not '{text}'");

    /// <summary>Call it once everything was asked for: a mistyped option must not be passed over.</summary>
    public void Done()
    {
        if (_words.TryPeek(out string? word))
            throw new CommandException($"unexpected '{word}'");
        if (_options.Keys.FirstOrDefault(option => !_asked.Contains(option)) is { } unknown)
            throw new CommandException($"unknown option --{unknown}");
    }
}
