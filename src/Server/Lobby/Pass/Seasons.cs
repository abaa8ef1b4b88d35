using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>
/// The running season: its missions, which change by day and week, and its pass.
/// After its end the next one begins without progress.
/// </summary>
public sealed class Seasons(AllDataSheet design, Shops shops, GameClock clock, Random random)
{
    private const int WeekDays = 7;

    /// <summary>The player's season with its present missions; null when the design has none.</summary>
    public Season? Of(Player player)
    {
        Season? season = player.Find<Season>(player.Account.SeasonID);
        if (season?.DayRefresh > clock.Now)
            return season; // seasons begin with a day
        if (Current(player) is not var (id, setting))
            return null;
        long term = TermBegan(id), known = player.Records[Record.SeasonTerm];
        bool isNew = season?.Template != id
            || (known == 0 ? player.Records[Record.SeasonBegan] <= term : term > known && !GameClock.IsSameTerm(term, known));
        if (isNew)
            season = Begin(player, season, id, setting);
        if (isNew || known == 0)
            player.Records[Record.SeasonTerm] = term;
        Fill(player, season!, setting, isNew);
        return season;
    }

    /// <summary>When the weekly missions change.</summary>
    public long WeekEnds(Player player) =>
        player.Find<Season>(player.Account.SeasonID) is { } season
            ? clock.Tomorrow + (WeekDays - 1 - DaysIn(player, season) % WeekDays) * GameClock.DaySeconds
            : 0;

    /// <summary>The season whose pass is on sale, else the first row.</summary>
    private (long Id, SeasonSetting Row)? Current(Player player)
    {
        if (design.SeasonSetting.Count == 0)
            return null;
        HashSet<long> passes = [.. shops.Open(player).Select(shop => design.ShopSetting[shop].PageType?.Pass?.ElitePass ?? 0)];
        KeyValuePair<long, SeasonSetting> season = design.SeasonSetting.FirstOrDefault(
            row => passes.Contains(row.Value.ElitePassID), design.SeasonSetting.First());
        return (season.Key, season.Value);
    }

    /// <summary>
    /// The first day of the term in which the season's pass is sold now; -1 when it is always on sale, and so never ends.
    /// </summary>
    private long TermBegan(long season)
    {
        long pass = design.SeasonSetting[season].ElitePassID;
        bool IsSold(long shop) => design.ShopSetting.GetValueOrDefault(shop)?.PageType?.Pass?.ElitePass == pass;
        return design.Activity.Values.Where(row => row.ActivityType?.ShopEnable?.ID.Any(IsSold) == true)
            .Select(row => design.TermOf(row, clock.Now)).FirstOrDefault(term => term is not null) is { } running
            ? clock.DayOf(running.Began)
            : -1;
    }

    /// <summary>Days since the season began, for all players alike, also for those who joined late.</summary>
    private long DaysIn(Player player, Season season) =>
        clock.Day - (TermBegan(season.Template) is >= 0 and var began ? began : player.Records[Record.SeasonBegan] - 1);

    private Season Begin(Player player, Season? before, long id, SeasonSetting setting)
    {
        Season season = before ?? player.Add<Season>();
        season.Template = id;
        Account account = player.Account;
        account.SeasonID = season.SerialNumber;
        account.SeasonLV = 1; // the first row of the pass is open from the start
        account.SeasonScore = 0;
        player.Records[Record.SeasonBegan] = clock.Day + 1; // 0 stands for no season
        player.Records[Record.PassOwned, setting.ElitePassID] = player.Records[Record.PassFree, setting.ElitePassID] =
            player.Records[Record.PassPaid, setting.ElitePassID] = 0;
        return season;
    }

    private void Fill(Player player, Season season, SeasonSetting setting, bool isNewSeason)
    {
        GameConfig config = design.GameConfigs;
        int week = (int)(DaysIn(player, season) / WeekDays);
        season.DG = Replace(player, season.DG, Draw(player, setting.DailyGeneral, config.DailyGeneralRandomNum));
        season.DE = Replace(player, season.DE, Draw(player, setting.DailyElite, config.DailyEliteRandomNum));
        if (isNewSeason || season.WeekIndex != week)
        {
            int filled = isNewSeason ? -1 : season.WeekIndex;
            season.WeekIndex = week;
            season.WG = Weeks(player, season.WG, setting.WeeklyGeneral, config.WeeklyGeneralRandomNum, filled, week);
            season.WE = Weeks(player, season.WE, setting.WeeklyElite, config.WeeklyEliteRandomNum, filled, week);
        }

        if (isNewSeason)
        {
            season.SG = Replace(player, season.SG, Draw(player, setting.SeasonGeneral, config.SeasonGeneralRandomNum));
            season.SE = Replace(player, season.SE, Draw(player, setting.SeasonElite, config.SeasonEliteRandomNum));
        }

        season.DayRefresh = clock.Tomorrow;
    }

    public static IEnumerable<MissionEntity> Missions(Player player, Season season) =>
        player.All<MissionEntity>([.. season.AllMissions()]);

    /// <summary>The missions of past weeks stay open until the lists begin again.</summary>
    /// <param name="filled">The last week that has its missions.</param>
    private CoreID[] Weeks(Player player, IReadOnlyList<CoreID>? before, IReadOnlyList<IntArray> lists, long number, int filled, int week)
    {
        if (lists.Count == 0)
            return Replace(player, before, []);
        int first = week - week % lists.Count;
        bool isFresh = filled < first || filled > week;
        int from = isFresh ? first : filled + 1;
        long[] missions = [.. Enumerable.Range(from, week - from + 1).SelectMany(one => Draw(player, lists[one % lists.Count].ID, number))];
        return isFresh ? Replace(player, before, missions) : [.. before ?? [], .. Replace(player, null, missions)];
    }

    /// <param name="number">How many of the pool; 0 for all.</param>
    private long[] Draw(Player player, IEnumerable<long> pool, long number)
    {
        long[] fitting = [.. pool.Where(id => design.SeasonMission.GetValueOrDefault(id) is { } row && player.Account.CanDo(design, row)
            && (row.PlayerLV is not { Max: > 0 } level || (player.Account.Level >= level.Min && player.Account.Level <= level.Max)))];
        if (number <= 0 || number >= fitting.Length)
            return fitting;
        random.Shuffle(fitting);
        return fitting[..(int)number];
    }

    /// <summary>Replaces missions but reuses their objects, so that the window keeps its cells.</summary>
    private CoreID[] Replace(Player player, IReadOnlyList<CoreID>? before, long[] missions)
    {
        MissionEntity[] old = [.. player.All<MissionEntity>(before)];
        foreach (MissionEntity surplus in old.Skip(missions.Length))
            player.Remove(surplus);
        return [.. missions.Select((id, i) =>
        {
            MissionEntity mission = old.ElementAtOrDefault(i) ?? player.Add<MissionEntity>();
            mission.Template = id;
            mission.Value = 0;
            mission.EventType = Math.Max(1, (int)design.SeasonMission[id].MissionCondition); // 0 says that it was rewarded
            return mission.ID;
        })];
    }
}
