using Zentor.Core;
using Zentor.Design;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Networking;
using Kind = Zentor.Design.ActivityType.CatOneofCase;

namespace Zentor.Game.Rules;

// Events. The servers tell which are open and for how long; the rest is in the design data.
public static partial class ZUtility
{
    /// <summary>Open stage events of every kind, with their leaderboards.</summary>
    public static Task<List<ZActivityData>> GetActivities() => GetStageActivities(null);

    /// <summary>Open stage events of one kind. Those of the noticeboard include the events without an end.</summary>
    public static async Task<List<ZActivityData>> GetActivities(StageSubType type)
    {
        List<ZActivityData> found = await GetStageActivities(type);
        if (type == StageSubType.Activity)
            foreach (long id in Sheets.GameConfigs.ResidentActivity)
                if (!found.Exists(open => open.DesignID == id)
                    && ActivityOf(id, "activity id") is { } row && FirstStageOf(row)?.SubType == type)
                {
                    found.Add(new ZActivityData { DesignID = id, Design = row });
                }

        return found;
    }

    /// <summary>Open leaderboards of one kind.</summary>
    public static async Task<List<ZActivityData>> GetActivities(LeaderboardType type)
    {
        List<ZActivityData> found = [];
        foreach (ActivityInfo open in await OpenActivities())
        {
            if (ActivityOf(open.ActivityID, "activity id") is not { ActivityType: { CatCase: Kind.LeaderboardEnable } kind } row
                || kind.LeaderboardEnable.ID.Count == 0)
            {
                continue;
            }

            long setting = kind.LeaderboardEnable.ID[0];
            if (!Sheets.LeaderboardSetting.TryGetValue(setting, out LeaderboardSetting? board))
                Log.Error($"[Activity] leaderboard setting id not found: {setting}");
            else if (board.Type == type)
                found.Add(new ZActivityData
                {
                    LBActivityDesignID = open.ActivityID,
                    LBActivityDesign = row,
                    LBActivityRemainingTime = open.RemainingTime,
                });
        }

        return found;
    }

    public static async Task<List<ZActivityData>> GetShopActivities() =>
    [
        .. from open in await OpenActivities()
           let row = ActivityOf(open.ActivityID)
           where row?.ActivityType is { CatCase: Kind.ShopEnable } kind && kind.ShopEnable.ID.Count > 0
           select new ZActivityData { DesignID = open.ActivityID, Design = row, DesignRemainingTime = open.RemainingTime },
    ];

    /// <summary>The player's place in the leaderboard of the current score event. Empty when there is none.</summary>
    public static async Task<NetLeaderboardGetAck> GetActivitiesLeaderboard()
    {
        if ((await GetActivities(LeaderboardType.TotalReputation)).FirstOrDefault() is not { } board)
            return default;
        NetLeaderboardGetAck ack = await ZClient.Instance!.GetLeaderBoard(ELeaderboardType.Leaderboard_Personal_Local,
            board.LBActivityDesign!.ActivityType.LeaderboardEnable.ID[0]);
        return ack.Succeed() ? ack : default;
    }

    /// <summary>Seconds until the endless run's results of today; -1 when it isn't open.</summary>
    public static async Task<int> GetEndlessRunCountDown() =>
        (await GetStageActivities(StageSubType.Unlimited)).FirstOrDefault()?.DesignRemainingTime ?? -1;

    /// <summary>Text for the time that an event has left. The endless run is always there: only its day's results come then.</summary>
    public static string GetTimeLeftText(ZActivityContent.ShortcutType shortcut) =>
        LocalizationManager.Get(shortcut == ZActivityContent.ShortcutType.Unlimited
            ? ZDefine.LOCALIZATION_COUNT_DOWN_RESULT
            : ZDefine.LOCALIZATION_LIMITED_TIME_ENDS);

    /// <summary>Seconds until the score event ends; -1 when there is none.</summary>
    public static async Task<int> GetTotalReputationCountDown() =>
        (await GetActivities(LeaderboardType.TotalReputation)).FirstOrDefault()?.LBActivityRemainingTime ?? -1;

    /// <summary>Seconds by the servers' clock until the event that opens a shop ends; -1 when there is none.</summary>
    public static int GetActivitiesSeasonEnableCountDown(long shopID)
    {
        Activity? row = Sheets.Activity.Values.FirstOrDefault(row =>
            row.ActivityType is { CatCase: Kind.ShopEnable } kind && kind.ShopEnable.ID.FirstOrDefault() == shopID);
        if (row == null)
            return -1;
        long now = ZDayChangedNotifier.GetCurrentServerTimeStamp();
        return (Sheets.TermOf(row, now)?.Ends ?? row.EndDateTime?.ToUnixSeconds()) is { } end
            ? (int)Math.Clamp(end - now, int.MinValue, int.MaxValue)
            : (int)ZDefine.UNLIMIT_REMAIN_TIME;
    }

    /// <summary>The season in which a shop sells its pass now; null for a pass that is always on sale.</summary>
    public static Terms.Term? GetPassTerm(long shopID) =>
        Sheets.Activity.Values.Where(row => row.ActivityType?.ShopEnable?.ID.Contains(shopID) == true)
            .Select(row => Sheets.TermOf(row, ZDayChangedNotifier.GetCurrentServerTimeStamp())).FirstOrDefault(term => term != null);

    /// <summary>Number of chests that a stage's group gives each day, and number of those that are left.</summary>
    public static (int Total, int Left) ChestsOf(Stage? stage) =>
        stage is { GroupID: > 0 } && Sheets.StageGroups.GetValueOrDefault(stage.GroupID) is { ExtraRewardNumber: var total }
            ? ((int)total, Math.Max(0, (int)total - GetStageGroupCount(stage.GroupID))) : default;

    /// <param name="told">Seconds until the event ends, or negative ones until it begins.
    /// 0 and times without an end aren't changed.</param>
    /// <param name="passed">Seconds since the servers' answer.</param>
    public static int GetTimeLeft(int told, double passed) => told switch
    {
        0 or >= (int)ZDefine.UNLIMIT_REMAIN_TIME => told,
        > 0 => Math.Max(1, told - (int)passed),
        _ => Math.Min(-1, told + (int)passed),
    };

    /// <summary>The events with their remaining times corrected, because the answer may come from the cache.</summary>
    public static ActivityInfo[] WithTimeLeft(ActivityInfo[]? events, NetResult answer)
    {
        long age = Math.Max(0, ZDayChangedNotifier.GetCurrentServerTimeStamp() - answer.ServerTS);
        return [.. (events ?? []).Select(one => one with { RemainingTime = GetTimeLeft(one.RemainingTime, age) })];
    }

    /// <summary>Names and pictures of a season. After the last record they start again from the first.</summary>
    /// <param name="first">Number of the first season's record.</param>
    /// <param name="turn">Number of the season, from 0.</param>
    public static ZRankingSeasonContent GetSeasonContent(long first, long turn)
    {
        ZContentCollection content = ZContentManager.Assets;
        int names = 0;
        while (content.HasRankingSeason(first + names))
            names++;
        return content.GetRankingSeason(names == 0 ? first : first + (turn % names + names) % names);
    }

    private static async Task<List<ZActivityData>> GetStageActivities(StageSubType? type)
    {
        List<ZActivityData> found = [];
        ActivityInfo[] open = await OpenActivities();
        foreach (ActivityInfo one in open)
        {
            if (ActivityOf(one.ActivityID) is not { } row || FirstStageOf(row) is not { } stage || (type != null && stage.SubType != type))
                continue;
            var activity = new ZActivityData { DesignID = one.ActivityID, Design = row, DesignRemainingTime = one.RemainingTime };
            ActivityInfo board = row.ActivityLeaderboard == 0 ? default
                : Array.Find(open, other => other.ActivityID == row.ActivityLeaderboard);
            if (board.ActivityID != 0 && ActivityOf(board.ActivityID) is { } boardRow)
            {
                activity.LBActivityDesignID = board.ActivityID;
                activity.LBActivityDesign = boardRow;
                activity.LBActivityRemainingTime = board.RemainingTime;
            }

            found.Add(activity);
        }

        return found;
    }

    /// <summary>The open events in the servers' order; none without a connection.</summary>
    private static async Task<ActivityInfo[]> OpenActivities()
    {
        if (!ZClient.HasInstance())
            return [];
        NetOpenActivitiesAck ack = await ZClient.Instance!.OpenActivities();
        return WithTimeLeft(ack.ActivityInfoList, ack.Result);
    }

    private static Activity? ActivityOf(long id, string what = "id")
    {
        if (!Sheets.Activity.TryGetValue(id, out Activity? row))
            Log.Error($"[Activity] {what} not found: {id}");
        return row;
    }

    /// <summary>The event's first stage; null for events without stages.</summary>
    private static Stage? FirstStageOf(Activity row)
    {
        if (row.ActivityType is not { CatCase: Kind.StageEnable } kind || kind.StageEnable.ID.Count == 0)
            return null;
        if (!Sheets.Stages.TryGetValue(kind.StageEnable.ID[0], out Stage? stage))
            Log.Error($"[Activity] stage id not found: {kind.StageEnable.ID[0]}");
        return stage;
    }
}
