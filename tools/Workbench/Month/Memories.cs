using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Networking;

namespace Zentor.Workbench.Month;

/// <summary>
/// What the game itself would have saved while somebody played it for days: lessons that are over, locks that have opened, news that was
/// seen. Without it all of that would come at the first sign-in.
/// </summary>
/// <param name="now">When the player stopped, in server seconds.</param>
internal sealed class Memories(ServerLine line, AllDataSheet design, long now)
{
    private const long SecondsPerDay = GameDays.DaySeconds;

    /// <summary>Numbers of news are made of a row and a day: the row times this, plus the day.</summary>
    private const long MostDays = 100_000;

    private Account Account => line.Account;

    /// <param name="folder">The player's data folder.</param>
    /// <param name="stage">The stage of the campaign that was flown last.</param>
    public void Leave(string folder, long stage)
    {
        SeeOpenSystems();
        SeeSeason(Path.Combine(folder, "Cached", Account.ShowID));
        var preferences = new Preferences(Path.Combine(folder, "preferences.json"));
        line.HandOver(folder, preferences);
        FinishLessons(preferences);
        SeeBoards(preferences);
        HearTheEnd(preferences);
        if (design.Stages.TryGetValue(stage, out Stage? last))
        {
            int chapter = last.SubType - StageSubType.Tier1 + 1;
            preferences.Set(ZDefine.KEY_LAST_SELECT_CHAPTER, chapter);
            preferences.Set(ZDefine.KEY_LAST_SELECT_STAGE_SUBTYPE, (int)last.SubType);
            preferences.Set($"{ZDefine.KEY_GAME_STAGE_ID} {chapter}", $"{stage}");
        }

        if (!preferences.Save())
            throw new CommandException($"{folder} cannot be written");
    }

    /// <summary>The last words of the campaign come when all its stages are flown.</summary>
    private void HearTheEnd(Preferences preferences)
    {
        long[] last = [.. design.Stages.Where(stage => stage.Value.SubType == StageSubType.Tier4)
            .Select(stage => stage.Key).Where(stage => stage / 100 % 100 == 1)];
        if (line.Ask<NetStageStatus, NetStageStatusAck>(new(line.Header, last, 0)).StageStatusList is [_, ..] flown
            && flown.All(stage => stage.Pass))
        {
            preferences.Set("Campaign.End.Told", 1);
        }
    }

    private void SeeOpenSystems()
    {
        const long Both = ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_WINDOW | ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_ITEM;
        foreach (IGrouping<string, Design.SystemUnlock> word in Open().GroupBy(system => system.PlayedKey))
        {
            _ = long.TryParse((string?)JsonNode.Parse(Account.Prefs)?[word.Key], CultureInfo.InvariantCulture, out long played);
            line.Try<NetSetPrefs, NetSetPrefsAck>(new(line.Header, word.Key,
                $"{word.Aggregate(played, (seen, system) => seen | system.PlayedBits(Both))}"));
        }
    }

    private IEnumerable<Design.SystemUnlock> Open() =>
        (Account.SystemUnlocks ?? []).Select(id => design.SystemUnlock.GetValueOrDefault(id.ID)).OfType<Design.SystemUnlock>();

    /// <summary>All but those of systems that are still locked.</summary>
    private void FinishLessons(Preferences preferences)
    {
        string guides = Path.Combine(DocumentBuilder.FindSources(), "..", "guides", "resource", "guide");
        HashSet<string> ahead = [.. design.SystemUnlock.Values.Except(Open()).Select(system => system.UnlockGuide)];
        foreach (string lesson in Directory.EnumerateFiles(guides, "unlock-*.xml")
            .Select(file => Path.GetFileNameWithoutExtension(file)).Where(lesson => !ahead.Contains(lesson)))
        {
            preferences.Set(ZDefine.KEY_PAGE_GUIDE_SHOWN + lesson, 1);
        }

        preferences.Set("GuideSystem:Thief", "told");
    }

    /// <summary>The season with its missions, of which those of today are new again tomorrow, and the posters of all events.</summary>
    private void SeeSeason(string records)
    {
        long shop = design.ShopSetting.FirstOrDefault(row => row.Value.PageType?.Pass != null).Key;
        if (design.Activity.Values.Where(row => row.ActivityType?.ShopEnable?.ID.Contains(shop) == true)
                .Select(row => design.TermOf(row, now)).FirstOrDefault(term => term != null) is not { } term
            || line.Store.getCoreObject<Season>(Season.Category, Account.SeasonID) is not { } season)
        {
            return;
        }

        Directory.CreateDirectory(records);
        Save("ActivitiesCache", [term.Began]);
        Save("DailyMissionCache", Numbers(season.DayRefresh, season.DG, season.DE));
        Save("WeeklyMissionCache", Numbers(term.Began, season.WG, season.WE));
        Save("SeasonMissionCache", Numbers(term.Began, season.SG, season.SE));
        Save("PosterNew", design.Activity.Where(row => row.Value.ADOrder > 0)
            .Select(row => row.Key * MostDays + (design.TermOf(row.Value, now)?.Number ?? 0)));

        IEnumerable<long> Numbers(long began, params IReadOnlyList<CoreID>?[] missions) =>
            missions.SelectMany(line.All<MissionEntity>).Select(mission => mission.Template * MostDays + began / SecondsPerDay);

        void Save(string record, IEnumerable<long> seen)
        {
            string text = JsonSerializer.Serialize(seen.Distinct().ToDictionary(number => $"{number}", _ => "1"));
            File.WriteAllText(Path.Combine(records, record), text);
            File.WriteAllText(Path.Combine(records, $"{record}_Item"), text);
        }
    }

    /// <summary>The rankings, which are new again each week.</summary>
    private void SeeBoards(Preferences preferences)
    {
        foreach ((long id, Activity row) in design.Activity)
        {
            if (row.ActivityType?.LeaderboardEnable?.ID is not [var setting, ..]
                || !design.LeaderboardSetting.TryGetValue(setting, out LeaderboardSetting? board))
            {
                continue;
            }

            string week = $"{id * MostDays + design.MondayOf(design.DayOf(now))}";
            if (board.Type == LeaderboardType.TotalReputation)
            {
                NetLeaderboardGetAck places = line.Ask<NetLeaderboardGet, NetLeaderboardGetAck>(
                    new(line.Header, ELeaderboardType.Leaderboard_Personal_Local, setting));
                preferences.Set("Carrier.Leaderboard.Session.ActivityID", week);
                preferences.Set(ZDefine.KEY_LAST_SEASON_LEADER_BOARD, $"{setting}");
                preferences.Set("Last.Season.Leader.Board.Season", $"{Math.Max(places.totalHOFCount + 1, board.Term)}");
            }
            else if (board.Type == LeaderboardType.Unlimited)
            {
                preferences.Set("Mission.Endless.Leaderboard.New.Inner", week);
                preferences.Set("Mission.Endless.Leaderboard.New.Outer", week);
            }
        }
    }
}
