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

    private async Task DoMoveToPage(int buttonIndex, bool preload, bool showFadeEffect)
    {
        if (ZLobbyModule.Instance is not { } lobby)
            return;
        try
        {
            if (ZUtility.RequestUIInteractable())
                await lobby.MoveToPage(buttonIndex, preload, showFadeEffect);
        }
        finally
        {
            // A refused move must not leave its tab lit: a lit one can't be tapped again.
            if (this.Exists() && lobby.CurrentPageIndex >= 0)
                _pageButtons[lobby.CurrentPageIndex].SetWithoutEvent(true);
        }
    }
}
