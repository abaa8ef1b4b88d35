using Zentor.Design;

namespace Zentor.Content.Presentation;

/// <summary>The design data as the records want it.</summary>
/// <param name="drawn">The sprites that somebody has drawn, as paths.</param>
internal sealed class Rows(AllDataSheet document, IReadOnlySet<string> drawn)
{
    public AllDataSheet Document => document;

    /// <summary>A row's text by its number: 1 is the name, 2 the description. 0 when there is none.</summary>
    public long Text(long id, int number) => document.StringTable.ContainsKey(id * 10 + number) ? id * 10 + number : 0;

    /// <summary>A record with name and description of its row.</summary>
    public Record Of(long id) => new Record(id).Named(Text(id, 1)).Described(Text(id, 2));

    /// <summary>The first of these that somebody has drawn.</summary>
    public string Picture(params IEnumerable<string> paths) => paths.FirstOrDefault(drawn.Contains) ?? "";
}
