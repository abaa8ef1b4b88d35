using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The lobby: its five pages, the changes between them, and the masks that cover the screen or block touches meanwhile.</summary>
public sealed partial class ZLobbyModule : Module
{
    private const long LoadingText = 810001038;

    public enum LobbyPage
    {
        Hangar,
        Base,
        Carrier,
        Mission,
        Shop,
    }

    private static readonly Colour _COLOR_BLACK = new(0, 0, 0);
    private static readonly Colour _COLOR_WHITE = new(0, 0, 0, 0); // transparent, despite its name

    private readonly List<object> _forciblyObjList = [];
    private readonly Timer maskTimer = Timer.Manager.CreateTimer();

    [FromTemplate] private readonly UIPageController _lobbyPageController = null!;
    [FromTemplate(Optional = true)] private readonly IEffectHandler[] _uiEffects = [];
    [FromTemplate] private readonly UIImage _maskInner = null!;
    [FromTemplate] private readonly SceneObject _maskOuter = null!;

    /// <summary>The wheel on that mask.</summary>
    [FromTemplate(Optional = true)] private readonly SceneObject? _waiting = null;

    [FromTemplate] private readonly LobbyPage _defaultInitPageIndex = LobbyPage.Hangar;

    /// <summary>Milliseconds that a fade takes.</summary>
    [FromTemplate] private readonly int _pageChangingPeriod = 200;

    [FromTemplate] private readonly SceneObject _goLoadingMask = null!;
    [FromTemplate] private readonly UIText _textLoading = null!;
    [FromTemplate] private readonly SceneObject _goGachaOpeningRoot = null!;
    [FromTemplate] private readonly SceneObject _goGachaMask = null!;
    [FromTemplate] private readonly UIImage _imageGachaMask = null!;
    [FromTemplate] private readonly CanvasGroup _cgMainPanel = null!;

    /// <summary>Background of the dimmed bars, so that the page doesn't shine through.</summary>
    [FromTemplate(Optional = true)] private readonly SceneObject? _barShadows = null;

    [FromTemplate] private readonly SceneObject _blockMask = null!;
    [FromTemplate] private readonly SceneObject _goFullScreen = null!;

    private bool _countsSpots;
    private Tween? _tweenGacha;
    private int spotCount;
    private bool _zoomInPlaying;
    private int _zoomInDoneCount;

    public static ZLobbyModule? Instance { get; private set; }

    /// <summary>Index of the current page; -1 before the first one.</summary>
    public int CurrentPageIndex => _lobbyPageController.CurrentPageIndex;

    /// <summary>True while a page or window is opening, or a request runs. It lasts only a moment.</summary>
    public bool HoldsPointer =>
        !IsAsking && (_blockMask.ActiveSelf || _maskOuter.ActiveSelf
            || NetworkConnecting.HasInstance() && NetworkConnecting.Instance!.Object.ActiveSelf);

    /// <summary>The same, and also while a question or a film covers the lobby.</summary>
    public bool IsBusy =>
        HoldsPointer || IsAsking || _goLoadingMask.ActiveSelf
        || _goGachaMask.ActiveSelf || VideoManager.IsPlaying || OrreryAdsHelper.isShowing;

    /// <summary>True while the loading picture lies over the lobby.</summary>
    internal bool IsCovered => ModuleManager.Module == this && ModuleManager.Instance!.Loading;

    /// <summary>True when a window covers the current page. The page's tab then leads back to it.</summary>
    public bool IsPageCovered => _forciblyObjList.Count > 0;

    /// <summary>Parent of all pages, without the bars.</summary>
    public SceneObject Pages => _lobbyPageController.Object;

    /// <summary>Parent of the animation for opened parcels.</summary>
    public SceneObject GachaOpeningRoot => _goGachaOpeningRoot;

    /// <param name="preload">True to load the page while the previous one is being left.</param>
    public async Task MoveToPage(int pageIndex, bool preload, bool showFadeEffect)
    {
        ShowBlockMask(0.5f);
        if (_forciblyObjList.Count == 0 && !_lobbyPageController.CheckCanChangePage(pageIndex))
            return;
        if (UIWindowManager.Instance is { } windows && !await windows.MayLeave())
            return;
        _forciblyObjList.Clear();
        CameFrom = null;
        int last = CurrentPageIndex;
        bool covered = _maskOuter.ActiveSelf;
        _maskOuter.SetActive(true); // windows that the page opens must not meet windows that the player opens meanwhile
        if (showFadeEffect)
            await FadeIn();
        try
        {
            Task loaded = preload ? _lobbyPageController.LoadPage(pageIndex) : Task.CompletedTask;
            await _lobbyPageController.LeavePage(_lobbyPageController.CurrentPageIndex == pageIndex);
            await loaded;
            QVAnalytics.LogScreenChange((QVAnalytics.ScreenType)pageIndex);
            await _lobbyPageController.EnterPage(pageIndex);
            if (showFadeEffect)
                await WaitForWindow(pageIndex); // a shortcut leads on to one, and the page would flash up before it
        }
        catch (Exception error) when (error is not OperationCanceledException && last >= 0 && last != pageIndex)
        {
            // Shows the previous page again, so that the lobby isn't empty.
            await _lobbyPageController.LoadPage(last);
            await _lobbyPageController.EnterPage(last);
            throw;
        }
        finally
        {
            if (showFadeEffect)
                await FadeOut(); // also after an error, or the screen would stay dark
            else
                _maskOuter.SetActive(covered);
        }

        await Wait.While(() => _zoomInPlaying, Destroyed);
        new ZentorEventUILobbyPageChangedArgs(pageIndex).SendEvent();
    }

    /// <summary>Makes a change while the screen is dark. It becomes bright again also after an error.</summary>
    public async Task InTheDark(Func<Task> change)
    {
        await FadeIn();
        try
        {
            await change();
        }
        finally
        {
            await FadeOut();
        }
    }

    /// <summary>Closes a window that has its own scene while the screen is dark. Does nothing while the lobby is busy.</summary>
    public static Task CloseInTheDark(UIGenericWindow window) =>
        ZUtility.RequestUIInteractable() && Instance is { } lobby ? lobby.InTheDark(window.Close) : Task.CompletedTask;

    public async Task FadeIn()
    {
        _maskOuter.SetActive(true);
        await Fade(_COLOR_BLACK);
    }

    public async Task FadeOut()
    {
        _waiting?.SetActive(false); // what was waited for is there
        await Fade(_COLOR_WHITE);
        _maskOuter.SetActive(false);
        _waiting?.SetActive(true);
    }

    /// <summary>Blocks all touches for some seconds, and until a window that begins to open meanwhile is there.</summary>
    public void ShowBlockMask(float duration)
    {
        int opening = UIWindowManager.Instance?.Opening ?? 0;
        SetBlockMask(true);
        maskTimer.StartTimer(duration, false, (_, _) => SetBlockMask(UIWindowManager.Instance?.Opening > opening));
    }

    public void SetBlockMask(bool isEnable) => _blockMask.SetActive(isEnable);

    public void ActivateLoadingMask(bool active)
    {
        _goLoadingMask.SetActive(active);
        if (active && !_countsSpots)
            UpdateLoadingText().Forget();
    }

    public async Task ActivateGachaMask(bool active, bool skipTween)
    {
        _tweenGacha?.Kill(); // first, as a call that still removes the mask ends with this
        _goGachaMask.SetActive(true);
        _imageGachaMask.Alpha = active ? 0 : 1;
        _tweenGacha = _imageGachaMask.FadeTo(active ? 1 : 0, skipTween ? 0 : 1).Unscaled();
        await _tweenGacha.Task;
        if (!active)
            _goGachaMask.SetActive(false);
    }

    /// <summary>Removes the mask of the parcels' animation when the next window has opened, or fails to.</summary>
    public async Task<T> OutOfTheLight<T>(Task<T> shown, string window)
    {
        await Wait.Until(() => shown.IsCompleted || UIWindowManager.Instance!.IsWindowOpened(window), Destroyed);
        if (_goGachaMask.ActiveSelf)
            ActivateGachaMask(false, skipTween: false).Forget();
        return await shown;
    }

    /// <summary>Dims the main panel while the letters are open.</summary>
    public void ActivateMailPanel(bool active)
    {
        _cgMainPanel.Alpha = active ? 1 : 0.5f;
        _cgMainPanel.Interactable = active;
        _barShadows?.SetActive(!active);
    }

    /// <summary>The bars above and below the pages.</summary>
    public IEnumerable<SceneObject> Bars => _barShadows == null ? [_cgMainPanel.Object] : [_barShadows, _cgMainPanel.Object];

    public void ActivateFullScreen(bool active) => _goFullScreen.SetActive(active);

    /// <summary>
    /// Lets a change to the current page take place, too, while one of these objects needs it: a window that covers the page.
    /// </summary>
    public void SetMoveToPageForcibly(object obj, bool active)
    {
        if (!active)
            _forciblyObjList.Remove(obj);
        else if (!_forciblyObjList.Contains(obj))
            _forciblyObjList.Add(obj);
    }

    public void UIZoomIn()
    {
        _zoomInDoneCount = 0;
        _zoomInPlaying = _uiEffects.Length > 0; // without an effect there would be no event for its end
        foreach (IEffectHandler effect in _uiEffects)
            effect.OnShow();
    }

    [BoundInTemplate]
    public void UIZoomInOnFinished()
    {
        if (++_zoomInDoneCount == _uiEffects.Length)
            _zoomInPlaying = false;
    }

    public void UIZoomOut()
    {
        foreach (IEffectHandler effect in _uiEffects)
            effect.OnHide();
    }

    private static bool IsAsking => MessageBox.HasInstance() && MessageBox.Instance!.Object.ActiveSelf;

    protected override void OnCreated() => Instance = this;

    protected override void OnEnabled()
    {
        ActivateFullScreen(true);
        ActivateLoadingMask(false);
        SetBlockMask(false);
        UpdateManager.Add(this);
    }

    protected override void OnDisabled() => UpdateManager.Remove(this);

    protected override void OnDestroyed()
    {
        Instance = null;
        Timer? timer = maskTimer;
        Timer.Manager.DestroyTimer(ref timer);
    }

    private async Task Fade(Colour colour)
    {
        float seconds = _pageChangingPeriod / 1000f;
        Tween.KillAll(_maskInner);
        _maskInner.ColourTo(colour, seconds);
        await Wait.Seconds(seconds, Destroyed);
    }

    /// <summary>Animates the text while the mask is shown.</summary>
    private async Task UpdateLoadingText()
    {
        _countsSpots = true;
        for (; _goLoadingMask.ActiveSelf; await Wait.Seconds(0.4, Destroyed))
        {
            spotCount = (spotCount + 1) % 4;
            _textLoading.Text = $"{LocalizationManager.Get(LoadingText).TrimEnd('.', '…')} {new string('.', spotCount)}";
        }

        _countsSpots = false;
    }
}
