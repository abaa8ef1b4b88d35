using System.Text.Json.Nodes;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Keeps one text under a key in the account's preferences, which are a JSON object.</summary>
public sealed class SetPrefsHandler : IPlayerHandler<NetSetPrefs, NetSetPrefsAck>
{
    private const int LongestKey = 64;
    private const int LongestValue = 1024;

    /// <summary>All of them go along with every login.</summary>
    private const int LongestPrefs = 16 * 1024;

    public RESULT Handle(Player player, NetSetPrefs request, ref NetSetPrefsAck ack)
    {
        if (request.Key.Length is 0 or > LongestKey || request.Value.Length > LongestValue)
            return RESULT.ERROR_OUT_OF_RANGE;
        string present = player.Account.Prefs;
        JsonObject prefs = present.Length == 0 ? [] : JsonNode.Parse(present)!.AsObject();
        prefs[request.Key] = request.Value;
        string changed = prefs.ToJsonString();
        if (changed.Length > LongestPrefs)
            return RESULT.ERROR_OUT_OF_RANGE;

        player.Account.Prefs = changed;
        return RESULT.SUCCEED;
    }
}
