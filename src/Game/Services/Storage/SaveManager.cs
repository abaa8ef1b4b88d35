using System.Globalization;
using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>
/// Reads and writes the saved preferences. Reads see writes at once; the file follows with the next
/// <see cref="Save"/>, which the client calls every frame and which writes only after a change. Main thread only.
/// </summary>
public static class SaveManager
{
    private static bool m_save;
    private static bool _isWriting;

    /// <summary>The stored values. They are only in memory until the program sets a file.</summary>
    public static Preferences Store { get; set; } = new();

    public static int GetInt(string key, int defaultValue = 0) => Store.GetInt(key, defaultValue);

    public static void SetInt(string key, int newValue)
    {
        Store.Set(key, newValue);
        m_save = true;
    }

    public static float GetFloat(string key, float defaultValue = 0) => Store.GetFloat(key, defaultValue);

    public static void SetFloat(string key, float newValue)
    {
        Store.Set(key, newValue);
        m_save = true;
    }

    public static string GetString(string key, string defaultValue = "") => Store.GetText(key, defaultValue);

    public static void SetString(string key, string newValue)
    {
        Store.Set(key, newValue);
        m_save = true;
    }

    public static bool GetBool(string key, bool defaultValue = false) => GetInt(key, defaultValue ? 1 : 0) == 1;

    public static void SetBool(string key, bool newValue) => SetInt(key, newValue ? 1 : 0);

    public static uint GetUInt(string key, uint defaultValue = 0) => GetNumber(key, defaultValue);

    public static void SetUInt(string key, uint newValue) => SetNumber(key, newValue);

    public static ulong GetUInt64(string key, ulong defaultValue = 0) => GetNumber(key, defaultValue);

    public static void SetUInt64(string key, ulong newValue) => SetNumber(key, newValue);

    public static long GetInt64(string key, long defaultValue = 0) => GetNumber(key, defaultValue);

    public static void SetInt64(string key, long newValue) => SetNumber(key, newValue);

    public static Colour GetColor(string key) => GetColor(key, Colour.White);

    public static Colour GetColor(string key, Colour defaultValue) => new(
        GetFloat(key + "_r", defaultValue.R), GetFloat(key + "_g", defaultValue.G),
        GetFloat(key + "_b", defaultValue.B), GetFloat(key + "_a", defaultValue.A));

    public static void SetColor(string key, Colour newValue)
    {
        SetFloat(key + "_r", newValue.R);
        SetFloat(key + "_g", newValue.G);
        SetFloat(key + "_b", newValue.B);
        SetFloat(key + "_a", newValue.A);
    }

    public static Vector3 GetVector3(string key, Vector3 defaultValue = default) =>
        new(GetFloat(key + "_x", defaultValue.X), GetFloat(key + "_y", defaultValue.Y), GetFloat(key + "_z", defaultValue.Z));

    public static void SetVector3(string key, Vector3 newValue)
    {
        SetFloat(key + "_x", newValue.X);
        SetFloat(key + "_y", newValue.Y);
        SetFloat(key + "_z", newValue.Z);
    }

    /// <summary>False for a colour or a vector: these have a key for each part.</summary>
    public static bool HasKey(string key) => Store.Has(key);

    public static void DeleteKey(string key)
    {
        Store.Delete(key);
        m_save = true;
    }

    /// <summary>True when nothing would be lost if the program were killed now.</summary>
    public static bool IsSaved => !m_save && !_isWriting;

    /// <summary>Writes the changes on another thread, because a disk can take a quarter of a second.</summary>
    public static void Save()
    {
        if (m_save && !_isWriting)
            Write().Forget();
    }

    /// <summary>Waits until everything is on the disk. Called at the end of the program.</summary>
    public static void Flush()
    {
        if (m_save || _isWriting)
            m_save = !Store.Save();
    }

    public static void Reset() => Store.DeleteAll();

    private static async Task Write()
    {
        m_save = false;
        _isWriting = true;
        try
        {
            if (!await Store.SaveAsync().ConfigureAwait(false)) // also ends when the game's loop has ended meanwhile
                m_save = true; // the changes still have to be written
        }
        finally
        {
            _isWriting = false;
        }
    }

    // Numbers that don't fit into the store's integers are stored as texts. A text that isn't a number returns 0, not the default.
    private static T GetNumber<T>(string key, T defaultValue) where T : struct, INumberBase<T> =>
        !HasKey(key) ? defaultValue
        : T.TryParse(GetString(key), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out T value) ? value
        : T.Zero;

    private static void SetNumber<T>(string key, T newValue) where T : IFormattable =>
        SetString(key, newValue.ToString(null, CultureInfo.InvariantCulture));
}
