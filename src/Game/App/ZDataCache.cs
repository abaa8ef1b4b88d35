using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Platform;

namespace Zentor.Game.App;

/// <summary>Clears the saved preferences when the player on this device changes.</summary>
public static class ZDataCache
{
    /// <summary>What belongs to the device or to the way of signing in, and not to a player.</summary>
    private static readonly string[] _texts =
    [
        DeviceInfo.Key, Defines.SAVE_SELECTED_LANGUAGE, ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_AUTHTYPE, ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_SOCIALID,
    ];

    private static readonly string[] _numbers = [ZDefine.KEY_SELECTED_HANDED, ZDefine.KEY_SELECTED_PICTURE_QUALITY, ZDefine.KEY_SELECTED_FPS_QUALITY];
    private static readonly string[] _fractions = [Defines.SAVE_BGM_VOLUMN, Defines.SAVE_SE_VOLUMN];

    // What survives, while all the rest is deleted. A key keeps its kind.
    private static readonly Dictionary<string, string> _stringData = [];
    private static readonly Dictionary<string, int> _intData = [];
    private static readonly Dictionary<string, float> _floatData = [];

    private static Preferences Store => SaveManager.Store;

    /// <summary>All but the device's own settings go, at once and on disk.</summary>
    public static void ClearPrefs()
    {
        Array.ForEach(_texts, SaveString);
        Array.ForEach([.. Store.Keys.Where(DeviceCode.Owns)], SaveString);
        Array.ForEach(_numbers, SaveInt);
        Array.ForEach(_fractions, SaveFloat);
        Store.DeleteAll();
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
