namespace Zentor.Engine;

/// <summary>One face of a family.</summary>
/// <param name="Scale">Chinese characters are set smaller than Latin ones, so that both look equally large.</param>
/// <param name="Language">Only tried first in this language; the same character has other strokes elsewhere.</param>
public sealed record FamilyFace(FontFace Face, float Scale = 1, string? Language = null);

/// <summary>Faces under one name, in the order in which a character is looked for.</summary>
/// <param name="LineHeight">From base line to base line, as a share of the font size.</param>
public sealed record FontFamily(string Name, IReadOnlyList<FamilyFace> Faces, float LineHeight = 1.2f)
{
    /// <summary>Null when no face has the character.</summary>
    public FamilyFace? Find(int character)
    {
        FamilyFace? other = null;
        for (int i = 0; i < Faces.Count; i++)
        {
            FamilyFace face = Faces[i];
            if (!face.Face.Has(character))
                continue;
            if (face.Language == null || face.Language == Fonts.Language)
                return face;
            other ??= face;
        }

        return other;
    }
}

/// <summary>The families that texts name.</summary>
public static class Fonts
{
    private static readonly Dictionary<string, FontFamily> Families = [];
    private static readonly FontFamily Empty = new("none", []);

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
        Families[family.Name] = family;
        Version++;
        UiChanges.Mark();
    }

    /// <summary>Without fonts every character is half as wide as high: enough for tests.</summary>
    public static FontFamily Get(string name) => Families.GetValueOrDefault(name) ?? Empty;

    public static bool Has(string name) => Families.ContainsKey(name);
}
