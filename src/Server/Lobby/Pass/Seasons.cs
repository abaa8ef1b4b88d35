using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>The running season: its missions, which change by day and week, and its pass.</summary>
public sealed class Seasons(AllDataSheet design, Shops shops, GameClock clock)
{
    private const int WeekDays = 7;

    private readonly Random _random = new();

    /// <summary>The player's season with its present missions; null when the design has none.</summary>
    public Season? Of(Player player)
    {
        if (Current(player) is not var (id, setting))
            return null;
        Account account = player.Account;
        Season? season = player.Find<Season>(account.SeasonID);
        if (season?.Template != id)
        {
            season = Begin(player, season, id);
            Fill(player, season, setting, isNewSeason: true);
        }
        else if (season.DayRefresh <= clock.Now)
        {
            Fill(player, season, setting, isNewSeason: false);
        }

        return season;
    }

    /// <summary>When the weekly missions change.</summary>
    public long WeekEnds(Player player) => player.Records[Record.SeasonBegan] == 0 ? 0 : clock.Tomorrow + (WeekDays - 1 - DaysIn(player) % WeekDays) * GameClock.DaySeconds;

    /// <summary>The season whose pass is on sale, else the first.</summary>
    private (long Id, SeasonSetting Row)? Current(Player player)
    {
        if (design.SeasonSetting.Count == 0)
            return null;
        HashSet<long> passes = [.. shops.Open(player).Select(shop => design.ShopSetting[shop].PageType?.Pass?.ElitePass ?? 0)];
        KeyValuePair<long, SeasonSetting> season = design.SeasonSetting.FirstOrDefault(row => passes.Contains(row.Value.ElitePassID), design.SeasonSetting.First());
        return (season.Key, season.Value);
    }

    private Season Begin(Player player, Season? before, long id)
    {
        if (before is not null)
        {
            foreach (MissionEntity mission in Missions(player, before))
                player.Remove(mission);
            player.Remove(before);
        }

        var season = player.Add<Season>();
        season.Template = id;
        Account account = player.Account;
        account.SeasonID = season.SerialNumber;
        account.SeasonLV = 1; // the first row of the pass is open from the start
        account.SeasonScore = 0;
        player.Records[Record.SeasonBegan] = clock.Day + 1; // 0 stands for no season
        return season;
    }

    private void Fill(Player player, Season season, SeasonSetting setting, bool isNewSeason)
    {
        GameConfig config = design.GameConfigs;
        int week = (int)(DaysIn(player) / WeekDays);
        season.DG = Replace(player, season.DG, setting.DailyGeneral, config.DailyGeneralRandomNum);
        season.DE = Replace(player, season.DE, setting.DailyElite, config.DailyEliteRandomNum);
        if (isNewSeason || season.WeekIndex != week)
        {
            season.WeekIndex = week;
            season.WG = Replace(player, season.WG, Pool(setting.WeeklyGeneral, week), config.WeeklyGeneralRandomNum);
            season.WE = Replace(player, season.WE, Pool(setting.WeeklyElite, week), config.WeeklyEliteRandomNum);
        }

        if (isNewSeason)
        {
            season.SG = Replace(player, season.SG, setting.SeasonGeneral, config.SeasonGeneralRandomNum);
            season.SE = Replace(player, season.SE, setting.SeasonElite, config.SeasonEliteRandomNum);
        }

        season.DayRefresh = clock.Tomorrow;
    }

    public static IEnumerable<MissionEntity> Missions(Player player, Season season) =>
        new[] { season.DG, season.DE, season.WG, season.WE, season.SG, season.SE }.SelectMany(player.All<MissionEntity>);

    private long DaysIn(Player player) => clock.Day + 1 - player.Records[Record.SeasonBegan];

    private static IEnumerable<long> Pool(IReadOnlyList<IntArray> weeks, int week) => weeks.Count == 0 ? [] : weeks[week % weeks.Count].ID;

    /// <param name="number">How many of the pool; 0 for all.</param>
    private CoreID[] Replace(Player player, IReadOnlyList<CoreID>? before, IEnumerable<long> pool, long number)
    {
        long[] fitting = [.. pool.Where(id => design.SeasonMission.GetValueOrDefault(id) is { } row && (row.PlayerLV is not { Max: > 0 } level || (player.Account.Level >= level.Min && player.Account.Level <= level.Max)))];
        if (number > 0 && number < fitting.Length)
        {
            _random.Shuffle(fitting);
            fitting = fitting[..(int)number];
        }

        // New missions take over the old ones' objects: the window keeps its cells.
        MissionEntity[] old = [.. player.All<MissionEntity>(before)];
        foreach (MissionEntity surplus in old.Skip(fitting.Length))
            player.Remove(surplus);
        return [.. fitting.Select((id, i) =>
        {
            MissionEntity mission = old.ElementAtOrDefault(i) ?? player.Add<MissionEntity>();
            mission.Template = id;
            mission.Value = 0;
            mission.EventType = Math.Max(1, (int)design.SeasonMission[id].MissionCondition); // 0 says that it was rewarded
            return mission.ID;
        })];
    }
}
