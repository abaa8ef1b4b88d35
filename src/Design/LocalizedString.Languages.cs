namespace Zentor.Design;

public partial class LocalizedString
{
    /// <summary>The codes of all languages: the names of this message's fields. A new language is a new field, nothing else.</summary>
    public static IReadOnlyList<string> Languages => Codes.All;

    /// <summary>The text in a language, or null if there is no such language.</summary>
    public string? In(string language) => Descriptor.FindFieldByName(language) is { } field ? (string)field.Accessor.GetValue(this) : null;

    // A class of its own, because the schema's descriptor doesn't exist yet when this message's static fields are set.
    private static class Codes
    {
        public static readonly string[] All = [.. Descriptor.Fields.InDeclarationOrder().Select(field => field.Name)];
    }
}
