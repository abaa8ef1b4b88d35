namespace Zentor.Game.Tutorial;

/// <summary>How guides remember on this device what is done.</summary>
public static class GuideKeySetting
{
    /// <summary>Before each key, among the saved settings as well as in <c>GameData</c>.</summary>
    public const string kPrefix = "GuideSystem:";

    public const string kOpen = "open";
    public const string kClose = "close";

    /// <summary>Whether the step with that key was finished on this device.</summary>
    public static bool IsClosed(string key) => SaveManager.GetString(kPrefix + key) == kClose;
}
