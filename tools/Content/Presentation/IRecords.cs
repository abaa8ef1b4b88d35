namespace Zentor.Content.Presentation;

/// <summary>Makes some kinds of records. Every class that implements it is found by itself.</summary>
internal interface IRecords
{
    /// <summary>Kinds by the names that the game's collection has for them.</summary>
    IEnumerable<(string Kind, IEnumerable<Record> Records)> Make(Rows rows);
}
