using Zentor.Engine;

namespace Zentor.Game.App;

/// <summary>Clears the saved preferences when the player on this device changes.</summary>
public static class ZDataCache
{
    /// <summary>What belongs to the device or to the way of signing in, and not to a player.</summary>
    private static readonly string[] _texts =
    [
        ZDefine.KEY_NETWORK_RCODE, Defines.SAVE_SELECTED_LANGUAGE, ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_AUTHTYPE, ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_SOCIALID,
    ];

    private static readonly string[] _numbers = [ZDefine.KEY_SELECTED_HANDED, ZDefine.KEY_SELECTED_PICTURE_QUALITY, ZDefine.KEY_SELECTED_FPS_QUALITY];
    private static readonly string[] _fractions = [Defines.SAVE_BGM_VOLUMN, Defines.SAVE_SE_VOLUMN];

    /// <summary>All but the device's own settings go, at once and on disk.</summary>
    public static void ClearPrefs()
    {
        Preferences store = SaveManager.Store;
        List<Action> restores =
        [
            .. _texts.Where(store.Has).Select(key => (key, value: store.GetText(key))).Select(kept => (Action)(() => store.Set(kept.key, kept.value))),
            .. _numbers.Where(store.Has).Select(key => (key, value: store.GetInt(key))).Select(kept => (Action)(() => store.Set(kept.key, kept.value))),
            .. _fractions.Where(store.Has).Select(key => (key, value: store.GetFloat(key))).Select(kept => (Action)(() => store.Set(kept.key, kept.value))),
        ];
        store.DeleteAll();
        restores.ForEach(restore => restore());
        store.Save();
    }
}
