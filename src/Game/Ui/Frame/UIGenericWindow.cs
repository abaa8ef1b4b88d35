using System.Numerics;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Windows;

namespace Zentor.Game.Ui;

/// <summary>
/// Base of all windows. The template is named like the window and marks the part that moves with <c>set="_content"</c>. The hooks run in
/// this order: awake, enable, the opener's fill action, opening, opened, focus; data emptied, closing, disable, closed. A closed window
/// stays loaded for the next time.
/// </summary>
public abstract class UIGenericWindow : Component
{
    /// <summary>
    /// How often a window may change the light in a second: more is a danger to players with photosensitive epilepsy. Coming and going
    /// change it twice each with their animations, and once without.
    /// </summary>
    private const int MostChanges = 6;

    [FromTemplate] private readonly bool _preventCloseOnPartialCloseAll = false;
    [FromTemplate] private readonly WindowTypes _type = WindowTypes.Inner;
    [FromTemplate] private readonly WindowOpenTypes _openType = WindowOpenTypes.ZoomIn;
    [FromTemplate] private readonly float _openDuration = 0.3f;
    [FromTemplate] private readonly WindowCloseTypes _closeType = WindowCloseTypes.ZoomOut;
    [FromTemplate] private readonly float _closeDuration = 0.3f;

    /// <summary>
    /// True for windows that cover a page of the lobby. The page's own tab then closes the window, although the page is the current one.
    /// </summary>
    [FromTemplate] private readonly bool _forcesPageMoves = false;

    /// <summary>True when nothing shows through the open window: the page and the windows below aren't drawn then.</summary>
    [FromTemplate] private readonly bool _fillsScreen = false;

    /// <summary>The part that fades. Null for the whole window.</summary>
    [FromTemplate(Optional = true)] private readonly RectTransform? _frame = null;

    /// <summary>The part that moves and grows. At rest it is where the template puts it.</summary>
    [FromTemplate] private readonly RectTransform _content = null!;

    /// <summary>Sound that plays when it opens; empty for none.</summary>
    [FromTemplate] private readonly string _openSound = "panel-open";

    private CanvasGroup? _frameCG;
    private CanvasGroup? _contentCG;
    private SceneObject? _lid;
    private bool _opening;
    private bool _closing;
    private bool _closeAsked;
    private readonly List<double> _changes = []; // when it changed the light in the last second
    private UserData? _data;
    private Vector2 _rest;
    private Vector3 _cachedContentScale = Vector3.One;
    private float _cachedContentAlpha;
    private int _filling;

    /// <summary>Name of the window and of its template.</summary>
    public virtual string WindowName => Object.Name;

    public WindowTypes Type => _type;

    public bool Performing => _opening || _closing;

    /// <summary>True for a window that is a page of the lobby itself, and not something that the player has opened there.</summary>
    public virtual bool IsPage => false;

    /// <summary>True while the player is on the way to a flight here. The tutorial calls nobody back from there.</summary>
    public virtual bool LeadsToFlight => false;

    /// <summary>
    /// Stays open when <see cref="UIWindowManager.CloseAllWindows"/> spares the windows that belong to a scene. True for all that cover
    /// a page: whoever closes the profile, the settings or the newspaper is back where they opened it.
    /// </summary>
    public bool PreventCloseOnPartialCloseAll => _preventCloseOnPartialCloseAll;

    /// <summary>True when the window below gets <see cref="OnFocus"/> after this one has closed.</summary>
    public bool InvokeOnFocus { get; set; }

    /// <summary>Values that other code hands to the window. Each close empties them.</summary>
    public UserData Data
    {
        get
        {
            _data ??= new UserData();
            _data.onDataChanged ??= OnDataChanged; // emptying the data removes the handler
            return _data;
        }
    }

    internal bool Closing => _closing || _closeAsked;

    /// <summary>True for a closed window that has come and gone so often that it couldn't do so once more.</summary>
    internal virtual bool IsResting => !OpensAtOnce && !Object.ActiveSelf && CountChanges() > MostChanges - 2;

    /// <summary>True when it is there without an animation: most such windows open while the screen is dark.</summary>
    internal bool OpensAtOnce => _openType == WindowOpenTypes.None;

    /// <summary>True while the window is active but still invisible.</summary>
    internal bool IsFilling => _filling > 0;

    private CanvasGroup FrameGroup => _frameCG ??= (_frame?.Object ?? Object).GetOrAdd<CanvasGroup>();

    private CanvasGroup ContentGroup => _contentCG ??= _content.Object.GetOrAdd<CanvasGroup>();

    public void SetData(string key, object? data) => Data.SetData(key, data);

    public object? GetData(string key) => Data.GetData(key);

    public T? GetData<T>(string key) => Data.GetData<T>(key, forceConvert: true);

    internal void Focus() => OnFocus();

    /// <summary>Called by <see cref="UIWindowManager"/>. Other code opens windows by name there.</summary>
    public async Task Open()
    {
        if (_opening)
            return;
        await Wait.While(() => Performing, Destroyed);
        await PlayOpen();
    }

    /// <summary>Called by <see cref="UIWindowManager"/>. A second call during the close returns at once.</summary>
    public async Task DoClose()
    {
        Data.ResetData();
        if (Closing)
            return;
        _closeAsked = true;
        try
        {
            Cover(true);
            await Wait.While(() => Performing, Destroyed);
            await PlayClose();
        }
        finally
        {
            _closeAsked = false;
            Cover(false);
        }
    }

    [BoundInTemplate]
    public Task Close() => UIWindowManager.Instance is { } manager ? manager.CloseWindow(WindowName) : DoClose();

    /// <summary>Called for Escape while this is the top window. Closes it, unless the window overrides that.</summary>
    /// <returns>A completed task from a window that stays as it is: the key is silent then.</returns>
    public virtual Task GoBack() => Close();

    /// <summary>What <see cref="GoBack"/> returns after a step back within the window. It isn't completed yet, so the key sounds.</summary>
    internal static Task Stepped => Wait.NextFrame();

    /// <summary>Does what the key does, with the sound of the window's own button.</summary>
    public Task PressEscape()
    {
        Task back = GoBack();
        if (!back.IsCompleted || !IsRunning)
            AudioManager.PlaySound("panel-close");
        return back;
    }

    /// <summary>Called before the lobby changes its page, which closes the window. False keeps the player here.</summary>
    public virtual Task<bool> MayLeave() => Task.FromResult(true);

    public void ActiveFrameCanvasGroup(bool active) => FrameGroup.Alpha = active ? 1 : 0;

    public void ActiveContentCanvasGroup(bool active) => ContentGroup.Alpha = active ? 1 : 0;

    /// <summary>
    /// Activates the window at its full size but invisible, so that the code that fills it can measure texts and lists. Calls can overlap.
    /// </summary>
    public void PrepareContentScale()
    {
        bool isFilling = _filling++ > 0;
        Object.SetActive(true);
        if (isFilling)
            return;
        _cachedContentScale = _content.LocalScale;
        _cachedContentAlpha = ContentGroup.Alpha;
        ContentGroup.Alpha = 0;
        _content.LocalScale = Vector3.One;
    }

    public void RestoreContentScale()
    {
        if (--_filling > 0)
            return;
        ContentGroup.Alpha = _cachedContentAlpha;
        _content.LocalScale = _cachedContentScale;
        Outlook.WakeLast();
    }

    protected sealed override void OnCreated()
    {
        _rest = _content.AnchoredPosition;
        OnWindowAwake();
    }

    protected sealed override void OnEnabled()
    {
        AudioManager.PlaySound(_openSound);
        if (_forcesPageMoves)
            ZLobbyModule.Instance?.SetMoveToPageForcibly(this, true);
        OnWindowEnable();
    }

    protected sealed override void OnDisabled()
    {
        if (_forcesPageMoves)
            ZLobbyModule.Instance?.SetMoveToPageForcibly(this, false);
        OnWindowDisable();
    }

    protected sealed override void OnDestroyed() => OnWindowDestroy();

    protected virtual void OnWindowAwake() { }

    protected virtual void OnWindowEnable() { }

    protected virtual void OnWindowDisable() { }

    protected virtual void OnWindowDestroy() { }

    protected virtual void OnOpening() { }

    protected virtual void OnClosing() { }

    protected virtual void OnOpened() { }

    /// <summary>Called after the close, when the window below has the focus already.</summary>
    protected virtual void OnClosed() { }

    protected virtual void OnDataChanged(string key, object? oldData, object? newData) { }

    /// <summary>Called when this becomes the top window: after its own opening, or when the one above has closed.</summary>
    protected virtual void OnFocus() { }

    private async Task PlayOpen()
    {
        Object.SetActive(true); // a close that has just ended may have hidden it
        _opening = true;
        try
        {
            OnOpening();
            if (_openType == WindowOpenTypes.None && _frame == null)
                ActiveFrameCanvasGroup(true); // no animation fades it in
            Vector2 size = _content.Size;
            _content.AnchoredPosition = _rest + _openType switch
            {
                WindowOpenTypes.FromRight => new Vector2(size.X, 0),
                WindowOpenTypes.FromLeft => new Vector2(-size.X, 0),
                WindowOpenTypes.FromUp => new Vector2(0, size.Y),
                WindowOpenTypes.FromDown => new Vector2(0, -size.Y),
                _ => Vector2.Zero,
            };
            _content.LocalScale = _openType == WindowOpenTypes.ZoomIn ? Vector3.Zero : Vector3.One;
            await Play(_rest, 1, OpensAtOnce ? null : 1, InTime(OpensAtOnce ? 0 : _openDuration));
        }
        finally
        {
            _opening = false;
        }

        if (_fillsScreen)
            UIWindowManager.Instance?.HideBelow(this);
        OnOpened();
        new ZentorEventWindowOpenedArgs(WindowName).SendEvent();
    }

    private async Task PlayClose()
    {
        _closing = true;
        Outlook.WakeLast();
        UIWindowManager.Instance?.ShowBelow(this);
        try
        {
            OnClosing();
        }
        finally // closes also when the hook throws
        {
            try
            {
                Vector2 size = _content.Size;
                Vector2 end = _rest + _closeType switch
                {
                    WindowCloseTypes.ToRight => new Vector2(size.X, 0),
                    WindowCloseTypes.ToLeft => new Vector2(-size.X, 0),
                    WindowCloseTypes.ToUp => new Vector2(0, size.Y),
                    WindowCloseTypes.ToDown => new Vector2(0, -size.Y),
                    _ => Vector2.Zero,
                };
                _content.AnchoredPosition = _rest;
                _content.LocalScale = Vector3.One;
                ContentGroup.Alpha = 1;
                bool isAtOnce = _closeType == WindowCloseTypes.None;
                await Play(end, _closeType == WindowCloseTypes.ZoomOut ? 0 : 1, isAtOnce ? null : 0, InTime(isAtOnce ? 0 : _closeDuration));
            }
            finally
            {
                _closing = false;
            }

            new ZentorEventWindowClosedArgs(WindowName, InvokeOnFocus).SendEvent();
            Object.SetActive(false);
            if (_openType != WindowOpenTypes.None)
                ActiveFrameCanvasGroup(false); // a close without an animation leaves it visible, and the next opening has to fade it in
            OnClosed();
        }
    }

    /// <summary>How long the animation that begins now takes: no time for a hand that opens and closes the window on and on.</summary>
    private float InTime(float seconds)
    {
        if (CountChanges() > MostChanges / 2)
            seconds = 0;
        if (seconds > 0)
            _changes.Add(Time.RealNow + seconds);
        _changes.Add(Time.RealNow);
        return seconds;
    }

    private int CountChanges()
    {
        _changes.RemoveAll(time => time <= Time.RealNow - 1);
        return _changes.Count;
    }

    /// <summary>
    /// Moves or scales the content, and fades the frame. It runs on real time, because windows open in a paused game, too.
    /// </summary>
    private Task Play(Vector2 position, float scale, float? alpha, float seconds)
    {
        Tween? move = _content.AnchoredPosition != position ? _content.MoveTo(position, seconds).Unscaled()
            : _content.LocalScale != new Vector3(scale) ? _content.ScaleTo(scale, seconds).Unscaled()
            : null;
        Tween? fade = alpha is { } goal ? FrameGroup.FadeTo(goal, seconds).Unscaled() : null;
        return Wait.While(() => move is { IsActive: true } || fade is { IsActive: true }, Destroyed);
    }

    /// <summary>Covers a window that is closing with an invisible lid, so that clicks reach neither it nor what lies below.</summary>
    private void Cover(bool on)
    {
        if (!_lid.Exists())
        {
            if (!on || !Object.Exists())
                return;
            _lid = SceneObject.CreateUi("Lid", Object);
            _lid.Rect.Fill();
            _lid.Add<NullGraphic>();
        }

        _lid.SiblingIndex = int.MaxValue;
        _lid.SetActive(on);
    }
}
