using System.Globalization;
using System.Text.Json.Nodes;
using Zentor.Design;
using Zentor.Networking;

namespace Zentor.Game.Rules;

/// <summary>Reads the account's fields that contain text in a format of their own. Damaged ones throw.</summary>
public static class AccountExtension
{
    private static (string? Text, JsonObject Parsed) _prefs = (null, []);

    /// <summary>Levels of the battle items, by their design id.</summary>
    public static JsonObject GetParsedBattleItem(this Account account) => Parse(account.BattleItems) as JsonObject ?? [];

    /// <summary>Ids of the helmets that the player has.</summary>
    public static JsonArray GetParsedHelmet(this Account account) => Parse(account.HelmetsJData) as JsonArray ?? [];

    /// <summary>What the player gets for a thing of a reward: duskstone in place of one that is of no more use.</summary>
    /// <param name="amount">"3" or "2~5".</param>
    public static (long Item, string Amount) WhatComesFor(this Account account, long item, string amount) =>
        account.StonesFor(ZentorDocument.Instance!, item) is > 0 and var stones && ZUtility.ParstGiveCount(amount) is { } counts
            ? (ZDefine.ITEM_STONE, string.Join('~', counts.Select(count => count * stones)))
            : (item, amount);

    /// <summary>
    /// The values that the server keeps for the game's windows. The same object is returned each time, so don't change it.
    /// </summary>
    public static JsonObject GetParsedPrefs(this Account account)
    {
        if (!ReferenceEquals(_prefs.Text, account.Prefs)) // parsed only after a change, because every lock that is shown reads it
            _prefs = (account.Prefs, Parse(account.Prefs) as JsonObject ?? []);
        return _prefs.Parsed;
    }

    /// <summary>Chests that the player has taken; null for none. Parts that aren't numbers are left out.</summary>
    public static int[]? GetParsedPVPStarReceive(this Account account) =>
        string.IsNullOrEmpty(account.PVPStarReceive)
            ? null
            : [.. account.PVPStarReceive.Split(',')
                .Select(piece => int.TryParse(piece, CultureInfo.InvariantCulture, out int star) ? star : (int?)null).OfType<int>()];

    /// <summary>The components installed in an aircraft.</summary>
    public static AirplaneSlots GetParsedAirplaneSlots(this AirplaneEntity airplane) =>
        AirplaneSlots.Parser.ParseFrom(Convert.FromBase64String(airplane.SlotPData ?? ""));

    private static JsonNode? Parse(string? text) => string.IsNullOrWhiteSpace(text) ? null : JsonNode.Parse(text);
}
