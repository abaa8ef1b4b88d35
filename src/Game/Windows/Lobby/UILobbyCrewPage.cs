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
        if (await UIWindowManager.Instance!.OpenWindow<UIMallWindow>(window => window.IsOwnPage = true) is { } shop)
            await shop.Loading; // an offer that a shortcut names opens then; later it could open over the page that is tapped next
    }
}
