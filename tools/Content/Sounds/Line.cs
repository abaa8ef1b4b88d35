using System.Globalization;
using Zentor.Content.Building;

namespace Zentor.Content.Sounds;

/// <summary>One line of a source, read word by word. Every error names file and line.</summary>
public sealed class Line
{
    private readonly string _path;
    private readonly int _number;
    private readonly string[] _words;
    private int _next;

    private Line(string path, int number, string text)
    {
        (_path, _number) = (path, number);
        _words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Indented = text[0] == ' ';
    }

    public bool Indented { get; }
    public bool AtEnd => _next == _words.Length;

    /// <summary>
    /// All lines without comments and empty ones. A comment starts with # at the line's start or after a space: F#4 is a note.
    /// </summary>
    public static IEnumerable<Line> Read(string path)
    {
        int number = 0;
        foreach (string raw in File.ReadLines(path))
        {
            number++;
            string text = raw.StartsWith('#') ? "" : raw.Split(" #")[0];
            if (text.Trim() != "")
                yield return new Line(path, number, text);
        }
    }

    public string Word() => AtEnd ? throw Error("something is missing at the end") : _words[_next++];

    public bool Take(string word)
    {
        if (AtEnd || _words[_next] != word)
            return false;
        _next++;
        return true;
    }

    public string Rest()
    {
        string rest = string.Join(' ', _words[_next..]);
        _next = _words.Length;
        return rest;
    }

    public double Number() => Number(Word());

    /// <summary>Reads a number from a part of a word.</summary>
    public double Number(string part) =>
        double.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out double value)
            ? value : throw Error($"'{part}' is not a number");

    public double Percent() => Number() / 100;
    public double Milliseconds() => Number() / 1000;

    /// <summary>"900", or "900>160:40": from 900 to 160 within 40 ms.</summary>
    public Glide Glide()
    {
        string[] parts = Word().Split('>', ':');
        double from = Number(parts[0]);
        return new Glide(from, parts.Length > 1 ? Number(parts[1]) : from, parts.Length > 2 ? Number(parts[2]) / 1000 : 1);
    }

    public SourceFault Error(string what) => new(_path, _number, what);
}
