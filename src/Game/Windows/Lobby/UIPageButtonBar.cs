using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// The tabs of the lobby's pages. A tap during a change of pages or a request is remembered: its tab is highlighted at once, and the page
/// follows.
/// </summary>
public sealed class UIPageButtonBar : IMonoSingleton<UIPageButtonBar>
{
    /// <summary>Seconds in which players see that the lobby has come to rest.</summary>
    private const double Notice = 1.5;

    /// <summary>In the order of <see cref="ZLobbyModule.LobbyPage"/>.</summary>
    [FromTemplate] private readonly UIToggle[] _pageButtons = null!;

    private bool _ignoreMenuButtonCallback;

    /// <summary>Index of the page that was tapped but isn't shown yet; -1 for none.</summary>
    private int _wanted = -1;

    /// <summary>Where the last button was before the lobby came, often a flight's. The mouse may have moved on to a tab.</summary>
    private Vector2 _lastButton;

    /// <summary>The lobby has only just come to rest, and nobody has pressed anywhere else.</summary>
    private bool _isNew = true;

    private double _atRest; // real time since when

    /// <summary>True where the last button was before the lobby came. Who clicks there may not have moved the mouse since.</summary>
    public bool IsLastPlace(Vector2 place) => Vector2.Distance(place, _lastButton) < Pointers.DragThreshold;

    /// <summary>Highlights the tab and opens the page.</summary>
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

        _lastButton = Pointers.LastGoal;
        Pointers.AnyDown += OnAnyDown;
    }

    protected override void Finish() => Pointers.AnyDown -= OnAnyDown;

    protected override void OnUpdate()
    {
        if (ZLobbyModule.Instance is not { CurrentPageIndex: >= 0, IsCovered: false, IsBusy: false })
            _atRest = Time.RealNow;
        _isNew &= Time.RealNow < _atRest + Notice;
        if (_wanted < 0 || ZLobbyModule.Instance is not { CurrentPageIndex: >= 0, IsBusy: false } lobby
            || ZMonitor.Exist(ZDefine.LOCKER_KEY_UI_INTERACTABLE))
        {
            return;
        }

        int page = _wanted;
        _wanted = -1;
        if ((page != lobby.CurrentPageIndex || lobby.IsPageCovered) && IsWithinReach(_pageButtons[page]))
            DoMoveToPage(page, preload: true, showFadeEffect: true).Forget($"move to page {page}");
        else
            _pageButtons[lobby.CurrentPageIndex].SetWithoutEvent(true);
    }

    /// <summary>False when a window has opened over the tab meanwhile.</summary>
    private static bool IsWithinReach(UIToggle tab)
    {
        Vector3 middle = tab.Rect.ToWorld(new Vector3(tab.Rect.Area.Centre, 0));
        return tab.IsInteractable
            && Pointers.ReceiverOf<IPointerClick>(Interface.Hit(new Vector2(middle.X, middle.Y))?.Object) == tab.Object;
    }

    /// <summary>
    /// Handles taps that the tabs don't get: during a change of pages a mask covers them, and the highlighted tab raises no event.
    /// Keeps others from them: whoever can't wait clicks on and on where a flight's last button was.
    /// </summary>
    private void OnAnyDown(PointerEvent pointer)
    {
        _isNew &= IsLastPlace(pointer.Position);
        if (pointer.IsLeftover || ZLobbyModule.Instance is not { IsCovered: false, IsBetweenNews: false } lobby
            || Array.FindIndex(_pageButtons, tab => tab.Rect.Contains(pointer.Position)) is not (>= 0 and var index))
        {
            return;
        }

        if (_isNew && (lobby.HoldsPointer || IsWithinReach(_pageButtons[index])))
        {
            pointer.IsLeftover = true;
            pointer.PreventClick();
            return;
        }

        if (!lobby.HoldsPointer && !(index == lobby.CurrentPageIndex && lobby.IsPageCovered && IsWithinReach(_pageButtons[index])))
            return;
        _wanted = index;
        _pageButtons[index].SetWithoutEvent(true);
        if (UIWindowManager.Instance?.FrontWindow is not { Type: WindowTypes.Outer }) // such a window covers the tabs
            AudioManager.PlaySound("tab"); // the tab itself gets no click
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
            // A refused change must not leave the other tab highlighted, because a highlighted tab can't be tapped.
            if (this.Exists() && (_wanted >= 0 ? _wanted : lobby.CurrentPageIndex) is >= 0 and var lit)
                _pageButtons[lit].SetWithoutEvent(true);
        }
    }
}
