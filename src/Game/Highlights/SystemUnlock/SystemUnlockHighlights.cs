/*
 * Gives the shared base class what differs between places: a preference key, unlock ids, a node
 * path and the event that counts as a visit. An unlock event with a listed id sets the saved flag,
 * and the visit clears it. The classes that call ListenToPage also ignore an unlock while the
 * lobby is on that page.
 */
namespace Zentor.Game.Highlights;

// One class for each place of the lobby where systems are unlocked.

public sealed class ZHighlight_SystemUnlock_Hangar()
    : SystemUnlockHighlight("Highlight.SystemUnlock.Show.Hangar", [ZDefine.SYSTEM_UNLOCK_ID_CUSTOMIZE], "Hangar")
{
    protected override void ListenToVisit() => ListenToPage(0);
}

public sealed class ZHighlight_SystemUnlock_Base()
    : SystemUnlockHighlight("Highlight.SystemUnlock.Show.Base",
        [
            ZDefine.SYSTEM_UNLOCK_ID_LEADER_TRAINING, ZDefine.SYSTEM_UNLOCK_ID_PILOT_TRAINING,
            ZDefine.SYSTEM_UNLOCK_ID_TECH, ZDefine.SYSTEM_UNLOCK_ID_DISPATCH,
        ],
        "Base")
{
    protected override void ListenToVisit() => ListenToPage(1);
}

public sealed class ZHighlight_SystemUnlock_Carrier()
    : SystemUnlockHighlight("Highlight.SystemUnlock.Show.Carrier", [ZDefine.SYSTEM_UNLOCK_ID_LEADERBOARD], "Carrier")
{
    protected override void ListenToVisit() => ListenToPage(2);
}

public sealed class ZHighlight_SystemUnlock_Mission()
    : SystemUnlockHighlight("Highlight.SystemUnlock.Show.Mission",
        [ZDefine.SYSTEM_UNLOCK_ID_UNLIMITED, ZDefine.SYSTEM_UNLOCK_ID_ACTIVITY, ZDefine.SYSTEM_UNLOCK_ID_TRYOUT], "Mission")
{
    protected override void ListenToVisit() => ListenToPage(3);
}

/// <summary>
/// With two keys in the path, the flag counts at Mission.Campaign.SystemUnlock and so adds to both
/// Mission.Campaign and Mission.
/// </summary>
public sealed class ZHighlight_SystemUnlock_MissionChapter()
    : SystemUnlockHighlight("Highlight.SystemUnlock.Show.Mission.Chapter",
        [ZDefine.SYSTEM_UNLOCK_ID_CHAPTER_2, ZDefine.SYSTEM_UNLOCK_ID_CHAPTER_3, ZDefine.SYSTEM_UNLOCK_ID_CHAPTER_4],
        "Mission", "Mission.Campaign")
{
    /// <summary>
    /// No page index is stored here, so an unlock marks the badge even with the chapter page open,
    /// until it is entered again.
    /// </summary>
    protected override void ListenToVisit() => Listen(EGameEvent.UI_MISSION_CHAPTER_PAGE_ENTERED, Visited);
}

public sealed class ZHighlight_SystemUnlock_PlayerInfo()
    : SystemUnlockHighlight("Highlight.SystemUnlock.Show.PlayerInfo", [ZDefine.SYSTEM_UNLOCK_ID_PROMOTION], "PlayerInfo")
{
    protected override void ListenToVisit() => ListenToWindow(ZDefine.WINDOW_PLAYER_INFO_WITHOUT_TITLE_BAR, opened: Visited);
}
