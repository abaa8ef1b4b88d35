/*
 * Stores in the game data which part of a page is wanted, then has the button bar open that page.
 * The order matters: the keys must be set before Go, because the page reads them while it opens. A
 * click picks one of the static methods by _target, and other code can call them directly. Enter
 * does the change itself and notes in the lobby where the player came from, for the way back.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Opens a certain part of a lobby page from anywhere: it sets the target in the game data and changes to the page.</summary>
public sealed class UIShortcut : Component, IPointerClick
{
    /// <summary>
    /// What a click can lead to. The PVP page has no value here and is reached only by a call of
    /// GoMissionPVP.
    /// </summary>
    public enum Target
    {
        MISSION_ENDLESS,
        ACTIVITY,
        MALL_GACHA,
        MALL_ACTIVITY,
        MALL_GENERAL,
        MISSION_CAMPAIGN,
    }

    /// <summary>
    /// Values of KEY_SHORTCUT_MALL_PAGE. Whoever reads that key must use the same numbers.
    /// </summary>
    private const int MallGacha = 0, MallActivity = 1, MallGeneral = 2;

    [FromTemplate] private readonly Target _target = Target.MISSION_ENDLESS;

    /// <summary>Number of the draw or shop.</summary>
    [FromTemplate] private readonly int _targetParam = -1;

    public static void GoMissionEndless() => GoMission(UILobbyMissionPage.UISubPageType.Endless);

    public static void GoMissionActivity() => GoMission(UILobbyMissionPage.UISubPageType.Activity);

    public static void GoCampaignCurrent() => GoMission(UILobbyMissionPage.UISubPageType.Campaign);

    public static void GoMissionPVP() => GoMission(UILobbyMissionPage.UISubPageType.PVP);

    public static void GoMallGacha(long gachaID)
    {
        GameData.SetData(ZDefine.KEY_SHORTCUT_MALL_PAGE, MallGacha);
        GameData.SetData(ZDefine.KEY_SHORTCUT_MALL_GACHA_ID, gachaID);
        Go(ZLobbyModule.LobbyPage.Shop);
    }

    public static void GoMallActivity(long shopSettingID)
    {
        GameData.SetData(ZDefine.KEY_SHORTCUT_MALL_PAGE, MallActivity);
        GameData.SetData(ZDefine.KEY_SHORTCUT_MALL_SHOP_SETTING_ID, shopSettingID);
        Go(ZLobbyModule.LobbyPage.Shop);
    }

    public static void GoMallGeneral()
    {
        GameData.SetData(ZDefine.KEY_SHORTCUT_MALL_PAGE, MallGeneral);
        Go(ZLobbyModule.LobbyPage.Shop);
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        // Only the draw and the activity shop use _targetParam; the other targets ignore it.
        switch (_target)
        {
            case Target.MISSION_ENDLESS: GoMissionEndless(); break;
            case Target.ACTIVITY: GoMissionActivity(); break;
            case Target.MALL_GACHA: GoMallGacha(_targetParam); break;
            case Target.MALL_ACTIVITY: GoMallActivity(_targetParam); break;
            case Target.MALL_GENERAL: GoMallGeneral(); break;
            case Target.MISSION_CAMPAIGN: GoCampaignCurrent(); break;
        }
    }

    public static void GoMission(UILobbyMissionPage.UISubPageType page)
    {
        GameData.SetData(ZDefine.KEY_SHORTCUT_MISSION_PAGE, (int)page);
        Go(ZLobbyModule.LobbyPage.Mission);
    }

    /// <summary>
    /// Doesn't wait for the page. Callers that must know when the change is over await Enter
    /// instead.
    /// </summary>
    internal static void Go(ZLobbyModule.LobbyPage page) => Enter(page).Forget();

    /// <summary>Opens the page. The current one is opened again, because pages read the target only when they open.</summary>
    internal static async Task Enter(ZLobbyModule.LobbyPage page)
    {
        // Without the bar no page opens, but a target that was stored before stays in the game
        // data.
        if (UIPageButtonBar.Instance is not { } bar)
            return;
        // Both are read before GoPage, since the change of pages replaces the index and clears
        // CameFrom.
        int before = ZLobbyModule.Instance?.CurrentPageIndex ?? -1;
        (ZLobbyModule.LobbyPage, UIHangarMainMenuWindow.UIPageType)? beforeThat = ZLobbyModule.Instance?.CameFrom;
        // Part of the hangar that is shown now, or 0 if its window isn't there. LeavePage uses it
        // only when it returns to the hangar.
        var part = (UIHangarMainMenuWindow.UIPageType)(
            (UIWindowManager.Instance?.FindWindow(ZDefine.WINDOW_HANGAR_MAIN_MENU) as UIHangarMainMenuWindow)?.GetPageType() ?? 0);
        ZLobbyModule.Instance?.SetMoveToPageForcibly(nameof(UIShortcut), true);
        try
        {
            await bar.GoPage((int)page, preload: true, showFadeEffect: true);
            // Notes the way back only if the wanted page really opened and there was one before.
            // From Base to Shop, CameFrom becomes Base. A second shortcut from Shop to Shop keeps
            // Base, as Escape would otherwise lead from the shop to itself.
            if (ZLobbyModule.Instance is { } lobby && lobby.CurrentPageIndex == (int)page && before >= 0)
                lobby.CameFrom = before != (int)page ? ((ZLobbyModule.LobbyPage)before, part) : beforeThat; // Escape leads back there
        }
        finally
        {
            // Also runs when GoPage fails, so that the forcing ends with this change. The lobby is
            // looked up again because it may be gone after the wait.
            ZLobbyModule.Instance?.SetMoveToPageForcibly(nameof(UIShortcut), false);
        }
    }
}
