/*
 * Turns a mission condition into navigation. Go(Deed) first asks SystemOf which unlock the place
 * needs and stops with a message if it is still locked; otherwise one switch picks the page. Plain
 * targets go straight to UIShortcut, while events, tryouts and quick-time stages first check the
 * player's state. A target page gets its details through GameData or SaveManager, which are
 * written before the page is opened.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;
using BasePage = Zentor.Game.Windows.UILobbyBarPage.UISubPageType;
using Deed = Zentor.Design.MissisonConditionType;
using MissionPage = Zentor.Game.Windows.UILobbyMissionPage.UISubPageType;

namespace Zentor.Game.Windows;

/// <summary>Opens the page or window where a mission of the season can be done.</summary>
public static class MissionPlaces
{
    /// <summary>
    /// Numbers of localized texts, looked up when a message is shown. StillLocked is formatted with
    /// two values, the unlock's name and its hint, in that order.
    /// </summary>
    private const long
        Unfinished = ZDefine.LOCALIZATION_SEASON_MISSION_NOT_FINISH,
        StillLocked = ZDefine.LOCALIZATION_SEASON_MISSION_GOPAGE_SYSTEM_LOCKED,
        NoTryout = ZDefine.LOCALIZATION_MISSION_TRYOUT_COUNT_NOT_ENOUGH;

    /// <summary>False for missions that don't belong to a certain place.</summary>
    public static bool Has(Deed condition) =>
        condition is not (Deed.MdoNotProcess or Deed.McompleteDailyMission or Deed.McompleteWeeklyMission or Deed.MgetStone);

    /// <summary>
    /// Ends in a page change or a floating message. The event and quick-time cases wait for data
    /// first, so the page may open some time after the call.
    /// </summary>
    public static async Task Go(Deed condition)
    {
        long system = SystemOf(condition);
        // 0 from SystemOf means that no unlock is needed, so the check is skipped. A new case in
        // the switch below also needs an entry in SystemOf if its place can be locked.
        if (system > 0 && !ZUtility.IsSystemUnlocked(system))
        {
            Tell(LocalizationManager.Format(StillLocked, ZUtility.GetSystemUnlockString(system), ZUtility.GetSystemUnlockHint(system)));
            return;
        }

        switch (condition)
        {
            case Deed.MenergyConsumption or Deed.Mcontinue or Deed.MdestroryEnemy or Deed.Mmileage:
                Go(ZLobbyModule.LobbyPage.Mission);
                break;
            case Deed.MairplaneUpgrade or Deed.MinstallComponents or Deed.MspendCoin: Go(ZLobbyModule.LobbyPage.Hangar); break;
            case Deed.Mdrink or Deed.MgiveGift: GoBase(BasePage.Bar); break;
            case Deed.MwingmenTraining or Deed.MwingmenSkill: GoBase(BasePage.WingmanTraining); break;
            case Deed.MplayerSkill or Deed.MplayerTalent: GoBase(BasePage.LeaderTraining); break;
            case Deed.MtechnologyItem: GoBase(BasePage.TechCenter); break;
            case Deed.Mdispatch: GoBase(BasePage.Expedition); break;
            case Deed.Mqte: await GoCurrentChapterQTEStage(); break;
            // Earning coins has no stage of its own, so it borrows the condition of the coin stage
            // to find an event.
            case Deed.MgetCoin: await GoEvent(Deed.McoinStage); break;
            case Deed.McoinStage or Deed.MexpStage or Deed.MgiftStage: await GoEvent(condition); break;
            case Deed.MendlessRun: UIShortcut.GoMissionEndless(); break;
            case Deed.Mpvpstage: UIShortcut.GoMissionPVP(); break;
            case Deed.MtryoutStage: GoTryout(); break;
            case Deed.MpurchaseDailyPackages:
                // Takes the first shop row tied to this condition. Without one, the substitute
                // pair makes the key -1, and that is what is passed on.
                UIShortcut.GoMallActivity(
                    Sheets.ShopSetting.FirstOrDefault(shop => shop.Value.SeasonMissionCondition == condition, new(-1, new())).Key);
                break;
            // Spending stones leads to the same draw as the gift draw mission.
            case Deed.MspendStone: UIShortcut.GoMallGacha(GachaFor(Deed.MgiftGacha)); break;
            case Deed.McomponentsGacha or Deed.MgiftGacha or Deed.MstandardGacha or Deed.MadvancedGacha:
                UIShortcut.GoMallGacha(GachaFor(condition));
                break;
            default: Tell(LocalizationManager.Get(Unfinished)); break;
        }
    }

    private static AllDataSheet Sheets => ZentorDocument.Instance!;

    /// <summary>Number of the unlock that the place needs; 0 for none.</summary>
    private static long SystemOf(Deed condition) => condition switch
    {
        Deed.MwingmenTraining or Deed.MwingmenSkill => ZDefine.SYSTEM_UNLOCK_ID_PILOT_TRAINING,
        Deed.MplayerSkill or Deed.MplayerTalent => ZDefine.SYSTEM_UNLOCK_ID_LEADER_TRAINING,
        Deed.MtechnologyItem => ZDefine.SYSTEM_UNLOCK_ID_TECH,
        Deed.MgetCoin or Deed.McoinStage or Deed.MexpStage or Deed.MgiftStage => ZDefine.SYSTEM_UNLOCK_ID_ACTIVITY,
        Deed.MendlessRun => ZDefine.SYSTEM_UNLOCK_ID_UNLIMITED,
        Deed.MtryoutStage => ZDefine.SYSTEM_UNLOCK_ID_TRYOUT,
        Deed.Mpvpstage => ZDefine.SYSTEM_UNLOCK_ID_PVP,
        Deed.Mdispatch => ZDefine.SYSTEM_UNLOCK_ID_DISPATCH,
        _ => 0,
    };

    /// <summary>
    /// Key of the first draw whose row names this condition, or -1 when there is none.
    /// </summary>
    private static long GachaFor(Deed condition) =>
        Sheets.Gacha.FirstOrDefault(gacha => gacha.Value.SeasonMissionCondition == condition, new(-1, new())).Key;

    private static void Tell(string message) => ZUtility.ShowFloatingWindow(message, showIcon: true);

    private static void Go(ZLobbyModule.LobbyPage page) => UIShortcut.Go(page);

    /// <summary>
    /// The house is stored as a number before the base page opens, since Go itself carries just the
    /// lobby page.
    /// </summary>
    private static void GoBase(BasePage house)
    {
        GameData.SetData(ZDefine.KEY_SHORTCUT_BASE_PAGE, (int)house);
        Go(ZLobbyModule.LobbyPage.Base);
    }

    /// <summary>Opens the event if it is open today, otherwise the list of events.</summary>
    private static async Task GoEvent(Deed condition)
    {
        List<ZActivityData> open = await ZUtility.GetActivities(StageSubType.Activity);
        // An activity matches if one of its enabled stages has this condition. Activities without
        // design data and stages missing from the sheets count as no match.
        if (open.Find(activity => activity.Design?.ActivityType.StageEnable.ID.Any(stage =>
            Sheets.Stages.GetValueOrDefault(stage)?.SeasonMissionCondition == condition) == true) is { } found)
        {
            GameData.SetData(ZDefine.KEY_SHORTCUT_ACTIVITY_DETAIL_ID, found);
        }

        UIShortcut.GoMissionActivity();
    }

    /// <summary>
    /// Opens the tryouts if an attempt is left, counting those regained by waiting.
    /// </summary>
    private static void GoTryout()
    {
        GameConfig config = Sheets.GameConfigs;
        Account account = ZClient.Account!;
        // Whole periods since the start count as regained attempts: with a reset time of 100 and
        // 250 elapsed, that is 2. A reset time of 0 or less gives none, which also avoids dividing
        // by zero.
        long regained = config.StageTryoutResetTime > 0
            ? (ZDayChangedNotifier.GetCurrentServerTimeStamp() - account.TryoutStartTs) / config.StageTryoutResetTime : 0;
        if ((account.TryoutIDs?.Count ?? 0) + regained > 0)
            UIShortcut.GoMission(MissionPage.Tryout);
        else
            Tell(LocalizationManager.Get(NoTryout));
    }

    /// <summary>Opens the last stage with a quick-time event that the player has won.</summary>
    private static async Task GoCurrentChapterQTEStage()
    {
        // The checks run in order, so no stages are requested before the guide is finished. If no
        // passed stage is found, or its row is missing, the plain mission page opens instead.
        if (!GameTools.IsGuideFinished()
            || (await ZUtility.GetOwnedQTEStage())?.LastOrDefault(stage => stage.Pass) is not { Stage_id: > 0 } won
            || Sheets.Stages.GetValueOrDefault(won.Stage_id) is not { } row)
        {
            Go(ZLobbyModule.LobbyPage.Mission);
            return;
        }

        // Chapters count from 1, so Tier1 gives 0 + 1 = 1. Stages outside the tiers get -1.
        int chapter = row.SubType is >= StageSubType.Tier1 and <= StageSubType.Tier4 ? row.SubType - StageSubType.Tier1 + 1 : -1;
        SaveManager.SetInt(ZDefine.KEY_LAST_SELECT_CHAPTER, chapter);
        SaveManager.SetInt(ZDefine.KEY_LAST_SELECT_STAGE_SUBTYPE, (int)row.SubType);
        GameData.SetData(UICampaignWindow.GetStageDifficultySaveKey(), (int)row.Difficulty);
        GameData.SetData(UICampaignWindow.GetStageSaveKey(), won.Stage_id);
        SaveManager.SetInt64(UICampaignWindow.GetStageSaveKey(), won.Stage_id); // the map opens at this stage from now on
        UIShortcut.GoMission(MissionPage.Campaign);
    }
}
