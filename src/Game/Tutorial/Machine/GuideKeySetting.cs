namespace Zentor.Game.Tutorial;

/// <summary>Keys under which guides save what is done on this device.</summary>
public static class GuideKeySetting
{
    /// <summary>Prefix of the keys, in the saved settings and in <c>GameData</c>.</summary>
    public const string kPrefix = "GuideSystem:";

    public const string kOpen = "open";
    public const string kClose = "close";

    /// <summary>Whether the step with that key was finished on this device.</summary>
    public static bool IsClosed(string key) => SaveManager.GetString(kPrefix + key) == kClose;
}
