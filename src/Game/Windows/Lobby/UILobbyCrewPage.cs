/*
 * Opens the shop's window on entry, with IsOwnPage set through the callback, after a preload that
 * asks for the lobby's scene to be unloaded.
 */
using Zentor.Core;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The lobby's page for the shop.</summary>
public sealed class UILobbyCrewPage : IUILobbyPageBase
{
    protected override Task OnPreload()
    {
        Log.Info("UILobbyCrewPage, OnPreload");
        return GameTools.TryUnloadScene();
    }

    protected override async Task OnLoaded()
    {
        Log.Info("UILobbyCrewPage, OnLoaded");
        await UIWindowManager.Instance!.OpenWindow<UIMallWindow>(window => window.IsOwnPage = true);
    }
}
