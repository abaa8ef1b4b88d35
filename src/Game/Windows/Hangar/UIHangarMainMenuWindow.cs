using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The hangar: one aircraft in its scene, and the page that has selected it.</summary>
public sealed partial class UIHangarMainMenuWindow : UIGenericWindow, IDrag, IScroll
{
    /// <summary>Index of a page in the template.</summary>
    public enum UIPageType
    {
        Home = 0,
        PurchaseCategory = 1,
        PurchaseContent = 2,
        Skin = 3,
    }

    /// <summary>Key in the game data for the page with which the hangar opens next time, when the player comes back to it.</summary>
    public const string FirstPageKey = "Hangar.FirstPage";

    /// <summary>Change of the scale for one step of the wheel.</summary>
    private const float ZoomStep = 0.05f;

    [FromTemplate] private readonly IUIHangarPageBase[] _uiPages = null!;
    [FromTemplate] private readonly UIButton _btnInfo1 = null!;

    /// <summary>The buttons for details on the other pages.</summary>
    [FromTemplate] private readonly UIButton[] _btnInfo2 = null!;

    /// <summary>Name and stars of the aircraft, for pages without a title of their own.</summary>
    [FromTemplate] private readonly CanvasGroup _sign = null!;

    private PageTurns _turns = null!;
    private UIPageType _goal;

    /// <summary>The aircraft that was selected on the first page.</summary>
    public ZAircraftData? SelectedAircraft { get; set; }

    public override bool IsPage => true;

    /// <summary>The model's scene. It can be unloaded before the window.</summary>
    private static UIModelHangar? Stage => UIModelHangar.HasInstance() ? UIModelHangar.Instance : null;

    private IUIHangarPageBase? Page => _turns.Index >= 0 ? _uiPages[_turns.Index] : null;

    public int GetPageType() => Math.Max(_turns.Index, 0);

    /// <summary>Opens a page. Does nothing while a model is loading. A request during a change of pages runs after it.</summary>
    /// <param name="skipLeave">True to hide the current page without an animation.</param>
    public void MoveToPage(UIPageType uiPageType, bool skipLeave)
    {
        if (IsAircraftModelLoading && !_turns.IsChanging)
            return;
        if (skipLeave)
            _turns.Reset();
        _turns.MoveTo((int)uiPageType, again: true).Forget();
    }

    /// <summary>Goes back to the first page, and from there out of the hangar.</summary>
    public override Task GoBack()
    {
        if (_goal == UIPageType.Home)
        {
            ZLobbyModule.LeavePage();
            return Task.CompletedTask;
        }

        MoveToPage(UIPageType.Home, false);
        return Stepped;
    }

    public void OnDrag(PointerEvent pointer) => Stage?.ManualRotate(pointer.Delta.X, pointer.Delta.Y);

    public void OnScroll(PointerEvent pointer) => Stage?.ManualZoomIn(pointer.Scroll.Y * -ZoomStep);

    public void ResetAircraftCamera()
    {
        Stage?.ResetCamAniRootRotate();
        Stage?.ResetCamAniRootScale();
    }

    public void ChangeAutoRotateIdleTime(float idleTime) => Stage?.ChangeAutoRotateIdleTime(idleTime);

    protected override void OnWindowAwake()
    {
        _turns = new PageTurns(_uiPages) { Turned = Face };
        foreach (UIButton info in _btnInfo2.Prepend(_btnInfo1))
            info.Click.Add(ButtonAircraftInfoOnClick);
    }

    protected override void OnWindowEnable()
    {
        RefreshSellableAircraft();
        RefreshAircraftInfo(); // does nothing before the first aircraft was selected
        _turns.Reset();
        EnterFirst().Forget();
        Stage?.StartAutoRotate();
    }

    protected override void OnWindowDisable()
    {
        if (GameEventManager.HasInstance()) // a page that is left sends events, which isn't possible when the program ends
            Page?.LeaveWithWindow();
        RemoveAircraftModel();
        Stage?.StopAutoRotate();
    }

    protected override void OnFocus() => Page?.OnFocus();

    /// <summary>Sets camera and title for a page.</summary>
    private void Face(int page)
    {
        _goal = (UIPageType)page;
        Stage?.LookDown(_uiPages[page].LookDown);
        bool named = _goal is UIPageType.Home or UIPageType.Skin;
        if (named)
            _sign.Object.SetActive(true);
        Tween.KillAll(_sign);
        // Not at once, because its shade would leave a flash of sky.
        _sign.FadeTo(named ? 1 : 0, UIPageBase.LeaveSeconds).Unscaled().OnComplete(() => _sign.Object.SetActive(named));
    }

    private async Task EnterFirst()
    {
        var first = (UIPageType)GameData.GetAndRemoveData(FirstPageKey, (int)UIPageType.Home);
        await Wait.While(() => IsAircraftModelLoading, Disabled); // a model may still be loading from the last time
        MoveToPage(first, false);
    }

    private async Task ButtonAircraftInfoOnClick()
    {
        if (_performingAircraft is not { } aircraft)
            return;
        long skin = PerformingSkin; // read now: while the window loads another aircraft can come
        await UIWindowManager.Instance!.OpenWindow<UIHangarAircraftInfoWindow>(window => window.Assign(aircraft, skin));
        Page?.OnAircraftInfoOpened();
    }
}
