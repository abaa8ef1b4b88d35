/*
 * Lets a tutorial script set values and write to the log. Values are written in the script as
 * text, and GuideValues turns them into a string, float or int before they go to the game's shared
 * data or the device's save data. The statements finish at once and return null, as there is
 * nothing to wait for.
 */
using System.Globalization;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Tutorial;

public enum GuideValueType
{
    String,
    Number,
    Integer,
}

/// <summary>Sets a value for other parts of the game. It isn't saved.</summary>
public sealed class GuideStatementSetGameData : GuideStatement
{
    [FromTemplate] private readonly GuideValueType Type = GuideValueType.Integer;
    [FromTemplate] private readonly string Key = "";
    [FromTemplate] private readonly string Value = "";

    public override Task? Execute(GuideMachine runner)
    {
        // An empty key or an unreadable value leaves the data as it was.
        if (Key.Length > 0 && GuideValues.Parse(Type, Value) is { } value)
            GameData.SetData(Key, value);
        return null;
    }
}

/// <summary>Saves a value on this device.</summary>
public sealed class GuideStatementSetPlayerPreference : GuideStatement
{
    [FromTemplate] private readonly GuideValueType Type = GuideValueType.Integer;

    /// <summary>True to put <see cref="GuideKeySetting.kPrefix"/> in front of the key.</summary>
    [FromTemplate] private readonly bool IsGuideKey = true;

    [FromTemplate] private readonly string Key = "";
    [FromTemplate] private readonly string Value = "";

    public override Task? Execute(GuideMachine runner)
    {
        if (Key.Length == 0)
            return null;
        // With the prefix, the key falls among those that record tutorial progress.
        string key = IsGuideKey ? GuideKeySetting.kPrefix + Key : Key;
        // The type of the parsed object picks the setter. Null matches no case, so an unreadable
        // text keeps the value saved before; a new result type in Parse needs its own case here.
        switch (GuideValues.Parse(Type, Value))
        {
            case string text:
                SaveManager.SetString(key, text);
                break;
            case float number:
                SaveManager.SetFloat(key, number);
                break;
            case int number:
                SaveManager.SetInt(key, number);
                break;
        }

        return null;
    }
}

public sealed class GuideStatementLog : GuideStatement
{
    [FromTemplate] private readonly LogLevel Type = LogLevel.Error;

    /// <summary>Without it the step writes nothing: it is a note for the script's author.</summary>
    [FromTemplate] private readonly bool LogInBuild = false;

    [FromTemplate] private readonly string LogString = "";

    public override Task? Execute(GuideMachine runner)
    {
        if (!LogInBuild)
            return null;
        switch (Type)
        {
            case LogLevel.Error:
                Log.Error(LogString);
                break;
            case LogLevel.Warning:
                Log.Warning(LogString);
                break;
            // Levels other than error and warning are all written as information.
            default:
                Log.Info(LogString);
                break;
        }

        return null;
    }
}

/// <summary>
/// The invariant culture makes "1.5" the same number on a device set to a decimal comma. As an
/// Integer, "1.5" gives null, and so does a number beyond the range of int.
/// </summary>
internal static class GuideValues
{
    /// <summary>Null for an empty text, and for a text that isn't the expected number.</summary>
    public static object? Parse(GuideValueType type, string text) => type switch
    {
        _ when text.Length == 0 => null,
        GuideValueType.String => text,
        GuideValueType.Number => float.TryParse(text, CultureInfo.InvariantCulture, out float number) ? number : null,
        _ => int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : null,
    };
}
