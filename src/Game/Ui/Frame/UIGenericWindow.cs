using System.Numerics;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Windows;

namespace Zentor.Game.Ui;

/// <summary>
/// Base of all windows. The template is named like the window and marks the part that moves with <c>set="_content"</c>.
/// The hooks run in this order: awake, enable, what the opener fills in, opening, opened, focus; data emptied, closing,
/// disable, closed. The window stays for the next time.
/// </summary>
public abstract class UIGenericWindow : Component
{
    [FromTemplate] private readonly bool _preventCloseOnPartialCloseAll = false;
    [FromTemplate] private readonly WindowTypes _type = WindowTypes.Inner;
    [FromTemplate] private readonly WindowOpenTypes _openType = WindowOpenTypes.ZoomIn;
    [FromTemplate] private readonly float _openDuration = 0.3f;
    [FromTemplate] private readonly WindowCloseTypes _closeType = WindowCloseTypes.ZoomOut;
    [FromTemplate] private readonly float _closeDuration = 0.3f;

    /// <summary>For windows that cover a page of the lobby: that page's own tab leads back to it, though it is the current one.</summary>
    [FromTemplate] private readonly bool _forcesPageMoves = false;

    /// <summary>Nothing of the page and the windows below shows through, once it is open.</summary>
    [FromTemplate] private readonly bool _fillsScreen = false;

    /// <summary>What fades. The whole window, unless the template names a part of it.</summary>
    [FromTemplate(Optional = true)] private readonly RectTransform? _frame = null;

    /// <summary>What moves and grows. At rest it is where the template puts it.</summary>
    [FromTemplate] private readonly RectTransform _content = null!;

    /// <summary>Empty for silence.</summary>
    [FromTemplate] private readonly string _openSound = "panel-open";

    private CanvasGroup? _frameCG;
    private CanvasGroup? _contentCG;
    private SceneObject? _lid;
    private bool _opening;
    private bool _closing;
    private bool _closeAsked;
    private UserData? _data;
    private Vector2 _rest;
    private Vector3 _cachedContentScale = Vector3.One;
    private float _cachedContentAlpha;
    private int _filling;

    /// <summary>The name under which it is opened, which is also its template's.</summary>
    public virtual string WindowName => Object.Name;

    public WindowTypes Type => _type;

    public bool Performing => _opening || _closing;

    /// <summary>Stays when only the windows above a scene are closed.</summary>
    public bool PreventCloseOnPartialCloseAll => _preventCloseOnPartialCloseAll;

    /// <summary>Whether the window below hears that it has the focus again.</summary>
    public bool InvokeOnFocus { get; set; }

    /// <summary>What others hand to the window. Every close empties it.</summary>
    public UserData Data
    {
        get
        {
            _data ??= new UserData();
            _data.onDataChanged ??= OnDataChanged; // the emptying drops it
            return _data;
        }
    }

    internal bool Closing => _closing || _closeAsked;

    private CanvasGroup FrameGroup => _frameCG ??= (_frame?.Object ?? Object).GetOrAdd<CanvasGroup>();

    private CanvasGroup ContentGroup => _contentCG ??= _content.Object.GetOrAdd<CanvasGroup>();

    public void SetData(string key, object? data) => Data.SetData(key, data);

    public object? GetData(string key) => Data.GetData(key);

    public T? GetData<T>(string key) => Data.GetData<T>(key, forceConvert: true);

    internal void Focus() => OnFocus();

    /// <summary>Called by the manager: others open a window by its name.</summary>
    public async Task Open()
    {
        if (_opening)
            return;
        await Wait.While(() => Performing, Destroyed);
        await PlayOpen();
    }

    /// <summary>Called by the manager. A second call while the first is under way is over at once.</summary>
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

    /// <summary>What Escape does while this is the top window. It closes, unless a window knows better.</summary>
    public virtual Task GoBack() => Close();

    /// <summary>Asked before the lobby moves to another page, which closes the window.</summary>
    public virtual Task<bool> MayLeave() => Task.FromResult(true);

    public void ActiveFrameCanvasGroup(bool active) => FrameGroup.Alpha = active ? 1 : 0;

    public void ActiveContentCanvasGroup(bool active) => ContentGroup.Alpha = active ? 1 : 0;

    /// <summary>Alive but unseen, at its full size: whoever fills it now can measure it. Two may do so at once.</summary>
    public void PrepareContentScale()
    {
        Object.SetActive(true);
        if (_filling++ > 0)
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

    /// <summary>The window below has the focus already.</summary>
    protected virtual void OnClosed() { }

    protected virtual void OnDataChanged(string key, object? oldData, object? newData) { }

    /// <summary>It is the top window now: after its own opening, or because the one above has closed.</summary>
    protected virtual void OnFocus() { }

    private async Task PlayOpen()
    {
        Object.SetActive(true); // a close that was under way has just hidden it
        _opening = true;
        try
        {
            OnOpening();
            if (_openType == WindowOpenTypes.None && _frame == null)
                ActiveFrameCanvasGroup(true); // nothing fades it in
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
            await Play(_rest, 1, _openType == WindowOpenTypes.None ? null : 1, _openDuration);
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
        UIWindowManager.Instance?.ShowBelow(this);
        try
        {
            OnClosing();
        }
        finally // a window whose hook fails must not stay for ever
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
                await Play(end, _closeType == WindowCloseTypes.ZoomOut ? 0 : 1, _closeType == WindowCloseTypes.None ? null : 0, _closeDuration);
            }
            finally
            {
                _closing = false;
            }

            new ZentorEventWindowClosedArgs(WindowName, InvokeOnFocus).SendEvent();
            Object.SetActive(false);
            OnClosed();
        }
    }

    /// <summary>Moves, else scales, and fades, all on real time: windows open in a paused game too.</summary>
    private Task Play(Vector2 position, float scale, float? alpha, float seconds)
    {
        Tween? move = _content.AnchoredPosition != position ? _content.MoveTo(position, seconds).Unscaled()
            : _content.LocalScale != new Vector3(scale) ? _content.ScaleTo(scale, seconds).Unscaled()
            : null;
        Tween? fade = alpha is { } goal ? FrameGroup.FadeTo(goal, seconds).Unscaled() : null;
        return Wait.While(() => move is { IsActive: true } || fade is { IsActive: true }, Destroyed);
    }

    /// <summary>Something that goes away takes no more clicks, and lets none through to what lies below.</summary>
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
