using System.Text.Json.Nodes;

namespace Zentor.Game.Platform;

// Where the player is, and what is worth a note to whoever looks into a fault.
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

    public static void LogScreenChange(ScreenType screen) => Note("screenChange", "screenID", screen.ToString());

    public static void LogDebugNotice(string message) => Note("debug_notice", "message", message);

    private static void Note(string name, string key, string value)
    {
        var parameters = new JsonObject { [key] = value };
        AddPlayer(parameters);
        Record(name, parameters);
    }
}
