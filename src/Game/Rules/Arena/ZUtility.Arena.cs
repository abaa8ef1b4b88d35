using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Game.Ui;

namespace Zentor.Game.Rules;

// Results of the arena that are kept for the page that shows them, and texts for its rewards.
public static partial class ZUtility
{
    /// <summary>The stage for the player's rank on this day of the season; 0 before the first day.</summary>
    public static long GetCourse(int day)
    {
        Design.AllDataSheet design = ZentorDocument.Instance!;
        if (day < 1 || ZClient.Account is not { } account || design.PVPSetting.GetValueOrDefault(account.PVPJoin) is not { } term)
            return 0;
        long rank = term.RankID.ElementAtOrDefault(Math.Max(account.PVPRank - 1, 0));
        return design.PVPRankSetting.GetValueOrDefault(rank)?.StageID is { Count: > 0 } courses
            ? courses[(day - 1) / (int)design.GameConfigs.PVPStageChange % courses.Count]
            : 0;
    }

    /// <summary>The special rules of a course, in one line.</summary>
    public static string GetCourseFeatures(Design.Stage course) => string.Join(" · ", course.PVPFeature.Select(Texts.Get));

    /// <summary>The last place of each group in the world ranking, with the text for its reward.</summary>
    private static readonly (int Last, long Text)[] _masterRewardTexts =
    [
        (0, ZDefine.LOCALIZATION_PVP_DAILY_MASTER_REWARD_MSG_6_10),
        (1, ZDefine.LOCALIZATION_PVP_DAILY_MASTER_REWARD_MSG_1),
        (2, ZDefine.LOCALIZATION_PVP_DAILY_MASTER_REWARD_MSG_2),
        (3, ZDefine.LOCALIZATION_PVP_DAILY_MASTER_REWARD_MSG_3),
        (4, ZDefine.LOCALIZATION_PVP_DAILY_MASTER_REWARD_MSG_4),
        (5, ZDefine.LOCALIZATION_PVP_DAILY_MASTER_REWARD_MSG_5),
        (10, ZDefine.LOCALIZATION_PVP_DAILY_MASTER_REWARD_MSG_6_10),
        (20, ZDefine.LOCALIZATION_PVP_DAILY_MASTER_REWARD_MSG_11_20),
        (30, ZDefine.LOCALIZATION_PVP_DAILY_MASTER_REWARD_MSG_21_30),
        (40, ZDefine.LOCALIZATION_PVP_DAILY_MASTER_REWARD_MSG_31_40),
        (50, ZDefine.LOCALIZATION_PVP_DAILY_MASTER_REWARD_MSG_41_50),
    ];

    /// <summary>True when the servers have switched the arena off.</summary>
    public static bool IsPVPForbidden() =>
        ZClient.Instance?.SystemForbidden is JsonObject forbidden
        && forbidden["pvp"] is { } pvp && pvp.GetValueKind() == JsonValueKind.True;

    /// <summary>Tells the player that the arena is switched off, and offers to look for a newer version.</summary>
    public static Task TellPVPForbidden() => MessageBox.Instance!.Show(
        ZDefine.LOCALIZATION_SYSTEM_NOTIFICATION_TITLE, ZDefine.LOCALIZATION_SYSTEM_PVP_FORBIDDEN,
        MessageBox.SelectionMode.Yes_No, MessageBox.SpriteType.Maintenance,
        () => Browser.Open(Configuration.ResolveConfiguration<ServerConfiguration>()?.StoreUrl ?? ""));

    /// <summary>
    /// Name of a player in lists and races. For invented rivals the text is the number of a name, which depends on the player's country or
    /// language.
    /// </summary>
    public static string GetRivalName(long accountID, string name)
    {
        if (accountID < 1 || !int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out int row)
            || !Sheets.AIName.TryGetValue(row, out Design.LocalizedString? names))
        {
            return name;
        }

        return SaveManager.GetString(ZDefine.KEY_PVP_AI_NAME_LOCATION) switch
        {
            "TW" => names.ZhTw,
            "CN" => names.ZhCn,
            "" => names.In(LocalizationManager.CurrentLanguage) ?? names.EnUs,
            _ => names.EnUs,
        };
    }

    /// <summary>True when the player's rank has risen and that wasn't shown yet.</summary>
    public static bool HasPVPGroupPerformance() =>
        SaveManager.GetInt64(ZDefine.KEY_PVP_LAST_PVP_ID) == Account.PVPJoin
        && SaveManager.GetInt(ZDefine.KEY_PVP_LAST_PVP_RANK_FROM) < SaveManager.GetInt(ZDefine.KEY_PVP_LAST_PVP_RANK_TO);

    public static void ClearPVPGroupPerformanceData() => SetPVPGroupPerformanceData(0, 0, 0);

    /// <summary>True when the player has a place in the world ranking that wasn't shown yet.</summary>
    public static bool HasPVPWorldPerformance() => SaveManager.GetInt(ZDefine.KEY_PVP_MASTER_RANK) > 0;

    public static void ClearPVPWorldPerformanceData() => SetPVPWorldPerformanceData(0);

    public static void SetPVPGroupPerformanceData(long pvpID, int rankFrom, int rankTo)
    {
        SaveManager.SetInt64(ZDefine.KEY_PVP_LAST_PVP_ID, pvpID);
        SaveManager.SetInt(ZDefine.KEY_PVP_LAST_PVP_RANK_FROM, rankFrom);
        SaveManager.SetInt(ZDefine.KEY_PVP_LAST_PVP_RANK_TO, rankTo);
    }

    public static void SetPVPWorldPerformanceData(int masterRank) => SaveManager.SetInt(ZDefine.KEY_PVP_MASTER_RANK, masterRank);

    public static string GetPVPStarRewardTitle(long index) =>
        ZContentManager.Assets.GetRankingPVP(index + PVP_STAR_CHEST_CONTENT_START_INDEX).RewardReceivedTitle;

    public static string GetPVPStarRewardMsg() => LocalizationManager.Get(ZDefine.LOCALIZATION_PVP_REWARD_RECEIVED_MSG);

    public static string GetPVPRankRewardTitle(long index) => ZContentManager.Assets.GetRankingPVP(index).RewardReceivedTitle;

    public static string GetPVPRankRewardMsg() => LocalizationManager.Get(ZDefine.LOCALIZATION_PVP_REWARD_RECEIVED_MSG);

    public static string GetPVPDailyRankRewardTitle() => LocalizationManager.Get(ZDefine.LOCALIZATION_PVP_DAILY_RANK_REWARD_TITLE);

    /// <summary>Text for the new rank and the places of the group that have risen as far.</summary>
    /// <param name="rewardDiff">Number of ranks by which these places rise.</param>
    public static string GetPVPDailyRankRewardMsg(int previousRank, int rewardDiff)
    {
        Design.GameConfig config = ZentorDocument.Instance!.GameConfigs;
        long two = config.PVPAdvance2LV, one = two + config.PVPAdvance1LV;
        (long first, long last) = rewardDiff switch
        {
            > 2 => (0, 0),
            2 => (1, two),
            1 => (two + 1, one),
            _ => (one + 1, config.PVPGroupNum),
        };
        return LocalizationManager.Format(ZDefine.LOCALIZATION_PVP_DAILY_RANK_REWARD_MSG,
            ZContentManager.Assets.GetRankingPVP(previousRank).Name, first, last);
    }

    public static string GetPVPDailyMasterRewardTitle() => LocalizationManager.Get(ZDefine.LOCALIZATION_PVP_DAILY_MASTER_REWARD_TITLE);

    /// <summary>Empty below the fiftieth place.</summary>
    public static string GetPVPDailyMasterRewardMsg(int rank) =>
        Array.Find(_masterRewardTexts, row => rank <= row.Last).Text is > 0 and var text ? LocalizationManager.Get(text) : "";
}
