using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The hangar: one aircraft on the stage, and around it the page that chose it.</summary>
public sealed partial class UIHangarMainMenuWindow : UIGenericWindow, IDrag, IScroll
{
    /// <summary>Also a page's place in the template.</summary>
    public enum UIPageType
    {
        Home = 0,
        PurchaseCategory = 1,
        PurchaseContent = 2,
        Skin = 3,
    }

    /// <summary>A turn of the wheel as a share of the size.</summary>
    private const float ZoomStep = 0.05f;

    [FromTemplate] private readonly IUIHangarPageBase[] _uiPages = null!;
    [FromTemplate] private readonly UIButton _btnInfo1 = null!;

    /// <summary>The same on the other pages that leave the details to the window.</summary>
    [FromTemplate] private readonly UIButton[] _btnInfo2 = null!;

    /// <summary>Name and stars of what stands on the stage, for pages that have no title of their own.</summary>
    [FromTemplate] private readonly SceneObject _sign = null!;

    private PageTurns _turns = null!;
    private UIPageType _goal;

    /// <summary>The one that was chosen on the first page.</summary>
    public ZAircraftData? SelectedAircraft { get; set; }

    /// <summary>Goes with the scene, maybe before the window.</summary>
    private static UIModelHangar? Stage => UIModelHangar.HasInstance() ? UIModelHangar.Instance : null;

    private IUIHangarPageBase? Page => _turns.Index >= 0 ? _uiPages[_turns.Index] : null;

    public int GetPageType() => Math.Max(_turns.Index, 0);

    /// <summary>Not while an aircraft is on its way to the stage. What is asked for while a page turns comes after it.</summary>
    /// <param name="skipLeave">Whether the page that is seen goes at once.</param>
    public void MoveToPage(UIPageType uiPageType, bool skipLeave)
    {
        if (IsAircraftModelLoading && !_turns.IsChanging)
            return;
        if (skipLeave)
            _turns.Reset();
        _turns.MoveTo((int)uiPageType, again: true).Forget();
    }

    /// <summary>From the other pages to the first one. There is nothing behind that.</summary>
    public override Task GoBack()
    {
        if (_goal == UIPageType.Home)
            ZLobbyModule.AndroidQuitConfirmWindow();
        else
            MoveToPage(UIPageType.Home, false);
        return Task.CompletedTask;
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
        _turns = new PageTurns(_uiPages, lastTapCounts: true) { Turned = Face };
        foreach (UIButton info in _btnInfo2.Prepend(_btnInfo1))
            info.Click.Add(ButtonAircraftInfoOnClick);
    }

    protected override void OnWindowEnable()
    {
        RefreshSellableAircraft();
        RefreshAircraftInfo(); // nothing, until the first aircraft has been chosen
        _turns.Reset();
        EnterHome().Forget();
        Stage?.StartAutoRotate();
    }

    protected override void OnWindowDisable()
    {
        if (GameEventManager.HasInstance()) // a page that is left tells others, but not when the program ends
            Page?.LeaveWithWindow();
        RemoveAircraftModel();
        Stage?.StopAutoRotate();
    }

    protected override void OnFocus() => Page?.OnFocus();

    /// <summary>Camera and sign go with the page that comes.</summary>
    private void Face(int page)
    {
        _goal = (UIPageType)page;
        Stage?.LookDown(_uiPages[page].LookDown);
        _sign.SetActive(_goal is UIPageType.Home or UIPageType.Skin);
    }

    private async Task EnterHome()
    {
        await Wait.While(() => IsAircraftModelLoading, Disabled); // one that was still on its way when the hangar closed
        MoveToPage(UIPageType.Home, false);
    }

    private async Task ButtonAircraftInfoOnClick()
    {
        if (_performingAircraft is not { } aircraft)
            return;
        await UIWindowManager.Instance!.OpenWindow<UIHangarAircraftInfoWindow>(window => window.Assign(aircraft, PerformingSkin));
        Page?.OnAircraftInfoOpened();
    }
}
