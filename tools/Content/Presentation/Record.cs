using System.Collections;

namespace Zentor.Content.Presentation;

/// <summary>The fields of one record that the game reads, by name. Fields that aren't set have the game's defaults.</summary>
internal sealed class Record : Dictionary<string, object>
{
    public Record(long id) => this["ID"] = id;

    public Record With(string field, object? value)
    {
        if (value is not (null or "" or 0L or ICollection { Count: 0 }))
            this[field] = value;
        return this;
    }

    /// <param name="values">The values for the text's {0}, {1} …: ids of texts, or words.</param>
    public Record Named(long text, params object[] values) => Text("Name", "NameParam", text, values);

    /// <inheritdoc cref="Named"/>
    public Record Described(long text, params object[] values) => Text("Description", "DescParam", text, values);

    private Record Text(string field, string parameters, long text, object[] values) =>
        With(field + "ID", text)
            .With(parameters + "Type", values.Select(value => value is long ? "StringID" : "Value").ToArray())
            .With(parameters + "Value", values.Select(value => $"{value}").ToArray());
}
