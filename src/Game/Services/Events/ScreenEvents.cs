/*
 * Tells listeners which page or window was entered, changed or completed. Each class fixes its
 * number in the constructor call to GameEventArgs, and SendEvent runs the callbacks for that
 * number before the sender goes on, so slow callbacks delay the page that sends. Only the change
 * of the lobby page and the joined pilot carry data; for the others the number says everything.
 */
namespace Zentor.Game.Services;

// Events for pages and windows that were entered or completed.

public sealed class ZentorEventUIGachaRewardConfirmedArgs() : GameEventArgs(EGameEvent.UI_GACHA_REWARD_CONFIRMED);

public sealed class ZentorEventUIMallGachaEnteredArgs() : GameEventArgs(EGameEvent.UI_MALL_GACHA_ENTERED);

public sealed class ZentorEventUIMallActivityEnteredArgs() : GameEventArgs(EGameEvent.UI_MALL_ACTIVITY_ENTERED);

public sealed class ZentorEventUIMallGeneralEnteredArgs() : GameEventArgs(EGameEvent.UI_MALL_GENERAL_ENTERED);

public sealed class ZentorEventUIHangarHomeEnteredArgs() : GameEventArgs(EGameEvent.UI_HANGAR_HOME_ENTERED);

public sealed class ZentorEventUIHangarPurchaseCategoryEnteredArgs() : GameEventArgs(EGameEvent.UI_HANGAR_PURCHASE_CATEGORY_ENTERED);

public sealed class ZentorEventUIHangarPurchaseContentEnteredArgs() : GameEventArgs(EGameEvent.UI_HANGAR_PURCHASE_CONTENT_ENTERED);

public sealed class ZentorEventUIAircraftAcquiredWindowCompletedArgs() : GameEventArgs(EGameEvent.UI_AIRCRAFT_ACQUIRED_WINDOW_COMPLETED);

public sealed class ZentorEventUIBarRoomOptionMenuEnteredArgs() : GameEventArgs(EGameEvent.UI_BAR_ROOM_OPTION_MENU_ENTERED);

/// <summary>
/// One number covers all lobby pages, so a callback for a single page must compare PageIndex.
/// </summary>
public sealed class ZentorEventUILobbyPageChangedArgs(int pageIndex) : GameEventArgs(EGameEvent.UI_LOBBY_PAGE_CHANGED)
{
    public int PageIndex { get; } = pageIndex;
}

public sealed class ZentorEventUIPilotJoinedWindowCompletedArgs(long joinId) : GameEventArgs(EGameEvent.UI_PILOT_JOINED_WINDOW_COMPLETED)
{
    /// <summary>
    /// The constructor calls this value joinId, but listeners read it as the pilot's design ID, so
    /// that is what the sender has to pass.
    /// </summary>
    public long PilotDesignID { get; } = joinId;
}

public sealed class ZentorEventUIBarCounterEnteredArgs() : GameEventArgs(EGameEvent.UI_BAR_COUNTER_ENTERED);

public sealed class ZentorEventUIMissionChapterPageEnteredArgs() : GameEventArgs(EGameEvent.UI_MISSION_CHAPTER_PAGE_ENTERED);

public sealed class ZentorEventUIFormationEditPageChangedArgs() : GameEventArgs(EGameEvent.UI_FORMATION_EDIT_PAGE_CHANGED);

public sealed class ZentorEventUIBarRoomEnteredArgs() : GameEventArgs(EGameEvent.UI_BAR_ROOM_ENTERED);
