namespace Zentor.Core;

/// <summary>
/// Through this record modules, windows and the battle hand values to each other without knowing each other.
/// Nothing here is saved; a login and a restart empty it. The key's first word names the area that owns it: "Fleet.Index".
/// Main thread only.
/// </summary>
public static class GameData
{
    private static readonly UserData _data = new();

    public static void SetData(string key, object? data) => _data.SetData(key, data);

    public static object? GetData(string key, object? defaultValue) =>
        _data.HasData(key) ? _data.GetData(key) : defaultValue;

    public static T? GetData<T>(string key, T? defaultValue) =>
        _data.HasData(key) ? _data.GetData<T>(key, forceConvert: true) : defaultValue;

    public static T? GetAndRemoveData<T>(string key, T? defaultValue)
    {
        T? value = GetData(key, defaultValue);
        _data.RemoveData(key);
        return value;
    }

    public static bool TryGetData<T>(string key, out T? result)
    {
        result = GetData<T>(key, default);
        return _data.HasData(key);
    }

    public static bool HasData(string key) => _data.HasData(key);

    public static bool RemoveData(string key) => _data.RemoveData(key);

    public static void Clear() => _data.ResetData();
}
