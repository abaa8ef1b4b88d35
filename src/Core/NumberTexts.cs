using System.Globalization;
using System.Text.RegularExpressions;

namespace Zentor.Core;

/// <summary>
/// Texts that hold one whole number: "7", "1,250", "Item_7". Each is made once, so that lists scroll and counters run
/// without garbage. Main thread only.
/// </summary>
/// <param name="format">With {0} for the number.</param>
public sealed partial class NumberTexts(string format)
{
    /// <summary>More than any list shows; a counter that runs for hours must not keep them all.</summary>
    private const int Most = 10_000;

    private readonly Dictionary<long, string> _made = [];

    public static NumberTexts Plain { get; } = new("{0}");

    /// <summary>With commas between thousands.</summary>
    public static NumberTexts Grouped { get; } = new("{0:N0}");

    /// <summary>The same for numbers within a text: "2000 to 4000" becomes "2,000 to 4,000".</summary>
    public static string Group(string text) =>
        LongNumber().Replace(text,
            match => long.TryParse(match.Value, CultureInfo.InvariantCulture, out long number) ? Grouped[number] : match.Value);

    [GeneratedRegex("[0-9]{4,}")]
    private static partial Regex LongNumber();

    public string this[long number]
    {
        get
        {
            if (_made.TryGetValue(number, out string? text))
                return text;
            if (_made.Count >= Most)
                _made.Clear();
            return _made[number] = string.Format(CultureInfo.InvariantCulture, format, number);
        }
    }

    /// <summary>Rounded as a format would.</summary>
    public string this[double number] => this[(long)Math.Round(number, MidpointRounding.AwayFromZero)];
}
