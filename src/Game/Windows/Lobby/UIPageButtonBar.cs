using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>
/// The row of tabs below the lobby, one for each page. No tap on them is lost: one that comes while another page is on its
/// way, or while a request runs, lights its tab at once, and the page follows.
/// </summary>
public sealed class UIPageButtonBar : IMonoSingleton<UIPageButtonBar>
{
    /// <summary>In the order of <see cref="ZLobbyModule.LobbyPage"/>.</summary>
    [FromTemplate] private readonly UIToggle[] _pageButtons = null!;

    private bool _ignoreMenuButtonCallback;

    /// <summary>The page that the player wants to see and doesn't yet; -1 for none.</summary>
    private int _wanted = -1;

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
                    _wanted = index;
            });
        }

        Pointers.AnyDown += OnAnyDown;
    }

    protected override void Finish() => Pointers.AnyDown -= OnAnyDown;

    protected override void OnUpdate()
    {
        if (_wanted < 0 || ZLobbyModule.Instance is not { CurrentPageIndex: >= 0, IsBusy: false } lobby || ZMonitor.Exist(ZDefine.LOCKER_KEY_UI_INTERACTABLE))
            return;
        int page = _wanted;
        _wanted = -1;
        if ((page != lobby.CurrentPageIndex || lobby.IsPageCovered) && IsWithinReach(_pageButtons[page]))
            DoMoveToPage(page, preload: true, showFadeEffect: true).Forget($"move to page {page}");
        else
            _pageButtons[lobby.CurrentPageIndex].SetWithoutEvent(true);
    }

    /// <summary>Not when a window has come up over it meanwhile: that is what the player looks at now.</summary>
    private static bool IsWithinReach(UIToggle tab)
    {
        Vector3 middle = tab.Rect.ToWorld(new Vector3(tab.Rect.Area.Centre, 0));
        return tab.IsInteractable && Pointers.ReceiverOf<IPointerClick>(Interface.Hit(new Vector2(middle.X, middle.Y))?.Object) == tab.Object;
    }

    /// <summary>Of this one the tabs don't hear: masks that hold the pointer lie over them, and the lit one never changes.</summary>
    private void OnAnyDown(PointerEvent pointer)
    {
        if (ZLobbyModule.Instance is not { } lobby || Array.FindIndex(_pageButtons, tab => tab.Rect.Contains(pointer.Position)) is not (>= 0 and var index))
            return;
        if (!lobby.HoldsPointer && !(index == lobby.CurrentPageIndex && lobby.IsPageCovered && IsWithinReach(_pageButtons[index])))
            return;
        _wanted = index;
        _pageButtons[index].SetWithoutEvent(true);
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
            if (this.Exists() && (_wanted >= 0 ? _wanted : lobby.CurrentPageIndex) is >= 0 and var lit)
                _pageButtons[lit].SetWithoutEvent(true);
        }
    }
}
