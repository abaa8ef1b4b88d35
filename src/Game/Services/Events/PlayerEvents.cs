/*
 * Carries news of a change or a lobby action from the code that causes it to the callbacks
 * registered with GameEventManager. Each class hands its own fixed number to GameEventArgs;
 * SendEvent then looks up the callbacks by that number and runs them before it returns. Listen<T>
 * casts the arguments to T, so number and class must stay paired: with a wrong T the cast throws,
 * Deal logs it and that callback does nothing. All callbacks of one sending share the same object,
 * whose own properties can't be set again. Classes without properties only signal, and their
 * listeners read the new state elsewhere.
 */
using Zentor.Engine;
using Zentor.Networking;

namespace Zentor.Game.Services;

// Events for changes of the player's state and for actions in the lobby's windows.

public sealed class ZentorEventPlayerRenameArgs() : GameEventArgs(EGameEvent.PLAYER_RENAMED);

/// <summary>
/// ListenToProfile doesn't cover this number, so sending it alone doesn't reach callbacks that wait
/// there for a new name, helmet or rank.
/// </summary>
public sealed class ZentorEventPlayerInfoArgs() : GameEventArgs(EGameEvent.PLAYER_INFO_UPDATED);

public sealed class ZentorEventFleetChangeArgs() : GameEventArgs(EGameEvent.FLEET_CHANGED);

/// <summary>
/// One of the three numbers that ListenToProfile registers, so it also reaches callbacks that know
/// nothing of helmets in particular.
/// </summary>
public sealed class ZentorEventHelmetChangedArgs() : GameEventArgs(EGameEvent.HELMET_CHANGED);

public sealed class ZentorEventAircraftEntiyChangedArgs() : GameEventArgs(EGameEvent.AIRCRAFT_ENTITY_CHANGED);

/// <summary>
/// The number alone doesn't tell the outcome: a callback has to read Success before it treats the
/// upgrade as done.
/// </summary>
public sealed class ZentorEventSpEquipUpgradeArgs(bool success) : GameEventArgs(EGameEvent.SP_EQUIP_UPGRADED)
{
    public bool Success { get; } = success;
}

public sealed class ZentorEventItemEntityChangedArgs() : GameEventArgs(EGameEvent.ITEM_ENTITY_CHANGED);

public sealed class ZentorEventBattleItemUpgradeArgs() : GameEventArgs(EGameEvent.BATTLE_ITEM_UPGRADED);

/// <summary>
/// ListenToProfile registers this number as the change of rank, next to PLAYER_RENAMED and
/// HELMET_CHANGED.
/// </summary>
public sealed class ZentorEventCommissionChangedArgs() : GameEventArgs(EGameEvent.COMMISSION_CHANGED);

/// <summary>
/// Both counts are plain integers in a fixed order, so swapped arguments would compile and reach
/// the callbacks unnoticed.
/// </summary>
public sealed class ZentorEventTutorialStepSyncedArgs(ETutorialStepsType type, int steps, int specialStepsDiff)
    : GameEventArgs(EGameEvent.TUTORIAL_STEP_SYNCED)
{
    public ETutorialStepsType TutorialStepsType { get; } = type;

    public int Steps { get; } = steps;

    public int SpecialStepsDiff { get; } = specialStepsDiff;
}

public sealed class ZentorEventAircraftPurchasedArgs() : GameEventArgs(EGameEvent.AIRCRAFT_PURCHASED);

public sealed class ZentorEventShopUpdatedArgs() : GameEventArgs(EGameEvent.SHOP_UPDATED);

/// <summary>
/// Carries no amount. A callback can get the energy from GameTools.GetCurrentAP, which adds what
/// has grown back since the account's last change.
/// </summary>
public sealed class ZentorEventPlayerApChangedArgs() : GameEventArgs(EGameEvent.PLAYER_AP_CHANGED);

public sealed class ZentorEventTutorialPilotGainedArgs() : GameEventArgs(EGameEvent.TUTORIAL_PILOT_GAINED);

public sealed class ZentorEventPilotSkillUpgradedArgs() : GameEventArgs(EGameEvent.PILOT_SKILL_UPGRADED);

public sealed class ZentorEventLeaderTrainingPropertyPointArgs() : GameEventArgs(EGameEvent.LEADER_TRAINING_PROPERTY_POINT);

public sealed class ZentorEventPlayerLevelUpArgs() : GameEventArgs(EGameEvent.PLAYER_LEVEL_UP);

public sealed class ZentorEventLeaderTrainingSkillUnlockArgs() : GameEventArgs(EGameEvent.LEADER_TRAINING_SKILL_UNLOCK);

/// <summary>
/// One number serves all values of EGachaType, so a callback that cares for one type has to compare
/// GType itself.
/// </summary>
public sealed class ZentorEventShopGachaponedArgs(long gachaDesignID, EGachaType gType) : GameEventArgs(EGameEvent.SHOP_GACHAPONED)
{
    public long GachaDesignID { get; } = gachaDesignID;

    public EGachaType GType { get; } = gType;
}

/// <summary>
/// Both IDs are of type long, so the compiler doesn't notice swapped arguments: the setting comes
/// first, then the item.
/// </summary>
public sealed class ZentorEventShopItemPurchasedArgs(long shopSettingDesignID, long shopItemDesignID)
    : GameEventArgs(EGameEvent.SHOP_ITEM_PURCHASED)
{
    public long ShopSettingDesignID { get; } = shopSettingDesignID;

    public long ShopItemDesignID { get; } = shopItemDesignID;
}

public sealed class ZentorEventTrainingPilotSelectedArgs(long designID) : GameEventArgs(EGameEvent.TRAINING_PILOT_SELECTED)
{
    public long DesignID { get; } = designID;
}

/// <summary>
/// Has the same content as ZentorEventTrainingPilotSelectedArgs but is a separate class. A callback
/// for one can't be registered with Listen&lt;T&gt; for the other's number, because the cast would
/// fail.
/// </summary>
public sealed class ZentorEventTrainingPilotTrainingArgs(long designID) : GameEventArgs(EGameEvent.TRAINING_PILOT_TRAINING)
{
    public long DesignID { get; } = designID;
}

/// <summary>
/// Unlike the two events above, it names no pilot; a callback that needs the ID has to take it from
/// elsewhere.
/// </summary>
public sealed class ZentorEventTrainingPilotTrainedArgs() : GameEventArgs(EGameEvent.TRAINING_PILOT_TRAINED);

public sealed class ZentorEventBarFreeTicketReceivedArgs() : GameEventArgs(EGameEvent.BAR_FREE_TICKET_RECEIVED);

public sealed class ZentorEventBarPilotSelectedArgs(long pilotDesignID) : GameEventArgs(EGameEvent.BAR_PILOT_SELECTED)
{
    public long PilotDesignID { get; } = pilotDesignID;
}

public sealed class ZentorEventBarSTUGaveArgs() : GameEventArgs(EGameEvent.BAR_STU_GAVE);

/// <summary>
/// The index is passed on as given, without a range check here, so it has to fit the list that the
/// callbacks look it up in.
/// </summary>
public sealed class ZentorEventDeploymentStartMissionArgs(int index) : GameEventArgs(EGameEvent.DEPLOYMENT_START_MISSION)
{
    public int MissionIndex { get; } = index;
}

public sealed class ZentorEventDeploymentReceiveRewardArgs() : GameEventArgs(EGameEvent.DEPLOYMENT_RECEIVE_REWARD);

/// <summary>
/// Differs from the start of a mission only by its number, so a callback for
/// DEPLOYMENT_START_MISSION isn't called for a mere selection.
/// </summary>
public sealed class ZentorEventDeploymentSelectMissionArgs(int index) : GameEventArgs(EGameEvent.DEPLOYMENT_SELECT_MISSION)
{
    public int MissionIndex { get; } = index;
}

public sealed class ZentorEventDeploymentRefreshMissionArgs() : GameEventArgs(EGameEvent.DEPLOYMENT_REFRESH_MISSION);

public sealed class ZentorEventItemViewedArgs(
    List<long> viewedItemIDList, ZentorEventItemViewedArgs.UIType type, bool isTitle, string series)
    : GameEventArgs(EGameEvent.ITEM_VIEWED)
{
    /// <summary>Page of the warehouse that was opened.</summary>
    public enum UIType
    {
        /// <summary>
        /// The values follow the order, Part 0, Equipment 1 and Item 2; a page inserted before the
        /// end would shift the numbers after it.
        /// </summary>
        Part,
        Equipment,
        Item,
    }

    /// <summary>
    /// Holds the sender's list itself, not a copy. If one callback removes an ID, the next one no
    /// longer sees it, and for a queued event the sender's own later changes show too.
    /// </summary>
    public List<long> ViewedItemIDList { get; } = viewedItemIDList;

    public ZentorEventItemViewedArgs.UIType Type { get; } = type;

    public bool IsTitle { get; } = isTitle;

    public string Series { get; } = series;
}

public sealed class ZentorEventPlayerInfoReceiveMailArgs() : GameEventArgs(EGameEvent.PLAYERINFO_RECEIVE_MAIL);

public sealed class ZentorEventPlayerInfoMedalCompletedArgs() : GameEventArgs(EGameEvent.PLAYERINFO_MEDAL_COMPLETED);

public sealed class ZentorEventPlayerInfoEnterMailPageArgs() : GameEventArgs(EGameEvent.PLAYERINFO_ENTER_MAIL_PAGE);

/// <summary>
/// The list of IDs is shared with the sender and between callbacks, as in
/// ZentorEventItemViewedArgs, so callbacks should only read it.
/// </summary>
public sealed class ZentorEventPurchasbleAircraftViewedArgs(List<long> viewedAircraftDesignIDList, string titleName, bool isTier)
    : GameEventArgs(EGameEvent.PURCHASABLE_AIRCRAFT_VIEWED)
{
    public List<long> ViewedAircraftDesignIDList { get; } = viewedAircraftDesignIDList;

    public string TitleName { get; } = titleName;

    public bool IsTier { get; } = isTier;
}

public sealed class ZentorEventCarrierElitePassReceiveRewardArgs() : GameEventArgs(EGameEvent.CARRIER_ELITEPASS_RECEIVE_REWARD);

public sealed class ZentorEventCarrierElitePassBuyLevelArgs() : GameEventArgs(EGameEvent.CARRIER_ELITEPASS_BUY_LEVEL);

/// <summary>
/// Has a number apart from CARRIER_ELITEPASS_RECEIVE_REWARD; a callback that should follow both
/// kinds of reward must be registered for both numbers.
/// </summary>
public sealed class ZentorEventCarrierElitePassMissionReceiveRewardArgs()
    : GameEventArgs(EGameEvent.CARRIER_ELITEPASS_MISSION_RECEIVE_REWARD);

/// <summary>
/// Carries an entity ID, while the aircraft events for skins and purchases carry design IDs. Both
/// are of type long, so a mix-up compiles and shows only as a failed or wrong lookup.
/// </summary>
public sealed class ZentorEventHangarAircraftSelectedArgs(long aircraftEntityID) : GameEventArgs(EGameEvent.HANGAR_AIRCRAFT_SELECTED)
{
    public long AircraftEntityID { get; } = aircraftEntityID;
}

public sealed class ZentorEventHangarSkinViewedArgs(long aircraftDesignID, bool isTitle) : GameEventArgs(EGameEvent.HANGAR_SKIN_VIEWED)
{
    public long AircraftDesignID { get; } = aircraftDesignID;

    public bool IsTitle { get; } = isTitle;
}

public sealed class ZentorEventMallGachaViewedArgs(List<long> viewedGachaIDList, bool isTitle) : GameEventArgs(EGameEvent.MALL_GACHA_VIEWED)
{
    public List<long> ViewedGachaIDList { get; } = viewedGachaIDList;

    public bool IsTitle { get; } = isTitle;
}

public sealed class ZentorEventMallPackageViewedArgs(List<long> viewedPackageIDList, bool isTitle)
    : GameEventArgs(EGameEvent.MALL_PACKAGE_VIEWED)
{
    public List<long> ViewedPackageIDList { get; } = viewedPackageIDList;

    public bool IsTitle { get; } = isTitle;
}

/// <summary>
/// Type and level are both integers and are told apart only by their position, the type first.
/// </summary>
public sealed class ZentorEventHangarUpgradeViewingChangedArgs(int viewingType, int viewingLevel)
    : GameEventArgs(EGameEvent.HANGAR_UPGRADE_VIEWING_CHANGED)
{
    public int ViewingType { get; } = viewingType;

    public int ViewingLevel { get; } = viewingLevel;
}

public sealed class ZentorEventAircraftSlotInArgs() : GameEventArgs(EGameEvent.AIRCRAFT_SLOT_IN);

/// <summary>
/// Names a single shop setting, where ZentorEventMallPackageViewedArgs carries a list of package
/// IDs.
/// </summary>
public sealed class ZentorEventMallActivityPackageViewedArgs(long shopSettingID) : GameEventArgs(EGameEvent.MALL_ACTIVITY_PACKAGE_VIEWED)
{
    public long ShopSettingID { get; } = shopSettingID;
}

/// <summary>
/// Day, week and season page have one number each, so a callback for one page needs no check of its
/// arguments.
/// </summary>
public sealed class ZentorEventCarrierElitePassEnterDayPageArgs() : GameEventArgs(EGameEvent.CARRIER_ELITEPASS_ENTER_DAY_PAGE);

public sealed class ZentorEventCarrierElitePassEnterWeekPageArgs() : GameEventArgs(EGameEvent.CARRIER_ELITEPASS_ENTER_WEEK_PAGE);

public sealed class ZentorEventCarrierElitePassEnterSeasonPageArgs() : GameEventArgs(EGameEvent.CARRIER_ELITEPASS_ENTER_SEASON_PAGE);

public sealed class ZentorEventLeaderTrainingSkillLockedArgs() : GameEventArgs(EGameEvent.LEADER_TRAINING_SKILL_LOCKED);

public sealed class ZentorEventPlayerInfoOverViewCommissionUpgradeArgs() : GameEventArgs(EGameEvent.PLAYERINFO_OVERVIEW_COMMISSION_UPGRADE);

/// <summary>
/// Separate from TRAINING_PILOT_TRAINED: sending one doesn't call the callbacks of the other. The
/// level itself isn't included.
/// </summary>
public sealed class ZentorEventTrainingPilotTrainedLevelArgs() : GameEventArgs(EGameEvent.TRAINING_PILOT_TRAINED_LEVEL);

public sealed class ZentorEventPlayerTrainingSkillArgs() : GameEventArgs(EGameEvent.PLAYER_TRAINING_SKILL);

/// <summary>
/// Hands over the whole answer, so callbacks can read it from Ack without keeping a copy elsewhere.
/// </summary>
public sealed class ZentorEventPVPInfoReceivedArgs(NetPVPInfoAck ack) : GameEventArgs(EGameEvent.PVP_INFO_RECEIVED)
{
    public NetPVPInfoAck Ack { get; } = ack;
}

public sealed class ZentorEventPVPStarRewardReceivedArgs() : GameEventArgs(EGameEvent.PVP_STAR_REWARD_RECEIVED);

public sealed class ZentorEventPVPRankRewardReceivedArgs() : GameEventArgs(EGameEvent.PVP_RANK_REWARD_RECEIVED);

public sealed class ZentorEventPVPDailyRewardReceivedArgs() : GameEventArgs(EGameEvent.PVP_DAILY_REWARD_RECEIVED);

public sealed class ZentorEventPVPExpiredRewardReceivedArgs() : GameEventArgs(EGameEvent.PVP_EXPIRED_REWARD_RECEIVED);

/// <summary>
/// Takes the design ID, unlike ZentorEventHangarAircraftSelectedArgs, which takes the ID of an
/// entity.
/// </summary>
public sealed class ZentorEventHangarPurchaseAircraftSelectedArgs(long aircraftDesignID)
    : GameEventArgs(EGameEvent.HANGAR_PURCHASE_AIRCRAFT_SELECTED)
{
    public long AircraftDesignID { get; } = aircraftDesignID;
}

/// <summary>
/// The values aren't compared here, so a callback may get a fall, as from 40 to 30, as well as a
/// rise. Parent is a live object of the scene: if the event is queued, it must still exist at the
/// next update.
/// </summary>
public sealed class ZentorEvenAPPerformArgs(int startValue, int endValue, Transform parent, bool toBattleEffect)
    : GameEventArgs(EGameEvent.AP_PERFORM)
{
    public int StartValue { get; } = startValue;

    public int EndValue { get; } = endValue;

    public Transform Parent { get; } = parent;

    public bool ToBattleEffect { get; } = toBattleEffect;
}

/// <summary>
/// A listener for PLAYERINFO_RECEIVE_MAIL isn't called for this number and has to be registered for
/// it as well.
/// </summary>
public sealed class ZentorEventPlayerInfoReceiveMailDesignDiagramArgs() : GameEventArgs(EGameEvent.PLAYERINFO_RECEIVE_MAIL_DESIGN_DIAGRAM);
