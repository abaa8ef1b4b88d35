using System.Globalization;
using Google.Protobuf.Reflection;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;

namespace Zentor.Game.Ui;

/// <summary>Gives the texts of the design data in the player's language and remembers which one that is. Languages are the fields of a text's row.</summary>
public static class LocalizationManager
{
    private static IFieldAccessor? _fieldAccesser;
    private static string? _language;

    public static string CurrentLanguage
    {
        get
        {
            if (_language == null)
                InitCurrentLanguage();
            return _language!;
        }
        set => SetLanguage(value);
    }

    private static string DefaultLanguage => Configuration.ResolveConfiguration<GameConfiguration>()?.defaultLanguage ?? "en_us";

    public static List<string> LanguageList() => [.. LocalizedString.Languages];

    /// <summary>A text that isn't there is seen as its number. Tags that stand for the player are replaced.</summary>
    public static string Get(long key) => Get(key, CurrentLanguage);

    /// <summary>Empty in a language that there isn't.</summary>
    public static string Get(long key, string language)
    {
        if (ZentorDocument.Instance?.StringTable.GetValueOrDefault(key) is not { } row)
            return key.ToString(CultureInfo.InvariantCulture);
        IFieldAccessor? field = language == _language ? _fieldAccesser : GetFieldAccesser(language);
        return field == null ? "" : GameStringParser.ParseGlobalTags((string)field.GetValue(row));
    }

    /// <summary>A text with its {0}, {1} ... filled in.</summary>
    public static string Format(long key, params ReadOnlySpan<object?> values) => string.Format(CultureInfo.InvariantCulture, Get(key), values);

    /// <summary>A text as it is written, by language.</summary>
    public static Dictionary<string, string> GetStrings(long key) =>
        ZentorDocument.Instance?.StringTable.GetValueOrDefault(key) is { } row
            ? LocalizedString.Languages.ToDictionary(language => language, language => row.In(language)!)
            : [];

    public static IFieldAccessor? GetFieldAccesser(string fieldName) => LocalizedString.Descriptor.FindFieldByName(fieldName)?.Accessor;

    /// <summary>One that there isn't gives way to the default. The choice is saved.</summary>
    public static void SetLanguage(string lang)
    {
        if (lang == _language)
            return;
        _language = GetFieldAccesser(lang) != null ? lang : DefaultLanguage;
        _fieldAccesser = GetFieldAccesser(_language);
        Fonts.Language = _language;
        SaveManager.SetString(Defines.SAVE_SELECTED_LANGUAGE, _language);
    }

    /// <summary>The saved language, else that of the machine if the game speaks it, else the default.</summary>
    public static void InitCurrentLanguage()
    {
        _language = null;
        SetLanguage(SaveManager.HasKey(Defines.SAVE_SELECTED_LANGUAGE) ? SaveManager.GetString(Defines.SAVE_SELECTED_LANGUAGE) : SystemLanguage());
    }

    // The runtime runs without cultures, so the environment is asked: "zh_TW.UTF-8".
    private static string SystemLanguage()
    {
        string name = new[] { "LC_ALL", "LC_MESSAGES", "LANG" }.Select(Environment.GetEnvironmentVariable).FirstOrDefault(value => !string.IsNullOrEmpty(value)) ?? "";
        return name.StartsWith("zh", StringComparison.Ordinal)
            ? name.Contains("TW", StringComparison.Ordinal) || name.Contains("HK", StringComparison.Ordinal) ? "zh_tw" : "zh_cn"
            : name.StartsWith("en", StringComparison.Ordinal) ? "en_us" : DefaultLanguage;
    }
}
