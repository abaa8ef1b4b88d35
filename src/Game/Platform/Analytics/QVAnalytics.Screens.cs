using System.Text.Json.Nodes;

namespace Zentor.Game.Platform;

// Events for the screen that the player is on, and notes for support.
public sealed partial class QVAnalytics
{
    /// <summary>The first five are the lobby's pages.</summary>
    public enum ScreenType
    {
        Hangar,
        Base,
        Carrier,
        Mission,
        Shop,
        Announcement,
        Option,
        Profile,
        Pvp,
        Leaderboard,
        Sale,
        CreditPurchase,
        StonePointsPurchase,
    }

    /// <summary>In the order of the switches for reminders.</summary>
    public enum NotificationType
    {
        All,
        Reward,
        Energy,
        Bar,
        Deployment,
        Event,
        TimeLimitedSale,
    }

    public static void LogScreenChange(ScreenType screen) => Note("screenChange", ("screenID", screen.ToString()));

    public static void LogDebugNotice(string message) => Note("debug_notice", ("message", message));

    public static void LogNotificationSetting(NotificationType type, bool on) =>
        Note("notifications", ("notificationType", type.ToString()), ("status", on ? "On" : "Off"));

    private static void Note(string name, params (string Key, string Value)[] values)
    {
        var parameters = new JsonObject();
        foreach ((string key, string value) in values)
            parameters[key] = value;
        AddPlayer(parameters);
        Record(name, parameters);
    }
}
