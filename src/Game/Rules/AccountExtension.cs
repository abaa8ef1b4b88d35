using System.Globalization;
using System.Text.Json.Nodes;
using Zentor.Design;
using Zentor.Networking;

namespace Zentor.Game.Rules;

/// <summary>Reads the fields that the server keeps as text. Damaged ones throw.</summary>
public static class AccountExtension
{
    private static (string? Text, JsonObject Parsed) _prefs = (null, []);

    /// <summary>Levels by battle item.</summary>
    public static JsonObject GetParsedBattleItem(this Account account) => Parse(account.BattleItems) as JsonObject ?? [];

    /// <summary>The owned helmets' ids.</summary>
    public static JsonArray GetParsedHelmet(this Account account) => Parse(account.HelmetsJData) as JsonArray ?? [];

    /// <summary>What the server remembers for the game's windows. To be read only: whoever asks next gets the same object.</summary>
    public static JsonObject GetParsedPrefs(this Account account)
    {
        if (!ReferenceEquals(_prefs.Text, account.Prefs)) // every lock that is shown asks
            _prefs = (account.Prefs, Parse(account.Prefs) as JsonObject ?? []);
        return _prefs.Parsed;
    }

    /// <summary>Null when nothing was taken. A piece that is no number is left out.</summary>
    public static int[]? GetParsedPVPStarReceive(this Account account) =>
        string.IsNullOrEmpty(account.PVPStarReceive)
            ? null
            : [.. account.PVPStarReceive.Split(',').Select(piece => int.TryParse(piece, CultureInfo.InvariantCulture, out int star) ? star : (int?)null).OfType<int>()];

    /// <summary>The components installed in an aircraft.</summary>
    public static AirplaneSlots GetParsedAirplaneSlots(this AirplaneEntity airplane) =>
        AirplaneSlots.Parser.ParseFrom(Convert.FromBase64String(airplane.SlotPData ?? ""));

    private static JsonNode? Parse(string? text) => string.IsNullOrWhiteSpace(text) ? null : JsonNode.Parse(text);
}
