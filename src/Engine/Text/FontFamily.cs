namespace Zentor.Engine;

/// <summary>One face of a family.</summary>
/// <param name="Source">Read when a character needs it: a Chinese font takes ten megabytes.</param>
/// <param name="Scale">Chinese characters are set smaller than Latin ones, so that both look equally large.</param>
/// <param name="Language">Only tried first in this language; the same character has other strokes elsewhere.</param>
public sealed record FamilyFace(Lazy<FontFace> Source, float Scale = 1, string? Language = null)
{
    public FamilyFace(FontFace face, float scale = 1, string? language = null)
        : this(new Lazy<FontFace>(face), scale, language)
    {
    }

    public FontFace Face => Source.Value;

    internal bool IsOfLanguage => Language == null || Language == Fonts.Language;
}

/// <summary>Faces under one name, in the order in which a character is looked for.</summary>
/// <param name="LineHeight">From base line to base line, as a share of the font size.</param>
public sealed record FontFamily(string Name, IReadOnlyList<FamilyFace> Faces, float LineHeight = 1.2f)
{
    /// <summary>
    /// Latin faces have these as well: too narrow among Chinese characters, whose own ones would tear a hole into "Käpt’n".
    /// </summary>
    private const string SharedMarks = "“”‘’…—‧";

    /// <summary>Any face for Chinese has it.</summary>
    private const int CommonCharacter = '的';

    /// <summary>Null when no face has the character.</summary>
    public FamilyFace? Find(int character)
    {
        bool isAccent = character is >= 0x300 and < 0x370; // typed after its letter; Chinese faces draw it beside that
        bool isMark = character <= char.MaxValue && SharedMarks.Contains((char)character);
        bool isChinese = Fonts.Language.StartsWith("zh", StringComparison.Ordinal);
        return (isAccent || isMark ? Find(character, ofLanguage: true, chinese: isMark && isChinese) : null)
            ?? Find(character, ofLanguage: true) ?? Find(character, ofLanguage: false);
    }

    /// <param name="chinese">Whether the face must be for Chinese; null for any.</param>
    private FamilyFace? Find(int character, bool ofLanguage, bool? chinese = null)
    {
        for (int i = 0; i < Faces.Count; i++)
            if (Faces[i].IsOfLanguage == ofLanguage && Faces[i].Face.Has(character)
                && (chinese == null || Faces[i].Face.Has(CommonCharacter) == chinese))
            {
                return Faces[i];
            }

        return null;
    }
}
