namespace Zentor.Engine;

/// <summary>Chinese has no spaces between its words. A line may end between two of those that are known here, and not within one.</summary>
public static class ChineseWords
{
    private const int Longest = 4;

    private static readonly HashSet<string> _known = [];
    private static readonly HashSet<string>.AlternateLookup<ReadOnlySpan<char>> _search = _known.GetAlternateLookup<ReadOnlySpan<char>>();

    /// <param name="words">With blanks or line ends between them.</param>
    public static void Add(string words)
    {
        foreach (string word in words.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
            _known.Add(word);
    }

    public static void Clear() => _known.Clear();

    /// <summary>How many characters the word has with which a text goes on here; 1 for a character alone.</summary>
    public static int LengthAt(ReadOnlySpan<char> text)
    {
        for (int length = Math.Min(Longest, text.Length); length > 1; length--)
            if (_search.Contains(text[..length]))
                return length;
        return 1;
    }
}
