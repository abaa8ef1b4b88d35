namespace Zentor.Engine;

/// <summary>The families that texts name.</summary>
public static class Fonts
{
    private static readonly Dictionary<string, FontFamily> _families = [];
    private static readonly FontFamily _empty = new("none", []);

    /// <summary>Code of the language in which texts are shown: "en_us", "zh_cn" or "zh_tw".</summary>
    public static string Language
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Version++;
            UiChanges.Mark();
        }
    } = "en_us";

    /// <summary>Rises when texts must be laid out anew.</summary>
    internal static int Version { get; private set; }

    public static void Add(FontFamily family)
    {
        _families[family.Name] = family;
        GlyphAtlas.ForgetFonts();
        Version++;
        UiChanges.Mark();
    }

    /// <summary>Without fonts every character is half as wide as high: enough for tests.</summary>
    public static FontFamily Get(string name) => _families.GetValueOrDefault(name) ?? _empty;

    public static bool Has(string name) => _families.ContainsKey(name);
}
