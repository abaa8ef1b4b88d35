using System.Text.Json;
using System.Text.Json.Serialization;

namespace Zentor.Content.Models;

/// <summary>One line of numbers with, optionally, one word among them: <c>[4.2, 1.6, 0.9, -0.7, "accent"]</c>.</summary>
[JsonConverter(typeof(RowConverter))]
public sealed record Row(float[] Numbers, string? Word)
{
    public int Count => Numbers.Length;
    public float this[int index] => Numbers[index];
    public float Or(int index, float otherwise) => index < Numbers.Length ? Numbers[index] : otherwise;
}

public sealed class RowConverter : JsonConverter<Row>
{
    public override Row Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        if (reader.TokenType != JsonTokenType.StartArray)
            throw new JsonException("a row is written in square brackets");

        var numbers = new List<float>();
        string? word = null;
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
        {
            if (reader.TokenType == JsonTokenType.String)
                word = reader.GetString();
            else
                numbers.Add(reader.GetSingle());
        }

        return new Row([.. numbers], word);
    }

    public override void Write(Utf8JsonWriter writer, Row value, JsonSerializerOptions options) => throw new NotSupportedException();
}
