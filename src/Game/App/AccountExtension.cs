using System.Globalization;
using System.Text.Json.Nodes;
using Zentor.Design;
using Zentor.Networking;

namespace Zentor.Game.App;

/// <summary>Reads the few fields that the server keeps as text. What isn't in their form throws.</summary>
public static class AccountExtension
{
    /// <summary>Levels by the battle item's design id.</summary>
    public static JsonNode? GetParsedBattleItem(this Account account) => JsonNode.Parse(account.BattleItems);

    /// <summary>The ids of the owned helmets.</summary>
    public static JsonNode? GetParsedHelmet(this Account account) => JsonNode.Parse(account.HelmetsJData);

    /// <summary>What the server keeps for the client, above all which unlocks the player has seen.</summary>
    public static JsonNode? GetParsedPrefs(this Account account) => JsonNode.Parse(account.Prefs);

    /// <summary>Null when nothing was received.</summary>
    public static int[]? GetParsedPVPStarReceive(this Account account) =>
        account.PVPStarReceive is { Length: > 0 } text ? [.. text.Split(',').Select(part => int.Parse(part, CultureInfo.InvariantCulture))] : null;

    public static AirplaneSlots GetParsedAirplaneSlots(this AirplaneEntity airplane) =>
        AirplaneSlots.Parser.ParseFrom(Convert.FromBase64String(airplane.SlotPData));
}
