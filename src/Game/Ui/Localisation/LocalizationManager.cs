using System.Globalization;
using Google.Protobuf.Reflection;
using Microsoft.Win32;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;

namespace Zentor.Game.Ui;

/// <summary>
/// Returns the design data's texts in the player's language, and saves the choice of language. Languages are the fields of a text's row.
/// </summary>
public static class LocalizationManager
{
    /// <summary>Places and the script that use traditional characters, as locales name them.</summary>
    private static readonly string[] _traditional = ["TW", "HK", "MO", "Hant"];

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

    /// <summary>The text in the player's language, with its tags replaced. A missing text is shown as its number.</summary>
    public static string Get(long key) => Get(key, CurrentLanguage);

    /// <summary>Empty when the language doesn't exist.</summary>
    public static string Get(long key, string language)
    {
        if (ZentorDocument.Instance?.StringTable.GetValueOrDefault(key) is not { } row)
            return key.ToString(CultureInfo.InvariantCulture);
        IFieldAccessor? field = language == _language ? _fieldAccesser : GetFieldAccesser(language);
        return field == null ? "" : GameStringParser.ParseGlobalTags((string)field.GetValue(row));
    }

    /// <summary>The text with its {0}, {1} ... filled in.</summary>
    public static string Format(long key, params ReadOnlySpan<object?> values) =>
        string.Format(CultureInfo.InvariantCulture, Get(key), values);

    /// <summary>The text in all languages, with its tags as they are written.</summary>
    public static Dictionary<string, string> GetStrings(long key) =>
        ZentorDocument.Instance?.StringTable.GetValueOrDefault(key) is { } row
            ? LocalizedString.Languages.ToDictionary(language => language, language => row.In(language)!)
            : [];

    public static IFieldAccessor? GetFieldAccesser(string fieldName) => LocalizedString.Descriptor.FindFieldByName(fieldName)?.Accessor;

    /// <summary>Sets and saves the language. One that doesn't exist is replaced by the default.</summary>
    public static void SetLanguage(string lang)
    {
        if (lang == _language)
            return;
        _language = GetFieldAccesser(lang) != null ? lang : DefaultLanguage;
        _fieldAccesser = GetFieldAccesser(_language);
        Fonts.Language = _language;
        SaveManager.SetString(Defines.SAVE_SELECTED_LANGUAGE, _language);
    }

    /// <summary>Chooses the saved language, else the system's if the game has it, else the default.</summary>
    public static void InitCurrentLanguage()
    {
        _language = null;
        SetLanguage(SaveManager.HasKey(Defines.SAVE_SELECTED_LANGUAGE)
            ? SaveManager.GetString(Defines.SAVE_SELECTED_LANGUAGE)
            : SystemLanguage());
    }

    /// <summary>
    /// The game's language for a computer's locale, such as "zh_TW.UTF-8" or "zh-Hant-HK". The default when the game doesn't have it.
    /// </summary>
    public static string LanguageOf(string locale) =>
        locale.StartsWith("zh", StringComparison.OrdinalIgnoreCase)
            ? _traditional.Any(mark => locale.Contains(mark, StringComparison.OrdinalIgnoreCase)) ? "zh_tw" : "zh_cn"
            : LocalizedString.Languages.FirstOrDefault(language => locale.StartsWith(language[..2], StringComparison.OrdinalIgnoreCase))
                ?? DefaultLanguage;

    // Asked of the system itself, because the program runs without the runtime's cultures: CultureInfo would know none.
    private static string SystemLanguage()
    {
        string? locale = new[] { "LC_ALL", "LC_MESSAGES", "LANG" }
            .Select(Environment.GetEnvironmentVariable).FirstOrDefault(value => !string.IsNullOrEmpty(value));
        if (locale == null && OperatingSystem.IsWindows())
            locale = Registry.GetValue(@"HKEY_CURRENT_USER\Control Panel\International", "LocaleName", null) as string;
        return LanguageOf(locale ?? "");
    }
}
