using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Windows;

namespace Zentor.Game.Ui;

/// <summary>Opens and closes windows by name, keeps closed ones loaded, and knows the order of the open ones.</summary>
public sealed class UIWindowManager : Component
{
    [FromTemplate] private readonly SceneObject _innerWindowRoot = null!;
    [FromTemplate] private readonly SceneObject _outerWindowRoot = null!;

    private readonly List<UIGenericWindow> _loadedList = [];
    private readonly HashSet<string> _loading = [];
    private readonly List<UIGenericWindow> _openedList = []; // the last one is the top one
    private readonly Dictionary<string, ZMonitor.Lockable> _justOpened = [];
    private readonly HiddenWindows _hidden = new();

    /// <summary>The manager of the loaded scene.</summary>
    public static UIWindowManager? Instance { get; private set; }

    public UIGenericWindow? TopWindow => _openedList.LastOrDefault();

    /// <summary>
    /// The window that lies above all others on the screen. Outer windows lie above inner ones, also above those opened later, unless such
    /// a one hides them.
    /// </summary>
    public UIGenericWindow? FrontWindow =>
        _openedList.FindLast(window => window.Type == WindowTypes.Outer && !_hidden.Contains(window)) ?? TopWindow;

    public UIGenericWindow? BottomWindow => _openedList.FirstOrDefault();

    /// <summary>True when there is a window that the back key may close.</summary>
    public bool HasTopWindow => TopWindow is { IsPage: false };

    public bool HasWindowOpened => _openedList.Count > 0;

    /// <summary>True while the player is on the way to a flight.</summary>
    public bool LeadsToFlight => _openedList.Exists(window => window.LeadsToFlight);

    public bool HasWindowPerforming => _openedList.Exists(window => window.Performing);

    /// <summary>How many windows are being loaded, filled or opened, and hold touches meanwhile.</summary>
    public int Opening { get; private set; }

    public int GetOpenedCount() => _openedList.Count;

    public Task<UIGenericWindow?> OpenWindow(string windowName) => OpenWindow(windowName, (Action<UIGenericWindow>?)null);

    /// <summary>Opens the window that is named like its class.</summary>
    public Task<T?> OpenWindow<T>(Action<T> fill) where T : UIGenericWindow => OpenWindow(typeof(T).Name, fill);

    /// <inheritdoc cref="OpenWindow{T}(Action{T})"/>
    public Task<T?> OpenWindow<T>(Func<T, Task> fill) where T : UIGenericWindow => OpenWindow(typeof(T).Name, fill);

    /// <summary>
    /// Opens a window. The action fills it before it is seen. Null when there is no such window, while the same one is still loading, and
    /// for a second call within half a second, so that a double tap opens once. Closing the window ends that half second.
    /// </summary>
    public async Task<T?> OpenWindow<T>(string windowName, Action<T>? action) where T : UIGenericWindow
    {
        if (_loading.Contains(windowName))
            return null;
        HoldTouches(windowName, true);
        try
        {
            if (await LoadWindow(windowName) is not { } window)
                return null;
            ZMonitor.Lockable entry = ZMonitor.TryEnter(windowName);
            if (!entry)
                return null;
            _justOpened[windowName] = entry;
            return await Show<T>(window, entry, action == null ? null : filled =>
            {
                action(filled);
                return Task.CompletedTask;
            });
        }
        finally
        {
            HoldTouches(windowName, false);
        }
    }

    /// <summary>
    /// Opens a window with an asynchronous fill function. The window stays invisible until that has ended. A second call within half a
    /// second isn't refused here.
    /// </summary>
    public async Task<T?> OpenWindow<T>(string windowName, Func<T, Task>? func) where T : UIGenericWindow
    {
        if (_loading.Contains(windowName))
            return null;
        HoldTouches(windowName, true);
        try
        {
            return await LoadWindow(windowName) is { } window ? await Show(window, ZMonitor.Null, func) : null;
        }
        finally
        {
            HoldTouches(windowName, false);
        }
    }

    /// <summary>Returns the loaded window, or loads it. Null when there is no such template.</summary>
    public async Task<UIGenericWindow?> LoadWindow(string windowName)
    {
        if (FindWindow(windowName) is { } loaded)
            return loaded;
        using ZMonitor.Lockable entry = ZMonitor.TryEnter(windowName);
        if (!entry)
            throw new InvalidOperationException($"[WindowManager] Already trying open window {windowName}");
        _loading.Add(windowName);
        try
        {
            return await Make(windowName);
        }
        finally
        {
            _loading.Remove(windowName);
        }
    }

    /// <summary>Shows a loaded window as the top one.</summary>
    public async Task<UIGenericWindow> _OpenWindow(UIGenericWindow window)
    {
        _hidden.Show(window);
        window.Object.SiblingIndex = _loadedList.Count;
        await window.Open();
        window.Focus();
        if (!_openedList.Contains(window))
            _openedList.Add(window);
        return window;
    }

    public async Task<UIGenericWindow?> CloseWindow(string windowName)
    {
        if (FindWindow(windowName) is not { } window)
            return null;
        if (_justOpened.Remove(windowName, out ZMonitor.Lockable entry))
            entry.Dispose();
        window.InvokeOnFocus = true;
        await window.DoClose();
        return window;
    }

    /// <param name="includeSceneWindow">True to close the windows, too, that are or cover a page of the lobby.</param>
    /// <param name="excludeWindowName">Name of a window that stays open; may be empty.</param>
    public Task CloseAllWindows(bool includeSceneWindow, string excludeWindowName = "")
    {
        UIGenericWindow[] opened = [.. _openedList];
        foreach (UIGenericWindow window in opened)
            window.InvokeOnFocus = false;
        return Task.WhenAll(opened
            .Where(window => (includeSceneWindow || !window.PreventCloseOnPartialCloseAll)
                && (excludeWindowName.Length == 0 || window.WindowName != excludeWindowName))
            .Select(window => CloseWindow(window.WindowName)).ToArray());
    }

    public UIGenericWindow? FindWindow(string windowName)
    {
        _loadedList.RemoveAll(window => !window.Exists());
        return _loadedList.Find(window => window.WindowName == windowName);
    }

    /// <summary>Asks all open windows whether the lobby may change its page.</summary>
    public async Task<bool> MayLeave()
    {
        foreach (UIGenericWindow window in _openedList.ToArray())
            if (!await window.MayLeave())
                return false;
        return true;
    }

    /// <summary>Hides what lies below a window that fills the screen.</summary>
    internal void HideBelow(UIGenericWindow window) => _hidden.HideBelow(window, _openedList);

    internal void ShowBelow(UIGenericWindow window) => _hidden.ShowBelow(window);

    /// <summary>False while the window is opening or closing.</summary>
    public bool IsWindowOpened(string windowName) =>
        _openedList.Find(window => window.WindowName == windowName) is { Performing: false, Object.ActiveSelf: true };

    protected override void OnCreated()
    {
        Instance = this;
        GameEventManager.RegisterEvent(EGameEvent.WINDOW_CLOSED, OnWindowClosed, this);
    }

    protected override void OnDestroyed()
    {
        GameEventManager.UnregisterEvent(this);
        if (Instance == this)
            Instance = null;
    }

    /// <summary>Blocks touches while a window opens. A message holds nobody back: the next click is meant for what lies below.</summary>
    private void HoldTouches(string windowName, bool isOpening)
    {
        if (windowName == ZDefine.WINDOW_FLOATING)
            return;
        Opening += isOpening ? 1 : -1;
        ZLobbyModule.Instance?.SetBlockMask(isOpening);
    }

    private async Task<UIGenericWindow?> Make(string windowName)
    {
        if (await ResourceBundle.LoadAsync<Template>("window/" + windowName) is not { } template
            || !await Background.Run(() => typeof(UIGenericWindow).IsAssignableFrom(template.RootType)))
        {
            Log.Error($"Invalid window name {windowName} to load");
            return null;
        }

        Destroyed.ThrowIfCancellationRequested();
        SceneObject made = template.InstantiateAsleep(_innerWindowRoot);
        await Wait.NextFrame(Destroyed); // creates it and wakes it in two frames: each takes most of one
        made.SetActive(false); // so that it wakes when it is opened
        made.Wake();
        UIGenericWindow window = made.Get<UIGenericWindow>()!;
        if (window.Type != WindowTypes.Inner)
            made.SetParent(_outerWindowRoot);
        window.ActiveFrameCanvasGroup(false);
        made.Name = windowName;
        _loadedList.Add(window);
        return window;
    }

    private async Task<T?> Show<T>(UIGenericWindow window, ZMonitor.Lockable entry, Func<T, Task>? fill) where T : UIGenericWindow
    {
        try
        {
            try
            {
                await Fill(window, fill);
            }
            finally
            {
                ZUtility.DisposeLocker(entry).Forget();
            }

            await _OpenWindow(window);
            return window as T;
        }
        catch when (window.Exists() && !_openedList.Contains(window))
        {
            window.Object.SetActive(false); // an invisible window would still catch every touch
            throw;
        }
    }

    private static async Task Fill<T>(UIGenericWindow window, Func<T, Task>? fill) where T : UIGenericWindow
    {
        // A close that is still running would empty what is filled in now.
        await Wait.While(() => window.Closing || window.IsResting, window.Destroyed);
        window.PrepareContentScale();
        try
        {
            if (fill != null && window is T filled)
            {
                await fill(filled);
                await Wait.Frames(2, window.Destroyed); // after two frames texts and lists have their sizes
            }

            await GameTools.PreparePictures(window.Object, includeInactive: false, window.Destroyed);
        }
        finally
        {
            window.RestoreContentScale();
        }
    }

    private void OnWindowClosed(GameEventArgs args)
    {
        var closed = (ZentorEventWindowClosedArgs)args;
        int index = _openedList.FindIndex(window => window.WindowName == closed.WindowName);
        if (index >= 0)
            _openedList.RemoveAt(index);
        if (closed.InvokeOnFocus)
            TopWindow?.Focus();
    }
}
