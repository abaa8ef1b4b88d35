namespace Zentor.Design;

public partial class LocalizedString
{
    /// <summary>The codes of all languages: the names of this message's fields. A new language is a new field, nothing else.</summary>
    public static IReadOnlyList<string> Languages => Codes.All;

    /// <summary>The text in a language, or null if there is no such language.</summary>
    public string? In(string language) => Descriptor.FindFieldByName(language) is { } field ? (string)field.Accessor.GetValue(this) : null;

    // A class of its own: the schema's descriptor is being built while this message's own statics are set, and isn't there yet.
    private static class Codes
    {
        public static readonly string[] All = [.. Descriptor.Fields.InDeclarationOrder().Select(field => field.Name)];
    }
}
