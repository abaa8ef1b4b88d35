using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The way into every flight. One of its parts is shown at a time, the menu first.</summary>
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

    private const string SceneName = "WarRoom001", HangarScene = "Hangar001";

    /// <summary>In the order of <see cref="UISubPageType"/>.</summary>
    [FromTemplate] private readonly IUIMissionPage[] _goMenus = null!;

    /// <summary>-1 when nobody asks for a part.</summary>
    public static int GetShortcutPage(bool clear) =>
        clear ? GameData.GetAndRemoveData(ZDefine.KEY_SHORTCUT_MISSION_PAGE, -1) : GameData.GetData(ZDefine.KEY_SHORTCUT_MISSION_PAGE, -1);

    public void EnterMenu(UISubPageType menuType)
    {
        for (int i = 0; i < _goMenus.Length; i++)
        {
            _goMenus[i].Object.SetActive(i == (int)menuType);
            if (i == (int)menuType)
                _goMenus[i].RefreshPage();
        }

        if (menuType == UISubPageType.Tryout)
            EnterTryout();
        else if (menuType == UISubPageType.PVP)
            EnterPVP().Forget(nameof(EnterPVP));
    }

    public bool IsGameObjectMenusActive(int gameObjectIndex) => gameObjectIndex < _goMenus.Length && _goMenus[gameObjectIndex].Object.ActiveSelf;

    public void EnterTryout() => OpenNextTryout().Forget(nameof(EnterTryout));

    /// <summary>Tries out any aircraft that the design data lends, without a reward.</summary>
    public void EnterTestingTryout(long stageTryoutID)
    {
        foreach (IUIMissionPage menu in _goMenus)
            menu.Object.SetActive(false);
        OpenTryout(stageTryoutID, isTestMode: true).Forget(nameof(EnterTestingTryout));
    }

    /// <summary>The coast on the table rests while something else is shown in its place.</summary>
    public static void ActivateScene(bool active)
    {
        foreach (SceneObject root in Scenes.Find(SceneName)?.Roots ?? [])
            if (root.Name == SceneName)
                root.SetActive(active);
    }

    protected override Task OnPreload()
    {
        Log.Info("UILobbyMissionPage, OnPreload");
        return GameTools.TryLoadScene(SceneName);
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

    /// <summary>Without the arena the menu is there again.</summary>
    private async Task EnterPVP()
    {
        if (!await UIPVPWindow.Open(fromMissionPage: true))
            EnterMenu(UISubPageType.Menu);
    }

    private async Task OpenNextTryout()
    {
        await ZClient.Instance!.GetPlayerUpdate();
        if (ZClient.Account?.TryoutIDs is [var next, ..])
        {
            await OpenTryout(next.ID, isTestMode: false);
            return;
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
            await UIWindowManager.Instance!.OpenWindow<UITryoutWindow>(ZDefine.WINDOW_TRYOUT, window => window.Assign(stageTryoutID, isTestMode));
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
            await lobby.FadeOut(); // nobody can do anything in the dark
        }
    }
}
