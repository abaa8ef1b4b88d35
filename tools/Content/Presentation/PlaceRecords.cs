/*
 * Makes the records of stages, chapters, story scenes, commissions, medals, ranks and seasons.
 * Chapters, ranks and seasons have no sheet here: Numbers counts them from 1 until a name is
 * missing, so adding a text adds a record. Stories are tied to chapters, texts and postcards by
 * their position among all story stages. A new chapter needs entries in _countries and _postcards,
 * and a new story one in _hosts, or the lookups in Make throw.
 */
using Zentor.Design;

namespace Zentor.Content.Presentation;

/// <summary>Records of chapters, stages, ranks and medals.</summary>
internal sealed class PlaceRecords : IRecords
{
    // First ids of texts that belong to no sheet.
    private const long Chapters = 82010000, Ranks = 82020000, Seasons = 82030000, StarChest = 82020100;

    /// <summary>The lock of chapter N is the row of SystemUnlock with this id + 100 x N. The first chapter has none.</summary>
    private const long Unlocks = 41010000;

    /// <summary>The picture of a chapter's land and the enemy on its card.</summary>
    private static readonly Dictionary<long, (string Ground, string Guard)> _countries = new()
    {
        [1] = ("amber-strait", "old-keelhaul"),
        [2] = ("saltglass-flats", "old-hornbeak"),
        [3] = ("canyon-bends", "ironwake"),
        [4] = ("north-round", "snowplough"), // Ironwake once more would look like a mistake
    };

    /// <summary>The picture on the postcards of each chapter's stories.</summary>
    private static readonly Dictionary<long, string> _postcards =
        new() { [1] = "story/postcard", [2] = "story/postcard-salt", [3] = "story/postcard-canyon", [4] = "story/postcard-ice" };

    /// <summary>The pilot on each story's postcard.</summary>
    private static readonly Dictionary<long, long> _hosts =
        new() { [20100131] = 1005, [20100132] = 1004, [20100133] = 1010, [20100134] = 1009, [20100135] = 1002 };

    /// <summary>Chests of stars stand behind the ranks.</summary>
    private const long StarChests = 100;

    /// <summary>The icon for the deed that a medal counts.</summary>
    private static readonly Dictionary<UnlockType.CatOneofCase, string> _deeds = new()
    {
        [UnlockType.CatOneofCase.UnlockPlanes] = "hangar",
        [UnlockType.CatOneofCase.FullyUpgraded] = "upgrade",
        [UnlockType.CatOneofCase.UnlockWingmen] = "friends",
        [UnlockType.CatOneofCase.CompleteTier] = "aircraft",
        [UnlockType.CatOneofCase.MaxOutWingmen] = "pilot",
        [UnlockType.CatOneofCase.PvPTournament1St] = "star",
        [UnlockType.CatOneofCase.DestroryEnemy] = "fire-control",
        [UnlockType.CatOneofCase.LoginDay] = "calendar",
        [UnlockType.CatOneofCase.SingleMissionDamage] = "power",
        [UnlockType.CatOneofCase.OpenSupplyDrop] = "gift",
        [UnlockType.CatOneofCase.CompletePlaneBlueprint] = "hammer",
        [UnlockType.CatOneofCase.SurviveInCanyonRun] = "timer",
        [UnlockType.CatOneofCase.SpendCoin] = "shop",
        [UnlockType.CatOneofCase.Bosskiller] = "skull",
        [UnlockType.CatOneofCase.Continue] = "refresh",
        [UnlockType.CatOneofCase.QuickTimeEvents] = "chat",
        [UnlockType.CatOneofCase.EndlessMisson] = "endless",
        [UnlockType.CatOneofCase.PVPNumber] = "trophy",
        [UnlockType.CatOneofCase.DispatchNumber] = "fleet",
        [UnlockType.CatOneofCase.TryoutNumber] = "ticket",
    };

    public IEnumerable<(string, IEnumerable<Record>)> Make(Rows rows)
    {
        AllDataSheet data = rows.Document;
        // Sorted by id because the position carries meaning: a story with a lower id than the
        // others would move them all to the next chapter and texts.
        long[] stories = [.. data.Stages.Where(row => row.Value.SubType == StageSubType.Story).Select(row => row.Key).Order()];
        // The story at position 0 is named by texts 4 and 5 of 82010001, the next by those of
        // 82010002. Other stages give -1 here and go to Stage.
        yield return ("stages", data.Stages.Select(row => Array.IndexOf(stories, row.Key) is >= 0 and var story
            ? new Record(row.Key).Named(rows.Text(Chapters + story + 1, 4)).Described(rows.Text(Chapters + story + 1, 5))
            : Stage(rows, row.Key)));
        // A list, since ChapterOf needs the final count before the first chapter is made.
        List<(long Number, long[] Stages)> chapters = [.. Numbers(rows, Chapters).Select(number => (number, StagesOf(data, number)))];
        // One for each chapter; the last one has the end of them all as well.
        long ChapterOf(int story) => Math.Min(story + 1, chapters.Count);
        // With four chapters and five stories, positions 0 to 3 go to chapters 1 to 4, and
        // position 4 is held back to chapter 4 by the Min. The fifth story's texts lie under
        // number 5; if text 1 were added there, it would become a chapter of its own.
        // SystemUnlockID is 41010200 for chapter 2 if that row exists, and 0 otherwise.
        yield return ("chapters", chapters.Select(chapter => new Record(chapter.Number)
            .Named(rows.Text(Chapters + chapter.Number, 1)).Described(rows.Text(Chapters + chapter.Number, 2))
            .With("LimitID", rows.Text(Chapters + chapter.Number, 3))
            .With("SystemUnlockID", data.SystemUnlock.ContainsKey(Unlocks + 100 * chapter.Number) ? Unlocks + 100 * chapter.Number : 0)
            .With("DefaultImageAddr", "vista/amber-strait")
            .With("ImageAddr", $"vista/{_countries[chapter.Number].Ground}")
            .With("GuardImageAddr", $"enemy/{_countries[chapter.Number].Guard}")
            .With("CinemaImageAddr", _postcards[chapter.Number])
            .With("CinemaIds", stories.Where((_, story) => ChapterOf(story) == chapter.Number).ToArray())));
        // ProgressStages lists the stages named by the story's unlock conditions; a condition
        // without a stage has 0 there and is dropped.
        yield return ("cinemas", stories.Select((id, story) => new Record(id)
            .Named(rows.Text(Chapters + story + 1, 4)).Described(rows.Text(Chapters + story + 1, 5))
            .With("BackgroundImageAddr", _postcards.GetValueOrDefault(story + 1, _postcards[1])) // the end of them all is at home
            .With("CharacterImageAddr", $"pilot-half/{_hosts[id]}")
            .With("ProgressStages", data.Stages[id].UnlockID
                .Select(unlock => data.Unlocks[unlock].UnlockCondition.StageID).Where(stage => stage != 0).ToArray())));

        yield return ("commissions",
            data.Commissions.Values.Select(row => new Record(row.Index).Named(row.NameID).Described(row.DescriptionID)
                .With("ImageAddr", rows.Rank(row.Index))));
        // A deed missing from _deeds shows the star.
        yield return ("achievements", data.Achievement.Select(row => rows.Of(row.Key)
            .With("LevelSpriteAddrs", new[] { 1, 2, 3 }.Select(level => rows.Picture($"rank/medal-{level}", "kit/icon-medal")).ToArray())
            .With("SignAddr", $"kit/icon-{_deeds.GetValueOrDefault(row.Value.EventType.CatCase, "star")}")));
        // The three chests get ids 100 to 102 and share one text and picture. Numbers stops at 99
        // at the latest, so no rank can take a chest's id, nor the text id of StarChest, which is
        // Ranks + 100.
        yield return ("rankingPVPs",
            Numbers(rows, Ranks).Select(rank => Rank(rows, rank, Ranks + rank, $"rank/wing-{rank}", $"rank/wing-large-{rank}"))
                .Concat(Enumerable.Range(0, 3).Select(chest => Rank(rows, StarChests + chest, StarChest, "rank/stars", "rank/stars"))));
        // A season without its own countdown text borrows that of season 1.
        yield return ("rankingSeasons", Numbers(rows, Seasons).Select(season => new Record(season).Named(rows.Text(Seasons + season, 1))
            .With("CountDownID", rows.Text(Seasons + season, 4) is > 0 and var own ? own : rows.Text(Seasons + 1, 4))
            .With("ImageAddr", rows.Picture($"rank/season-{season}", "kit/icon-trophy"))));
    }

    /// <summary>Harder flights bear the name of the first.</summary>
    private static Record Stage(Rows rows, long id)
    {
        // A stage with a name of its own keeps it. Otherwise the hundreds digit is replaced by 1:
        // 20000305 becomes 20000000 + 100 + 5 = 20000105, whose name and description are used.
        long normal = rows.Text(id, 1) > 0 ? id : id - id % 1000 + 100 + id % 100;
        return new Record(id).Named(rows.Text(normal, 1)).Described(rows.Text(normal, 2));
    }

    /// <summary>
    /// Takes the id of the texts apart from the record's id, so that several records can share
    /// them, as the chests do. Each picture but the opening prefab names an interface icon to fall
    /// back on.
    /// </summary>
    private static Record Rank(Rows rows, long id, long texts, string picture, string large) => new Record(id)
        .Named(rows.Text(texts, 1))
        .With("RewardReceivedTitleID", rows.Text(texts, 3))
        .With("ImageMedalAddr", rows.Picture(picture, "kit/icon-medal"))
        .With("ImageMedalAnimationAddr", rows.Picture(large, "kit/icon-medal"))
        .With("ImageChestReceivableAddr", rows.Picture("arena/chest-ready", "kit/icon-chest"))
        .With("ImageChestLockAddr", rows.Picture("arena/chest-shut", "kit/icon-chest"))
        .With("ImageChestReceivedAddr", rows.Picture("arena/chest-open", "kit/icon-chest"))
        .With("GoOpeningPrefabAddr", "arena/ChestOpens");

    /// <summary>1, 2, 3 … as far as there are names.</summary>
    private static IEnumerable<long> Numbers(Rows rows, long texts) =>
        Enumerable.Range(1, 99).Select(number => (long)number).TakeWhile(number => rows.Text(texts + number, 1) > 0);

    private static long[] StagesOf(AllDataSheet data, long chapter) =>
        [.. data.Stages.Keys.Where(id => id / 10000 == 2000 + chapter - 1 && id / 100 % 100 == 1).Order()];
}
