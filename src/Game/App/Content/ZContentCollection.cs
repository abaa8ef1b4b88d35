/*
 * Keeps one array of records and one default for each kind of content, and finds records by id for
 * the windows that show them. OnLoaded sorts the arrays by ID, and the lookups rely on that order,
 * so it has to run before the first of them. The public methods come in pairs that differ only in
 * the array they pass on: Get ends in a record or the default, Has in a yes or no. Both go through
 * Resolve, the one place that searches. Equipment is the exception in its key, which is put
 * together from two numbers.
 */
using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>
/// Names, pictures and texts for everything in the design data. The content build creates them from the same rows. A row without a record
/// uses the default of its kind, which must not be changed.
/// </summary>
public sealed class ZContentCollection : ConfigurationAsset
{
    /// <summary>
    /// Handed out as the same object for each id that isn't found, so a change made through one
    /// caller would show up for the others. An own object per kind keeps such lookups free of null.
    /// </summary>
    public ZAircraftContent DefaultAircraft = new();
    /// <summary>
    /// Starts empty instead of null, so a collection that was never filled still answers: Get gives
    /// the default and Has gives false.
    /// </summary>
    public ZAircraftContent[] aircrafts = [];

    public ZAircraftSkinContent DefaultAircraftSkin = new();
    public ZAircraftSkinContent[] aircraftSkins = [];

    public ZWingmanContent DefaultWingman = new();
    public ZWingmanContent[] wingmen = [];

    public ZSpEquipContent DefaultSpEquip = new();
    public ZSpEquipContent[] spEquips = [];

    public ZItemContent DefaultItem = new();
    public ZItemContent[] items = [];

    public ZStageContent DefaultStage = new();
    public ZStageContent[] stages = [];

    public ZChapterContent DefaultChapter = new();
    public ZChapterContent[] chapters = [];

    public ZSkillContent DefaultSkill = new();
    public ZSkillContent[] skills = [];

    public ZGiveContent DefaultGive = new();
    public ZGiveContent[] gives = [];

    public ZUpgradeContent DefaultUpgrade = new();
    public ZUpgradeContent[] upgrades = [];

    public ZAchievementContent DefaultAchievement = new();
    public ZAchievementContent[] achievements = [];

    public ZActivityContent DefaultActivity = new();
    public ZActivityContent[] activities = [];

    public ZShopSettingContent DefaultShopSetting = new();
    public ZShopSettingContent[] shopSettings = [];

    public ZHelmetContent DefaultHelmet = new();
    public ZHelmetContent[] helmets = [];

    public ZEquipContent DefaultEquip = new();
    public ZEquipContent[] equips = [];

    public ZCommissionContent DefaultCommission = new();
    public ZCommissionContent[] commissions = [];

    public ZElitePassSettingContent DefaultElitePassSetting = new();
    public ZElitePassSettingContent[] elitePassSettings = [];

    public ZCurrencyContent DefaultCurrency = new();
    public ZCurrencyContent[] currencies = [];

    public ZRankingSeasonContent DefaultRankingSeason = new();
    public ZRankingSeasonContent[] rankingSeasons = [];

    public ZRankingPVPContent DefaultRankingPVP = new();
    public ZRankingPVPContent[] rankingPVPs = [];

    public ZCinemaContent DefaultCinema = new();
    public ZCinemaContent[] cinemas = [];

    public ZLegendaryWingmanContent DefaultLegendaryWingman = new();
    public ZLegendaryWingmanContent[] legendaryWingman = [];

    public ZGachaProbContent DefaultGachaProb = new();
    public ZGachaProbContent[] gachaProbs = [];

    public ZItemSortingContent DefaultItemSorting = new();
    public ZItemSortingContent[] itemSortings = [];

    public ZShopItemContent DefaultShopItem = new();
    public ZShopItemContent[] shopItems = [];

    public ZAircraftContent GetAircraft(long id) => Get(aircrafts, id, DefaultAircraft);

    /// <summary>
    /// Tells a real record from the default, which the result of GetAircraft alone doesn't reveal.
    /// It searches again, so a caller that needs both pays for two searches.
    /// </summary>
    public bool HasAircraft(long id) => Has(aircrafts, id);

    public ZAircraftSkinContent GetAircraftSkin(long id) => Get(aircraftSkins, id, DefaultAircraftSkin);

    public bool HasAircraftSkin(long id) => Has(aircraftSkins, id);

    public ZWingmanContent GetWingman(long id) => Get(wingmen, id, DefaultWingman);

    public bool HasWingman(long id) => Has(wingmen, id);

    public ZSpEquipContent GetSpEquip(long id) => Get(spEquips, id, DefaultSpEquip);

    public bool HasSpEquip(long id) => Has(spEquips, id);

    public ZItemContent GetItem(long id) => Get(items, id, DefaultItem);

    public bool HasItem(long id) => Has(items, id);

    public ZStageContent GetStage(long id) => Get(stages, id, DefaultStage);

    public bool HasStage(long id) => Has(stages, id);

    public ZChapterContent GetChapter(long id) => Get(chapters, id, DefaultChapter);

    public bool HasChapter(long id) => Has(chapters, id);

    public ZSkillContent GetSkill(long id) => Get(skills, id, DefaultSkill);

    public bool HasSkill(long id) => Has(skills, id);

    public ZGiveContent GetGive(long id) => Get(gives, id, DefaultGive);

    public bool HasGive(long id) => Has(gives, id);

    public ZUpgradeContent GetUpgrade(long id) => Get(upgrades, id, DefaultUpgrade);

    public bool HasUpgrade(long id) => Has(upgrades, id);

    public ZAchievementContent GetAchievement(long id) => Get(achievements, id, DefaultAchievement);

    public bool HasAchievement(long id) => Has(achievements, id);

    public ZActivityContent GetActivity(long id) => Get(activities, id, DefaultActivity);

    public bool HasActivity(long id) => Has(activities, id);

    public ZShopSettingContent GetShopSetting(long id) => Get(shopSettings, id, DefaultShopSetting);

    public bool HasShopSetting(long id) => Has(shopSettings, id);

    public ZHelmetContent GetHelmet(long id) => Get(helmets, id, DefaultHelmet);

    public bool HasHelmet(long id) => Has(helmets, id);

    /// <param name="type">Number of the aircraft's part.</param>
    public ZEquipContent GetEquip(int type, int level) => Get(equips, type * 10 + level, DefaultEquip);

    /// <summary>
    /// Must build its key just as GetEquip does. Type 3 at level 7 is looked up as 37, so the
    /// record has to carry 37 as its ID. The key is unique only while level stays between 0 and 9:
    /// type 3 at level 10 would give 40, the same as type 4 at level 0.
    /// </summary>
    public bool HasEquip(int type, int level) => Has(equips, type * 10 + level);

    public ZCommissionContent GetCommission(long id) => Get(commissions, id, DefaultCommission);

    public bool HasCommission(long id) => Has(commissions, id);

    public ZElitePassSettingContent GetElitePassSetting(long id) => Get(elitePassSettings, id, DefaultElitePassSetting);

    public bool HasElitePassSetting(long id) => Has(elitePassSettings, id);

    public ZCurrencyContent GetCurrency(long id) => Get(currencies, id, DefaultCurrency);

    public bool HasCurrency(long id) => Has(currencies, id);

    public ZRankingSeasonContent GetRankingSeason(long id) => Get(rankingSeasons, id, DefaultRankingSeason);

    public bool HasRankingSeason(long id) => Has(rankingSeasons, id);

    public ZRankingPVPContent GetRankingPVP(long id) => Get(rankingPVPs, id, DefaultRankingPVP);

    public bool HasRankingPVP(long id) => Has(rankingPVPs, id);

    public ZCinemaContent GetCinema(long id) => Get(cinemas, id, DefaultCinema);

    public bool HasCinema(long id) => Has(cinemas, id);

    public ZLegendaryWingmanContent GetLegendaryWingman(long id) => Get(legendaryWingman, id, DefaultLegendaryWingman);

    public bool HasLegendaryWingman(long id) => Has(legendaryWingman, id);

    public ZGachaProbContent GetGachaProb(long id) => Get(gachaProbs, id, DefaultGachaProb);

    public bool HasGachaProb(long id) => Has(gachaProbs, id);

    public ZItemSortingContent GetItemSorting(long id) => Get(itemSortings, id, DefaultItemSorting);

    public bool HasItemSorting(long id) => Has(itemSortings, id);

    public ZShopItemContent GetShopItem(long id) => Get(shopItems, id, DefaultShopItem);

    public bool HasShopItem(long id) => Has(shopItems, id);

    /// <summary>
    /// Puts each array in the order that Resolve needs. A new kind of content needs its own line
    /// here as well: in an unsorted array the search can miss records that exist, and the windows
    /// would show the default without any error. The arrays are sorted in place, so the order in
    /// which the records were stored is lost afterwards.
    /// </summary>
    protected override void OnLoaded()
    {
        Sort(aircrafts);
        Sort(aircraftSkins);
        Sort(wingmen);
        Sort(spEquips);
        Sort(items);
        Sort(stages);
        Sort(chapters);
        Sort(skills);
        Sort(gives);
        Sort(upgrades);
        Sort(achievements);
        Sort(activities);
        Sort(shopSettings);
        Sort(helmets);
        Sort(equips);
        Sort(commissions);
        Sort(elitePassSettings);
        Sort(currencies);
        Sort(rankingSeasons);
        Sort(rankingPVPs);
        Sort(cinemas);
        Sort(legendaryWingman);
        Sort(gachaProbs);
        Sort(itemSortings);
        Sort(shopItems);
    }

    /// <summary>
    /// CompareTo is used rather than a subtraction, whose long result wouldn't fit the int that a
    /// comparison returns. Array.Sort isn't stable, so records with the same ID end up in no
    /// particular order among themselves.
    /// </summary>
    private static void Sort<T>(T[] records) where T : IZContent<T> => Array.Sort(records, static (a, b) => a.ID.CompareTo(b.ID));

    /// <summary>
    /// Finds a record by its id. Cells call it while they scroll, so it doesn't search through all records and makes no garbage.
    /// </summary>
    private static int Resolve<T>(T[] records, long id) where T : IZContent<T>
    {
        // For an empty array high starts at -1, which skips the loop and is caught by the check at
        // the end.
        int low = 0, high = records.Length - 1;
        // Narrows the range to the first record whose ID isn't below the wanted one, or to the
        // last record if all are below.
        while (low < high)
        {
            // Rounds down, so middle stays below high and both branches shrink the range;
            // otherwise the loop might not end.
            int middle = (low + high) >> 1;
            if (records[middle].ID < id)
                low = middle + 1;
            else
                high = middle;
        }

        // The loop stops at a candidate, not at a proven match, so the ID is compared once more.
        // With IDs 10, 20, 30 and 40, a search for 30 ends at index 2 and returns it; 25 ends
        // there too but returns -1, and 50 ends at index 3 and returns -1.
        return high >= 0 && records[high].ID == id ? high : -1;
    }

    /// <summary>
    /// Returns the stored object itself, not a copy, so whoever changes it changes it for later
    /// callers too. Index 0 is a valid hit, hence the test for at least 0.
    /// </summary>
    private static T Get<T>(T[] records, long id, T otherwise) where T : IZContent<T> =>
        Resolve(records, id) is >= 0 and var index ? records[index] : otherwise;

    private static bool Has<T>(T[] records, long id) where T : IZContent<T> => Resolve(records, id) >= 0;
}
