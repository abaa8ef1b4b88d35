using Zentor.Core;
using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

// Badges of the arena, on the page of the player's group and on that of the world ranking.

/// <param name="page">"Group" or "World".</param>
public abstract class ArenaHighlight(string page, string name) : ZHighlight
{
    protected readonly string Node = $"Mission.PVP.{page}.{name}";

    /// <summary>Server seconds at which the page of the world opens again; 0 when it isn't locked.</summary>
    private long _opens;

    public override long RequireSystemUnlockID => ZDefine.SYSTEM_UNLOCK_ID_PVP;

    protected override Task OnRegister()
    {
        string parent = $"Mission.PVP.{page}";
        Group("Mission", "Mission.PVP", parent);
        Count(Node, parent, () =>
        {
            long left = _opens - ZDayChangedNotifier.GetCurrentServerTimeStamp();
            NotifyIn(Node, left);
            return left <= 0 && ZClient.Account is { } account && IsNews(account);
        });
        Listen<ZentorEventPVPInfoReceivedArgs>(EGameEvent.PVP_INFO_RECEIVED, args =>
        {
            bool isLocked = page == "World" && Is(RESULT.ERROR_PVP_TEA_TIME, args.Ack);
            _opens = isLocked ? ZDayChangedNotifier.GetCurrentServerTimeStamp() + args.Ack.LeftTime_TeaTime : 0;
            Learn(args.Ack);
            Notify(Node);
        });
        return Task.CompletedTask;
    }

    protected abstract bool IsNews(Networking.Account account);

    /// <summary>Reads what the badge needs from the arena's state.</summary>
    protected virtual void Learn(NetPVPInfoAck info) { }

    protected static bool IsRestDay(NetPVPInfoAck info) => Is(RESULT.ERROR_PVP_REST_DAY, info);

    private static bool Is(RESULT state, NetPVPInfoAck info) => info.Result.ResponseCode == (RESULT)(-(int)state);

    protected static PVPSetting? TermOf(Networking.Account account) =>
        ZentorDocument.Instance!.PVPSetting.GetValueOrDefault(account.PVPJoin);
}

/// <summary>A result that the player hasn't seen yet.</summary>
public abstract class ArenaPerformanceHighlight(string page, Func<bool> has) : ArenaHighlight(page, "Performance")
{
    protected override Task OnRegister()
    {
        NotifyAt(EGameEvent.PVP_DAILY_REWARD_RECEIVED, Node);
        NotifyAt(EGameEvent.PVP_EXPIRED_REWARD_RECEIVED, Node);
        ListenToWindow(ZDefine.WINDOW_PVP_RANKING_UP, closed: () => Notify(Node));
        return base.OnRegister();
    }

    protected override bool IsNews(Networking.Account account) => has();
}

public sealed class ZHighlight_Mission_PVP_Group_Performance() : ArenaPerformanceHighlight("Group", ZUtility.HasPVPGroupPerformance);

public sealed class ZHighlight_Mission_PVP_World_Performance() : ArenaPerformanceHighlight("World", ZUtility.HasPVPWorldPerformance);

/// <summary>A chest for a reached rank can be claimed.</summary>
public sealed class ZHighlight_Mission_PVP_Ranking_Chest_Receivable() : ArenaHighlight("World", "Chest.Receivable")
{
    private bool _isRestDay; // the chests stay closed then

    protected override Task OnRegister()
    {
        NotifyAt(EGameEvent.PVP_RANK_REWARD_RECEIVED, Node);
        return base.OnRegister();
    }

    protected override void Learn(NetPVPInfoAck info) => _isRestDay = IsRestDay(info);

    protected override bool IsNews(Networking.Account account) => !_isRestDay && (TermOf(account)?.RankID ?? []).Any(id =>
    {
        if (ZentorDocument.Instance!.PVPRankSetting.TryGetValue(id, out PVPRankSetting? row))
            return row.Rank <= account.PVPRank && (account.PVPReceiveRank >> ((int)row.Rank - 1) & 1) == 0;
        Log.Error($"Invalid PVP rank setting design ID {id}");
        return false;
    });
}

/// <summary>A chest for stars can be claimed.</summary>
public sealed class ZHighlight_Mission_PVP_Star_Chest_Receivable() : ArenaHighlight("Group", "Chest.Receivable")
{
    protected override Task OnRegister()
    {
        NotifyAt(EGameEvent.PVP_STAR_REWARD_RECEIVED, Node);
        return base.OnRegister();
    }

    protected override bool IsNews(Networking.Account account)
    {
        IList<long> ranks = TermOf(account)?.RankID ?? (IList<long>)[];
        int rank = Math.Max(account.PVPRank, 1);
        if (rank > ranks.Count || !ZentorDocument.Instance!.PVPRankSetting.TryGetValue(ranks[rank - 1], out PVPRankSetting? row))
            return false;
        int[] received = account.GetParsedPVPStarReceive() ?? [];
        return row.StarReward.Index().Any(chest => account.PVPStar >= chest.Item.Star && received.ElementAtOrDefault(chest.Index) != 1);
    }
}

/// <summary>There are new chests for stars, because each day of a season has its own. On the rest day nobody can fill them.</summary>
public sealed class ZHighlight_Mission_PVP_Star_Chest_Refresh() : ArenaHighlight("Group", "Chest.Refresh")
{
    private const string SaveKey = ZDefine.KEY_PVP_HIGHLIGHT_LAST_VIEWED_STAR_CHEST_ID;

    private string _curStarRewardID = "";

    protected override Task OnRegister()
    {
        Listen(EGameEvent.UI_PVP_GROUP_PAGE_ENTERED, () =>
        {
            if (_curStarRewardID.Length > 0)
                SaveManager.SetString(SaveKey, _curStarRewardID);
            Notify(Node);
        });
        return base.OnRegister();
    }

    protected override bool IsNews(Networking.Account account) =>
        _curStarRewardID.Length > 0 && SaveManager.GetString(SaveKey) is { Length: > 0 } seen && seen != _curStarRewardID;

    protected override void Learn(NetPVPInfoAck info) =>
        _curStarRewardID = info.PVP_Day > 0 && !IsRestDay(info) ? $"{info.PVP_id}_{info.PVP_Day}" : "";
}

/// <summary>The arena has another course.</summary>
public sealed class ZHighlight_Mission_PVP_Stage_Changed() : ArenaHighlight("Group", "Stage")
{
    private const string SaveKey = ZDefine.KEY_PVP_HIGHLIGHT_LAST_VIEWED_STAGE_REFRESH_TIMESTAMP;
    private const long Day = 86_400, Hour = 3_600;

    /// <summary>Server seconds of the next change; 0 while the arena is closed.</summary>
    private long _stageRefreshTimestamp;

    protected override Task OnRegister()
    {
        ListenToWindow(ZDefine.WINDOW_PVP_EVENT_DESCRIPTION, opened: () =>
        {
            SaveManager.SetInt64(SaveKey, _stageRefreshTimestamp);
            Notify(Node);
        });
        return base.OnRegister();
    }

    /// <summary>Less than a day apart is the same change: summer time or a journey moves the hour at which days begin.</summary>
    protected override bool IsNews(Networking.Account account) =>
        _stageRefreshTimestamp != 0 && Math.Abs(_stageRefreshTimestamp - SaveManager.GetInt64(SaveKey)) >= Day;

    protected override void Learn(NetPVPInfoAck info)
    {
        GameConfig config = ZentorDocument.Instance!.GameConfigs;
        long change = Math.Max(config.PVPStageChange, 1), reset = config.TimeZone * Hour, left = (change - info.PVP_Day % change) % change;
        long today = (ZDayChangedNotifier.GetCurrentServerTimeStamp() - reset) / Day;
        _stageRefreshTimestamp = info.Succeed() && info.PVP_Day > 0 ? (today + 1 + left) * Day + reset : 0;
    }
}
