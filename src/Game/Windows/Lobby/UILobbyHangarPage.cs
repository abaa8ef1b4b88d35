using Zentor.Core;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The hangar's scene, with the hangar's window over it.</summary>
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
        GameTools.TrySetSceneActive(SceneName);
        await UIWindowManager.Instance!.OpenWindow(ZDefine.WINDOW_HANGAR_MAIN_MENU);
    }

    protected override Task OnUnload()
    {
        Log.Info("UILobbyHangarPage, OnUnload");
        return Task.CompletedTask;
    }
}
