using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The lobby's Mission page, which leads to all flights. One of its parts is shown at a time, beginning with the menu.</summary>
public sealed class UILobbyMissionPage : IUILobbyPageBase
{
    public enum UISubPageType
    {
        Menu,
        Campaign,
        Endless,
        Activity,
        Tryout,
        PVP,
    }

    private const string SceneName = "WarRoom001", HangarScene = "Hangar001",
        OpenerKey = ZDefine.WINDOW_DATA_KEY_ACTIVITY_MISSION_MENU_GAME_OBJECT;

    /// <summary>Windows that replace the menu, and the part that is shown after each.</summary>
    private static readonly Dictionary<string, UISubPageType> _after = new()
    {
        [ZDefine.WINDOW_CAMPAIGN] = UISubPageType.Campaign,
        [ZDefine.WINDOW_ACTIVITY] = UISubPageType.Menu,
        [ZDefine.WINDOW_ACTIVITY_WINDOW_SIMPLE_LEADERBOARD] = UISubPageType.Menu,
        [ZDefine.WINDOW_TRYOUT] = UISubPageType.Menu,
        [ZDefine.WINDOW_PVP] = UISubPageType.Menu,
    };

    /// <summary>Those of them that hide the war room.</summary>
    private static readonly string[] _covers = [ZDefine.WINDOW_CAMPAIGN, ZDefine.WINDOW_ACTIVITY_WINDOW_SIMPLE_LEADERBOARD];

    /// <summary>
    /// True while nothing is shown, because the servers are asked how the endless run opens, or the arena or a test flight comes in.
    /// </summary>
    private static bool _isEmptyYet;

    /// <summary>In the order of <see cref="UISubPageType"/>.</summary>
    [FromTemplate] private readonly IUIMissionPage[] _goMenus = null!;

    /// <summary>The part that was asked for; -1 for none.</summary>
    public static int GetShortcutPage(bool clear) =>
        clear ? GameData.GetAndRemoveData(ZDefine.KEY_SHORTCUT_MISSION_PAGE, -1) : GameData.GetData(ZDefine.KEY_SHORTCUT_MISSION_PAGE, -1);

    /// <summary>
    /// True from the end of a flight until the window from which it began covers the war room:
    /// the map of its chapter, the endless run, or the arena.
    /// </summary>
    public static bool LeadsBack =>
        (UISubPageType)GetShortcutPage(clear: false) is UISubPageType.Campaign or UISubPageType.Endless or UISubPageType.PVP
        || GameData.HasData(ZDefine.KEY_SHORTCUT_MISSION_GO_CAMPAIGN) || _isEmptyYet
        || UIWindowManager.Instance is { Opening: > 0 } windows
            && !Array.Exists(_covers, name => windows.FindWindow(name) is { IsFilling: false, Object.ActiveSelf: true });

    public void EnterMenu(UISubPageType menuType)
    {
        Activate(menuType == UISubPageType.Endless ? null : menuType);
        switch (menuType)
        {
            case UISubPageType.Endless: OpenEndless().Forget(); break;
            case UISubPageType.Activity: OpenActivities().Forget(); break;
            case UISubPageType.Tryout: EnterTryout(); break;
            case UISubPageType.PVP: OpenPVP().Forget(); break;
        }
    }

    /// <summary>Shows the menu again. Called by a window that has replaced it when the player closes it.</summary>
    public static void Return(UIGenericWindow window) => window.GetData<UILobbyMissionPage>(OpenerKey)?.EnterMenu(UISubPageType.Menu);

    public bool IsGameObjectMenusActive(int gameObjectIndex) =>
        gameObjectIndex < _goMenus.Length && _goMenus[gameObjectIndex].Object.ActiveSelf;

    public void EnterTryout() => OpenNextTryout().Forget();

    /// <summary>Starts a test flight with any lent aircraft, without a reward.</summary>
    public void EnterTestingTryout(long stageTryoutID)
    {
        foreach (IUIMissionPage menu in _goMenus)
            menu.Object.SetActive(false);
        OpenTryout(stageTryoutID, isTestMode: true).Forget();
    }

    protected override void OnAwake() => GameEventManager.RegisterEvent(EGameEvent.WINDOW_CLOSED, OnWindowClosed, this);

    protected override void OnDestroyed()
    {
        GameEventManager.UnregisterEvent(this);
        base.OnDestroyed();
    }

    protected override Task OnPreload()
    {
        Log.Info("UILobbyMissionPage, OnPreload");
        return Task.WhenAll(
            GameTools.TryLoadScene(SceneName), Object.GetBelow<UILobbyMissionMenuSubPage>(includeInactive: true)!.Prepare());
    }

    protected override Task OnLoaded()
    {
        Log.Info("UILobbyMissionPage, OnLoaded");
        GameTools.TrySetSceneActive(SceneName);
        return Task.CompletedTask;
    }

    protected override void OnShow()
    {
        Log.Info("UILobbyMissionPage, OnShow");
        var page = (UISubPageType)Math.Max(GetShortcutPage(clear: true), 0);
        if (page == UISubPageType.Campaign)
            GameData.SetData(ZDefine.KEY_SHORTCUT_MISSION_GO_CAMPAIGN, true);
        EnterMenu(page);
        GameData.SetData(ZDefine.KEY_GAME_STAGE_TRYOUT_ID, 0);
        GameData.SetData(ZDefine.KEY_TRYOUT_TEST_MODE, false);
    }

    protected override Task OnUnload()
    {
        Log.Info("UILobbyMissionPage, OnUnload");
        return Task.CompletedTask;
    }

    /// <summary>Shows the menu again when its window was closed in another way than by its own button.</summary>
    private void OnWindowClosed(GameEventArgs args)
    {
        if (IsShown && _after.TryGetValue(((ZentorEventWindowClosedArgs)args).WindowName, out UISubPageType menu))
            ComeBack(menu).Forget();
    }

    private bool IsEmpty =>
        IsShown && !_after.Keys.Any(name => UIWindowManager.Instance!.IsWindowOpened(name))
        && !new[] { UISubPageType.Menu, UISubPageType.Campaign, UISubPageType.Endless }.Any(menu => IsGameObjectMenusActive((int)menu));

    /// <summary>Shows a part after a window that may have loaded its own scene.</summary>
    private async Task ComeBack(UISubPageType menu)
    {
        await Wait.NextFrame(Destroyed); // the window counts as open until all handlers of the event have run
        if (!IsEmpty)
            return;
        await GameTools.TryLoadScene(SceneName);
        GameTools.TrySetSceneActive(SceneName);
        if (IsEmpty)
            EnterMenu(menu);
    }

    private Task OpenActivities() => OpenInstead(() => UIWindowManager.Instance!.OpenWindow<UIActivityWindow>(window => window.Refresh()));

    /// <summary>Opens the endless stage: the event's window when there is a leaderboard, otherwise this page's part.</summary>
    private async Task OpenEndless()
    {
        ZActivityData? run;
        _isEmptyYet = true;
        try
        {
            run = (await ZUtility.GetActivities(StageSubType.Unlimited)).FirstOrDefault();
        }
        finally
        {
            _isEmptyYet = false;
        }

        if (run is { LBActivityDesign: not null } race)
            await OpenInstead(() => UIActivityWindow.OpenDetails(race));
        else
            Activate(UISubPageType.Endless);
    }

    /// <summary>
    /// Opens the arena. Closing that changes the lobby's page, so the menu is shown again only when the arena doesn't open.
    /// </summary>
    private async Task OpenPVP()
    {
        bool isOpen;
        _isEmptyYet = true;
        try
        {
            isOpen = await UIPVPWindow.Open(fromMissionPage: true);
        }
        finally
        {
            _isEmptyYet = false;
        }

        if (!isOpen)
            EnterMenu(UISubPageType.Menu);
    }

    private void Activate(UISubPageType? menu)
    {
        for (int i = 0; i < _goMenus.Length; i++)
        {
            _goMenus[i].Object.SetActive(i == (int?)menu);
            if (i == (int?)menu)
                _goMenus[i].RefreshPage();
        }
    }

    /// <summary>Replaces the menu by a window. If the window doesn't open, the menu is shown again.</summary>
    private async Task OpenInstead<T>(Func<Task<T?>> open) where T : UIGenericWindow
    {
        T? window = null;
        try
        {
            window = await open();
            window?.SetData(OpenerKey, this);
        }
        finally
        {
            if (window == null)
                EnterMenu(UISubPageType.Menu);
        }
    }

    private async Task OpenNextTryout()
    {
        _isEmptyYet = true;
        try
        {
            await ZClient.Instance!.GetPlayerUpdate();
            if (ZClient.Account?.TryoutIDs is [var next, ..])
            {
                await OpenTryout(next.ID, isTestMode: false);
                return;
            }
        }
        finally
        {
            _isEmptyYet = false;
        }

        Log.Error("No enought tryout quota to execute, abort");
        EnterMenu(UISubPageType.Menu);
    }

    private async Task OpenTryout(long stageTryoutID, bool isTestMode)
    {
        ZLobbyModule lobby = ZLobbyModule.Instance!;
        await lobby.FadeIn();
        try
        {
            await GameTools.TryLoadScene(HangarScene);
            GameTools.TrySetSceneActive(HangarScene);
            await UIWindowManager.Instance!.OpenWindow<UITryoutWindow>(window => window.Assign(stageTryoutID, isTestMode));
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            await GameTools.TryLoadScene(SceneName);
            GameTools.TrySetSceneActive(SceneName);
            EnterMenu(UISubPageType.Menu);
            throw;
        }
        finally
        {
            await lobby.FadeOut(); // the screen must become bright again in any case
        }
    }
}
