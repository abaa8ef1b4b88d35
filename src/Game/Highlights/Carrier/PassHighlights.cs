using System.Globalization;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Kind = Zentor.Game.Rules.ZUtility.eSeasonMissionType;
using Mission = Zentor.Game.Rules.ZUtility.ZSeasonMissionInfo;

namespace Zentor.Game.Highlights;

// Badges of the season's pass. They share the answer of one request.

public abstract class PassHighlight : ZHighlight
{
    protected const string Pass = "Carrier.ElitePass";

    /// <summary>Record of the seasons that the player has seen, by their beginning.</summary>
    protected const string SeasonRecord = "ActivitiesCache";

    protected const long SecondsPerDay = 86_400;

    private const long MissionNews = 1;

    /// <summary>
    /// Beginning of the current season in server seconds; 0 between seasons. Once the player has seen the season, it stays what it was
    /// then: summer time or a journey moves the hour at which days begin, and everything would be new again.
    /// </summary>
    protected static long SeasonBegan
    {
        get
        {
            long began = ZentorDocument.Instance!.ShopSetting.Where(row => row.Value.PageType?.Pass != null)
                .Select(row => ZUtility.GetPassTerm(row.Key)).FirstOrDefault(term => term != null)?.Began ?? 0;
            return (ZUtility.GetJsonFromCache(SeasonRecord) ?? [])
                .Select(seen => long.TryParse(seen.Key, CultureInfo.InvariantCulture, out long second) ? second : 0)
                .FirstOrDefault(seen => Math.Abs(seen - began) < SecondsPerDay, began);
        }
    }

    protected static async Task<List<Mission>> Missions(Kind kind, int week = 0)
    {
        CacheExecute<List<Mission>?> answer = HighlightAnswers.Current.SeasonMissions;
        if (await answer.Check() is [{ DayRefresh: var ended }, ..] && ended <= ZDayChangedNotifier.GetCurrentServerTimeStamp())
            answer.SetDirty(); // the pass shows a new day's missions some seconds before DAY_CHANGED
        return (await answer.Check() ?? [])
            .FindAll(mission => mission.MissionType == (int)kind && (week == 0 || mission.WeekIndex < 1 || mission.WeekIndex == week));
    }

    /// <summary>Updates the node when missions are added, finished or claimed.</summary>
    protected void NotifyWithMissions(string node)
    {
        ListenToNews(MissionNews, AskAnew);
        foreach (EGameEvent change in (EGameEvent[])
            [EGameEvent.CARRIER_ELITEPASS_MISSION_RECEIVE_REWARD, EGameEvent.CARRIER_ELITEPASS_BUY_PASS, EGameEvent.DAY_CHANGED])
        {
            Listen(change, AskAnew);
        }

        ListenToWindow(ZDefine.WINDOW_ELITE_PASS, opened: AskAnew);

        void AskAnew()
        {
            ZClient.Instance!.SetCacheDirty(ZClient.PassCache); // a player who has just bought the pass can claim more rewards
            HighlightAnswers.Current.SeasonMissions.SetDirty();
            Notify(node);
        }
    }
}

/// <summary>Rewards of missions that can be claimed.</summary>
/// <param name="week">Week from 1; 0 for all.</param>
public abstract class PassMissionRewardHighlight(string name, Kind kind, int week = 0) : PassHighlight
{
    private readonly string _node = $"{Pass}.Mission.{name}";

    protected override Task OnRegister()
    {
        Group("Carrier", Pass);
        Count(_node, Pass, async () => ZUtility.CountCollectable(await Missions(kind, week)));
        NotifyWithMissions(_node);
        return Task.CompletedTask;
    }
}

public sealed class ZHighlight_Carrier_ElitePass_Mission_Day_Reward() : PassMissionRewardHighlight("Day.Reward", Kind.DAILY_MISSION);

public sealed class ZHighlight_Carrier_ElitePass_Mission_Week_Reward() : PassMissionRewardHighlight("Week.Reward", Kind.WEEKLY_MISSION);

public sealed class ZHighlight_Carrier_ElitePass_Mission_Week_Reward1()
    : PassMissionRewardHighlight("Week.Reward1", Kind.WEEKLY_MISSION, 1);

public sealed class ZHighlight_Carrier_ElitePass_Mission_Week_Reward2()
    : PassMissionRewardHighlight("Week.Reward2", Kind.WEEKLY_MISSION, 2);

public sealed class ZHighlight_Carrier_ElitePass_Mission_Week_Reward3()
    : PassMissionRewardHighlight("Week.Reward3", Kind.WEEKLY_MISSION, 3);

public sealed class ZHighlight_Carrier_ElitePass_Mission_Week_Reward4()
    : PassMissionRewardHighlight("Week.Reward4", Kind.WEEKLY_MISSION, 4);

public sealed class ZHighlight_Carrier_ElitePass_Mission_Season_Reward() : PassMissionRewardHighlight("Season.Reward", Kind.SEASON_MISSION);

/// <summary>Missions that the player hasn't seen: on their tab until it is opened, on each mission until the tab is left.</summary>
public abstract class PassMissionNewHighlight(Kind kind, string record, EGameEvent entered) : PassHighlight
{
    public const string INNER_NODE_KEY = "Carrier.ElitePass.Mission.{0}.New";

    private static readonly EGameEvent[] _tabs =
    [
        EGameEvent.CARRIER_ELITEPASS_ENTER_DAY_PAGE, EGameEvent.CARRIER_ELITEPASS_ENTER_WEEK_PAGE,
        EGameEvent.CARRIER_ELITEPASS_ENTER_SEASON_PAGE,
    ];

    private const long MostDays = 100_000;

    private readonly SeenRecord _onTab = new(record), _onMission = new($"{record}_Item");
    private bool _isOpen;

    /// <summary>The nodes of the tabs, with their parents and the week that each counts; 0 for all.</summary>
    protected abstract IEnumerable<(string Node, string Parent, int Week)> Tabs { get; }

    protected override Task OnRegister()
    {
        Group("Carrier", Pass);
        foreach ((string node, string parent, int week) in Tabs)
        {
            Group("Carrier", Pass, parent);
            Count(node, parent, async () =>
            {
                _onTab.BeginEmpty();
                return _onTab.FindNew(NumbersOf(await Latest(week))).Count > 0 ? 1 : 0;
            });
            NotifyWithMissions(node);
        }

        Listen(entered, Enter);
        foreach (EGameEvent tab in _tabs)
            if (tab != entered)
                Listen(tab, Leave);
        ListenToWindow(ZDefine.WINDOW_ELITE_PASS, closed: () => Start(Leave));
        return Task.CompletedTask;
    }

    /// <summary>
    /// Number of a mission in the record of seen ones. It contains the day or season, so that the same mission is new again.
    /// </summary>
    private static long NumberOf(Mission mission) =>
        mission.DesignID * MostDays + (mission.MissionType == (int)Kind.DAILY_MISSION ? mission.DayRefresh : SeasonBegan) / SecondsPerDay;

    private static List<long> NumbersOf(List<Mission> missions) => missions.ConvertAll(NumberOf);

    /// <summary>
    /// The missions of the current week that can be done. Those of earlier weeks can be, too, but aren't new.
    /// One that is claimed or needs the pass gives its finder nothing to do.
    /// </summary>
    /// <param name="week">Week from 1; 0 for all.</param>
    private async Task<List<Mission>> Latest(int week = 0) =>
        (await Missions(kind, week)).FindAll(mission =>
            mission is { IsGet: false, IsLocked: false }
            && (kind != Kind.WEEKLY_MISSION || mission.WeekIndex == mission.CurrentWeekIndex + 1));

    private async Task Enter()
    {
        _isOpen = true;
        List<Mission> missions = await Missions(kind);
        _onMission.BeginEmpty();
        foreach (Mission mission in (await Latest()).Where(mission => _onMission.IsNew(NumberOf(mission))))
            Count(Key(INNER_NODE_KEY, mission.DesignID), "",
                async () => (await Latest()).Exists(now => now.DesignID == mission.DesignID && _onMission.IsNew(NumberOf(now))) ? 1 : 0);
        _onTab.Renew(NumbersOf(missions));
        foreach ((string node, _, _) in Tabs)
            Notify(node);
    }

    private async Task Leave()
    {
        if (!_isOpen)
            return;
        _isOpen = false;
        List<Mission> missions = await Missions(kind);
        _onMission.Renew(NumbersOf(missions));
        missions.ForEach(mission => Notify(Key(INNER_NODE_KEY, mission.DesignID)));
    }
}

public sealed class ZHighlight_Carrier_ElitePass_Mission_Day_New()
    : PassMissionNewHighlight(Kind.DAILY_MISSION, "DailyMissionCache", EGameEvent.CARRIER_ELITEPASS_ENTER_DAY_PAGE)
{
    protected override IEnumerable<(string Node, string Parent, int Week)> Tabs => [($"{Pass}.Mission.Day.New", Pass, 0)];
}

public sealed class ZHighlight_Carrier_ElitePass_Mission_Week_New()
    : PassMissionNewHighlight(Kind.WEEKLY_MISSION, "WeeklyMissionCache", EGameEvent.CARRIER_ELITEPASS_ENTER_WEEK_PAGE)
{
    private const int Weeks = 4;

    protected override IEnumerable<(string Node, string Parent, int Week)> Tabs =>
        Enumerable.Range(1, Weeks).Select(week => ($"{Pass}.Mission.Week.New{week}", $"{Pass}.Mission.Week.New", week));
}

public sealed class ZHighlight_Carrier_ElitePass_Mission_Season_New()
    : PassMissionNewHighlight(Kind.SEASON_MISSION, "SeasonMissionCache", EGameEvent.CARRIER_ELITEPASS_ENTER_SEASON_PAGE)
{
    protected override IEnumerable<(string Node, string Parent, int Week)> Tabs => [($"{Pass}.Mission.Season.New", Pass, 0)];
}

/// <summary>Rewards of levels that can be claimed.</summary>
public sealed class ZHighlight_Carrier_ElitePass_Reward : PassHighlight
{
    private const string Node = $"{Pass}.Reward";

    protected override Task OnRegister()
    {
        Group("Carrier", Pass);
        Count(Node, Pass, CheckCarrierElitePassReward);
        EGameEvent[] changes =
        [
            EGameEvent.CARRIER_ELITEPASS_RECEIVE_REWARD, EGameEvent.CARRIER_ELITEPASS_MISSION_RECEIVE_REWARD,
            EGameEvent.CARRIER_ELITEPASS_BUY_LEVEL, EGameEvent.CARRIER_ELITEPASS_BUY_PASS, EGameEvent.DAY_CHANGED,
        ];
        foreach (EGameEvent change in changes)
            Listen(change, AskAnew);
        ListenToWindow(ZDefine.WINDOW_ELITE_PASS, opened: AskAnew); // a letter may have brought points
        return Task.CompletedTask;

        static void AskAnew()
        {
            ZClient.Instance!.SetCacheDirty(ZClient.PassCache);
            HighlightAnswers.Current.PassRewards.SetDirty();
            Notify(Node);
        }
    }

    private static async Task<int> CheckCarrierElitePassReward()
    {
        List<ZUtility.ZHighlightPassReward> levels = await HighlightAnswers.Current.PassRewards.Check();
        if (ZUtility.ZHighlightCache.PassInfo is not { } pass)
            return 0;
        return levels.Index().TakeWhile(level => level.Index <= pass.TopIndex)
            .Sum(level => (pass.ObtainPass && level.Index > pass.PassRStep && !level.Item.IsEliteEmpty ? 1 : 0)
                + (level.Index > pass.FreeRStep && !level.Item.IsFreeEmpty ? 1 : 0));
    }
}

/// <summary>
/// A new season, also the player's first: on the button until the pass is opened, and in the pass until the player has seen it.
/// </summary>
public sealed class ZHighlight_Carrier_ElitePass_Reward_New : PassHighlight
{
    private const string Node = $"{Pass}.New", Within = $"{Pass}.New.0.New";

    private readonly SeenRecord _seen = new(SeasonRecord), _seenWithin = new($"{SeasonRecord}_Item");

    protected override Task OnRegister()
    {
        Group("Carrier", Pass);
        Count(Node, Pass, () => CountNew(_seen));
        Count(Within, "", () => CountNew(_seenWithin));
        Listen(EGameEvent.DAY_CHANGED, () => // a season begins with a new day
        {
            Notify(Node);
            Notify(Within);
        });
        ListenToWindow(ZDefine.WINDOW_ELITE_PASS, opened: () => See(_seen, Node), closed: () => See(_seenWithin, Within));
        EGameEvent[] tabs =
        [
            EGameEvent.CARRIER_ELITEPASS_ENTER_DAY_PAGE, EGameEvent.CARRIER_ELITEPASS_ENTER_WEEK_PAGE,
            EGameEvent.CARRIER_ELITEPASS_ENTER_SEASON_PAGE,
        ];
        foreach (EGameEvent tab in tabs)
            Listen(tab, () => See(_seenWithin, Within));
        return Task.CompletedTask;
    }

    private static int CountNew(SeenRecord seen)
    {
        seen.BeginEmpty();
        return seen.FindNew(Season()).Count;
    }

    private static void See(SeenRecord seen, string node)
    {
        seen.See(Season());
        Notify(node);
    }

    /// <summary>The current season by its beginning; empty between seasons.</summary>
    private static List<long> Season() => SeasonBegan is not 0 and var began ? [began] : [];
}
