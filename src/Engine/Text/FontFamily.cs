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
