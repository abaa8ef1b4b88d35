using System.Text.Json.Nodes;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;

namespace Zentor.Game.Platform;

/// <summary>Records what the player does as named events. All state is static, so that it is kept when the game restarts.</summary>
public sealed partial class QVAnalytics : Component
{
    private static HashSet<long> levelRewardShopItems = [];
    private static HashSet<long> rankRewardShopItems = [];

    public static string UserID => AnalyticsFile.UserID;

    /// <summary>The player's rank at the last visit to the arena. It is used for the next result and then reset.</summary>
    public static int LastKnownPlayerPvpRank { get; set; }

    public static bool IsLevelRewardShopItem(long id) => levelRewardShopItems.Contains(id);

    public static bool IsRankRewardShopItem(long id) => rankRewardShopItems.Contains(id);

    /// <summary>Waits until all events are on the disk.</summary>
    public static void Flush() => AnalyticsFile.Flush();

    /// <summary>An event's parameters for the log: short, without quotes.</summary>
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

    /// <summary>Finds out what each shop sells: the thousands and hundreds of its id tell the kind of packages.</summary>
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

    /// <summary>Name of an aircraft, or of a part of it, which is the same in all languages.</summary>
    private static string SeriesVersion(string series, long version) => $"{series}-{version}";
}
