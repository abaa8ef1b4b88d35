using System.Text.Json.Nodes;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;

namespace Zentor.Game.Platform;

/// <summary>Notes what the player does, as named events. All of it is static: it outlives a restart of the game.</summary>
public sealed partial class QVAnalytics : Component
{
    private static HashSet<long> levelRewardShopItems = [];
    private static HashSet<long> rankRewardShopItems = [];

    public static string UserID => AnalyticsFile.UserID;

    /// <summary>From the last look at the arena. It goes into the next result and is forgotten then.</summary>
    public static int LastKnownPlayerPvpRank { get; set; }

    public static bool IsLevelRewardShopItem(long id) => levelRewardShopItems.Contains(id);

    public static bool IsRankRewardShopItem(long id) => rankRewardShopItems.Contains(id);

    /// <summary>Returns when every event so far is on the disk.</summary>
    public static void Flush() => AnalyticsFile.Flush();

    /// <summary>An event's parameters as a log shows them: short, without quotes.</summary>
    public static string DumpDictionary(JsonObject parameters)
    {
        return $"{{{string.Join(", ", parameters.Select(one => $"{one.Key}:{Dump(one.Value)}"))}}}";

        static string Dump(JsonNode? value) => value switch
        {
            JsonObject inner => DumpDictionary(inner),
            JsonArray list => $"[{string.Join(", ", list.Select(Dump))}]",
            _ => $"{value}",
        };
    }

    protected override void OnEnabled()
    {
        GameEventManager.RegisterEvent(EGameEvent.USER_LOGIN_LOBBY_SUCCEED, OnLogin, this);
        GameEventManager.RegisterEvent(EGameEvent.PLAYER_INFO_UPDATED, OnPlayerInfo, this);
        GameEventManager.RegisterEvent(EGameEvent.TUTORIAL_STEP_SYNCED, OnTutorialStepSynced, this);
        GameEventManager.RegisterEvent(EGameEvent.STAGE_FAILED, OnStageFailed, this);
    }

    protected override void OnDisabled() => GameEventManager.UnregisterEvent(this);

    private static void OnLogin(GameEventArgs eventArgs)
    {
        if (eventArgs is not ZentorLoginLobbySucceedEventArgs login)
            return;
        BuildDatasheetCache();
        AnalyticsFile.UserID = login.ShowID;
        Log.Info($"[SDK] Events of {login.ShowID} are kept on this machine");
    }

    /// <summary>The thousands and hundreds of a shop's id tell what kind of packs it sells.</summary>
    private static void BuildDatasheetCache()
    {
        levelRewardShopItems = Of(11);
        rankRewardShopItems = Of(10);

        static HashSet<long> Of(int kind) => [..
            from shop in ZentorDocument.Instance?.ShopSetting ?? []
            where shop.Key / 100 % 100 == kind && shop.Value.PageType?.Activity?.ShopType != null
            from item in shop.Value.PageType.Activity.ShopType.ShopItemID
            select item];
    }

    private static void Record(string name, JsonObject parameters) => AnalyticsFile.Record(name, parameters);

    private static void AddPlayer(JsonObject parameters)
    {
        parameters["userLevel"] = ZClient.Account?.Level ?? 0;
        parameters["userXP"] = ZClient.Account?.Exp ?? 0;
    }

    /// <summary>Names an aircraft, or what belongs to one, in the same way in every language.</summary>
    private static string SeriesVersion(string series, long version) => $"{series}-{version}";
}
