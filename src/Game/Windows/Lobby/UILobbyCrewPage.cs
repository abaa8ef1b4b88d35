using Zentor.Core;

namespace Zentor.Game.Windows;

/// <summary>The shop.</summary>
public sealed class UILobbyCrewPage : IUILobbyPageBase
{
    protected override Task OnPreload()
    {
        Log.Info("UILobbyCrewPage, OnPreload");
        return GameTools.TryUnloadScene();
    }

    protected override Task OnLoaded()
    {
        Log.Info("UILobbyCrewPage, OnLoaded");
        return Task.CompletedTask;
    }
}
