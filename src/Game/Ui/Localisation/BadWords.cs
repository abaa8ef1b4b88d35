using Zentor.Core;

namespace Zentor.Game.Ui;

/// <summary>Words that aren't allowed as names.</summary>
public sealed class BadWords : ConfigurationAsset
{
    public const string FILE_PATH = "resource/misc/badWords";

    /// <summary>In lower case.</summary>
    public string[] list = [];

    public static BadWords? GetCurrent()
    {
        if (GameData.GetData<BadWords>(ZDefine.KEY_BAD_WORD_INFO, null) is { } known)
            return known;
        BadWords? loaded = ResourceTools.Get<BadWords>(FILE_PATH);
        GameData.SetData(ZDefine.KEY_BAD_WORD_INFO, loaded);
        return loaded;
    }

    /// <summary>True when the whole word is in the list, in upper or lower case.</summary>
    public static bool Contains(string word) =>
        GetCurrent() is { } words && Array.BinarySearch(words.list, word.ToLowerInvariant(), StringComparer.Ordinal) >= 0;

    protected override void OnLoaded() => Array.Sort(list, StringComparer.Ordinal);
}
