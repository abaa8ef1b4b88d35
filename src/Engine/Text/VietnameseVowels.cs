using System.Text;

namespace Zentor.Engine;

/// <summary>
/// Vietnamese keyboards type a vowel, and then its tone.
/// The fonts have both as one letter: as two, the tone would lie over what the vowel bears already.
/// </summary>
internal static class VietnameseVowels
{
    private const string Tones = "\u0300\u0301\u0303\u0309\u0323";

    /// <summary>Each vowel, followed by it with each tone.</summary>
    private const string Vowels = "aàáãảạ ăằắẵẳặ âầấẫẩậ eèéẽẻẹ êềếễểệ iìíĩỉị oòóõỏọ ôồốỗổộ ơờớỡởợ uùúũủụ ưừứữửự yỳýỹỷỵ";

    public static string Join(string text)
    {
        var joined = new StringBuilder();
        foreach (char letter in text)
        {
            char before = joined.Length > 0 ? joined[^1] : ' ';
            int tone = Tones.IndexOf(letter) + 1, vowel = Vowels.IndexOf(char.ToLowerInvariant(before));
            if (tone == 0 || vowel % (Tones.Length + 2) != 0)
                joined.Append(letter);
            else
                joined[^1] = char.IsUpper(before) ? char.ToUpperInvariant(Vowels[vowel + tone]) : Vowels[vowel + tone];
        }

        return joined.ToString();
    }
}
