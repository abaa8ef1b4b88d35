using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows.Lobby;

/// <summary>The row of tabs below the lobby, one for each page.</summary>
public sealed class UIPageButtonBar : IMonoSingleton<UIPageButtonBar>
{
    /// <summary>In the order of <see cref="ZLobbyModule.LobbyPage"/>.</summary>
    [FromTemplate] private readonly UIToggle[] _pageButtons = null!;

    private bool _ignoreMenuButtonCallback;

    /// <summary>Selects the page's tab and moves the lobby there.</summary>
    public Task GoPage(int index, bool preload, bool showFadeEffect)
    {
        _ignoreMenuButtonCallback = true;
        _pageButtons[index].IsOn = true;
        _ignoreMenuButtonCallback = false;
        return DoMoveToPage(index, preload, showFadeEffect);
    }

    protected override void Init()
    {
        for (int i = 0; i < _pageButtons.Length; i++)
        {
            int index = i;
            _pageButtons[i].Changed.Add(on =>
            {
                if (on && !_ignoreMenuButtonCallback)
                    DoMoveToPage(index, preload: true, showFadeEffect: true).Forget($"move to page {index}");
            });
        }
    }

    private static Task DoMoveToPage(int buttonIndex, bool preload, bool showFadeEffect) =>
        ZUtility.RequestUIInteractable() && ZLobbyModule.Instance is { } lobby ? lobby.MoveToPage(buttonIndex, preload, showFadeEffect) : Task.CompletedTask;
}
