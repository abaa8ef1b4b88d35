using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Platform;

namespace Zentor.Game.App;

/// <summary>Deletes the saved preferences, or puts them aside, when another player signs in on this device.</summary>
public static class ZDataCache
{
    /// <summary>Begin of the keys under which players' preferences wait. The player's ID and the key itself follow.</summary>
    private const string Aside = "Aside.";

    private const int LongestID = 40;

    /// <summary>Keys that belong to the device or to the way of signing in, not to a player.</summary>
    private static readonly string[] _texts =
    [
        DeviceInfo.Key, Defines.SAVE_SELECTED_LANGUAGE,
        ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_AUTHTYPE, ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_SOCIALID,
    ];

    private static readonly string[] _numbers =
        [ZDefine.KEY_SELECTED_HANDED, ZDefine.KEY_SELECTED_PICTURE_QUALITY, ZDefine.KEY_SELECTED_FPS_QUALITY];
    private static readonly string[] _fractions = [Defines.SAVE_BGM_VOLUMN, Defines.SAVE_SE_VOLUMN];

    // Values that are kept while everything else is deleted. Each is saved again with its type.
    private static readonly Dictionary<string, string> _stringData = [];
    private static readonly Dictionary<string, int> _intData = [];
    private static readonly Dictionary<string, float> _floatData = [];

    private static Preferences Store => SaveManager.Store;

    /// <summary>
    /// Puts aside what the last player left, and takes up what the next one did.
    /// Whoever plays on several servers is another player on each, and finds everything again.
    /// </summary>
    /// <param name="last">Null when the last player has signed out.</param>
    /// <param name="next">The ID of the one who has signed in.</param>
    public static void ChangePlayer(string? last, string next)
    {
        string mine = PlaceOf(next);
        foreach (string key in Store.Keys.Where(key => last != null && !IsDevices(key) && !IsAside(key)))
            Store.Rename(key, PlaceOf(last!) + key);
        foreach (string key in Store.Keys.Where(key => key.StartsWith(mine, StringComparison.Ordinal)))
            Store.Rename(key, key[mine.Length..]);
    }

    /// <summary>Deletes everything except the device's own settings and what other players find again, and saves at once.</summary>
    public static void ClearPrefs()
    {
        Array.ForEach(_texts, SaveString);
        Array.ForEach([.. Store.Keys.Where(DeviceCode.Owns)], SaveString);
        Array.ForEach(_numbers, SaveInt);
        Array.ForEach(_fractions, SaveFloat);
        foreach (string key in Store.Keys.Where(key => !IsAside(key)))
            Store.Delete(key);
        foreach ((string key, string value) in _stringData)
            Store.Set(key, value);
        foreach ((string key, int value) in _intData)
            Store.Set(key, value);
        foreach ((string key, float value) in _floatData)
            Store.Set(key, value);
        _stringData.Clear();
        _intData.Clear();
        _floatData.Clear();
        Store.Save();
    }

    /// <summary>
    /// Servers choose the players' IDs: none may be so long that it fills the file, look like the beginning of a key, lead to another
    /// folder, or write a message across the title, which shows the last ID, also at home. Nor may a transfer code tell the player anything
    /// in the game's name.
    /// </summary>
    public static string MakePlain(string id) => string.Concat(id.Where(char.IsAsciiLetterOrDigit).Take(LongestID));

    private static string PlaceOf(string player) => $"{Aside}{MakePlain(player)}.";

    private static bool IsAside(string key) => key.StartsWith(Aside, StringComparison.Ordinal);

    private static bool IsDevices(string key) =>
        DeviceCode.Owns(key) || _texts.Contains(key) || _numbers.Contains(key) || _fractions.Contains(key);

    public static void SaveString(string key)
    {
        if (Store.Has(key))
            _stringData[key] = Store.GetText(key);
    }

    public static void SaveInt(string key)
    {
        if (Store.Has(key))
            _intData[key] = Store.GetInt(key);
    }

    public static void SaveFloat(string key)
    {
        if (Store.Has(key))
            _floatData[key] = Store.GetFloat(key);
    }
}
