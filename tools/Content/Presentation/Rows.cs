using Zentor.Design;

namespace Zentor.Content.Presentation;

/// <summary>Look-ups in the design data that the records share.</summary>
/// <param name="drawn">Paths of all drawn sprites.</param>
internal sealed class Rows(AllDataSheet document, IReadOnlySet<string> drawn)
{
    public AllDataSheet Document => document;

    /// <summary>The id of a row's text: number 1 is the name, 2 the description. 0 when there is none.</summary>
    public long Text(long id, int number) => document.StringTable.ContainsKey(id * 10 + number) ? id * 10 + number : 0;

    /// <summary>A record with name and description of its row.</summary>
    public Record Of(long id) => new Record(id).Named(Text(id, 1)).Described(Text(id, 2));

    /// <summary>The sign of an officer's rank.</summary>
    public string Rank(long index) => Picture($"rank/officer-{index}", $"kit/icon-rank-{(index + 1) / 2}", "kit/icon-rank-5");

    /// <summary>The first of these sprites that exists; empty for none.</summary>
    public string Picture(params IEnumerable<string> paths) => paths.FirstOrDefault(drawn.Contains) ?? "";
}
