using System.Collections;

namespace Zentor.Content.Presentation;

/// <summary>What the game reads about one thing, by the names of its fields. What isn't set keeps its default there.</summary>
internal sealed class Record : Dictionary<string, object>
{
    public Record(long id) => this["ID"] = id;

    public Record With(string field, object? value)
    {
        if (value is not (null or "" or 0L or ICollection { Count: 0 }))
            this[field] = value;
        return this;
    }

    /// <param name="values">What the text's {0}, {1} … stand for: ids of texts, or words.</param>
    public Record Named(long text, params object[] values) => Text("Name", "NameParam", text, values);

    /// <inheritdoc cref="Named"/>
    public Record Described(long text, params object[] values) => Text("Description", "DescParam", text, values);

    private Record Text(string field, string parameters, long text, object[] values) =>
        With(field + "ID", text)
            .With(parameters + "Type", values.Select(value => value is long ? "StringID" : "Value").ToArray())
            .With(parameters + "Value", values.Select(value => $"{value}").ToArray());
}
