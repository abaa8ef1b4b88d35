/*
 * Loads the hangar's scene in the preload step, then makes it active and opens the hangar's main
 * menu once the page is entered.
 */
using Zentor.Core;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The lobby's page for the hangar: loads its scene and opens its window.</summary>
public sealed class UILobbyHangarPage : IUILobbyPageBase
{
    private const string SceneName = "Hangar001";

    protected override async Task OnPreload()
    {
        Log.Info("UILobbyHangarPage, OnPreload");
        await GameTools.TryLoadScene(SceneName);
    }

    protected override async Task OnLoaded()
    {
        Log.Info("UILobbyHangarPage, OnLoaded");
        // Relies on OnPreload having loaded the scene, and comes before the window opens over it.
        GameTools.TrySetSceneActive(SceneName);
        await UIWindowManager.Instance!.OpenWindow(ZDefine.WINDOW_HANGAR_MAIN_MENU);
    }

    protected override Task OnUnload()
    {
        Log.Info("UILobbyHangarPage, OnUnload");
        return Task.CompletedTask;
    }
}
