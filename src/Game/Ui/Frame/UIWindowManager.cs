using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Windows;

namespace Zentor.Game.Ui;

/// <summary>Opens windows by name, keeps them for the next time, and knows which lie upon which.</summary>
public sealed class UIWindowManager : Component
{
    [FromTemplate] private readonly SceneObject _innerWindowRoot = null!;
    [FromTemplate] private readonly SceneObject _outerWindowRoot = null!;

    private readonly List<UIGenericWindow> _loadedList = [];
    private readonly HashSet<string> _loading = [];
    private readonly List<UIGenericWindow> _openedList = []; // the top one is the last
    private readonly Dictionary<string, ZMonitor.Lockable> _justOpened = [];
    private readonly HiddenWindows _hidden = new();

    /// <summary>That of the loaded scene.</summary>
    public static UIWindowManager? Instance { get; private set; }

    public UIGenericWindow? TopWindow => _openedList.LastOrDefault();

    /// <summary>What lies above all others on the screen: an outer window does, even when an inner one was opened after it, unless that one hides it.</summary>
    public UIGenericWindow? FrontWindow => _openedList.FindLast(window => window.Type == WindowTypes.Outer && !_hidden.Contains(window)) ?? TopWindow;

    public UIGenericWindow? BottomWindow => _openedList.FirstOrDefault();

    /// <summary>Whether there is a window that the back key may close.</summary>
    public bool HasTopWindow => TopWindow is { PreventCloseOnPartialCloseAll: false };

    public bool HasWindowOpened => _openedList.Count > 0;

    public bool HasWindowPerforming => _openedList.Exists(window => window.Performing);

    public int GetOpenedCount() => _openedList.Count;

    public Task<UIGenericWindow?> OpenWindow(string windowName) => OpenWindow(windowName, (Action<UIGenericWindow>?)null);

    /// <summary>The window that is named like its class.</summary>
    public Task<T?> OpenWindow<T>(Action<T> fill) where T : UIGenericWindow => OpenWindow(typeof(T).Name, fill);

    /// <inheritdoc cref="OpenWindow{T}(Action{T})"/>
    public Task<T?> OpenWindow<T>(Func<T, Task> fill) where T : UIGenericWindow => OpenWindow(typeof(T).Name, fill);

    /// <summary>
    /// The action fills the window before it is seen. Null when there is no such window, for a second call while it is loaded
    /// for the first time, and for one within half a second, unless the window was closed in between: a double tap opens once.
    /// </summary>
    public async Task<T?> OpenWindow<T>(string windowName, Action<T>? action) where T : UIGenericWindow
    {
        if (_loading.Contains(windowName))
            return null;
        ZLobbyModule.Instance?.SetBlockMask(true);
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
            ZLobbyModule.Instance?.SetBlockMask(false);
        }
    }

    /// <summary>The same with a function that is awaited while the window can't be seen yet; once it is loaded, opening twice isn't refused.</summary>
    public async Task<T?> OpenWindow<T>(string windowName, Func<T, Task>? func) where T : UIGenericWindow
    {
        if (_loading.Contains(windowName))
            return null;
        ZLobbyModule.Instance?.SetBlockMask(true);
        try
        {
            return await LoadWindow(windowName) is { } window ? await Show(window, ZMonitor.Null, func) : null;
        }
        finally
        {
            ZLobbyModule.Instance?.SetBlockMask(false);
        }
    }

    /// <summary>The window as it was left, or made anew. Null when there is no such template.</summary>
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

    /// <param name="includeSceneWindow">Whether those go too that belong to the scene below.</param>
    /// <param name="excludeWindowName">One that stays; may be empty.</param>
    public Task CloseAllWindows(bool includeSceneWindow, string excludeWindowName = "")
    {
        UIGenericWindow[] opened = [.. _openedList];
        foreach (UIGenericWindow window in opened)
            window.InvokeOnFocus = false;
        return Task.WhenAll(opened
            .Where(window => (includeSceneWindow || !window.PreventCloseOnPartialCloseAll) && (excludeWindowName.Length == 0 || window.WindowName != excludeWindowName))
            .Select(window => CloseWindow(window.WindowName)).ToArray());
    }

    public UIGenericWindow? FindWindow(string windowName)
    {
        _loadedList.RemoveAll(window => !window.Exists());
        return _loadedList.Find(window => window.WindowName == windowName);
    }

    /// <summary>Whether none of the open windows holds the player back.</summary>
    public async Task<bool> MayLeave()
    {
        foreach (UIGenericWindow window in _openedList.ToArray())
            if (!await window.MayLeave())
                return false;
        return true;
    }

    /// <summary>For a window through which nothing is seen.</summary>
    internal void HideBelow(UIGenericWindow window) => _hidden.HideBelow(window, _openedList);

    internal void ShowBelow(UIGenericWindow window) => _hidden.ShowBelow(window);

    /// <summary>False while it comes or goes.</summary>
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

    private async Task<UIGenericWindow?> Make(string windowName)
    {
        if (await ResourceBundle.LoadAsync<Template>("window/" + windowName) is not { } template || !await Background.Run(() => typeof(UIGenericWindow).IsAssignableFrom(template.RootType)))
        {
            Log.Error($"Invalid window name {windowName} to load");
            return null;
        }

        Destroyed.ThrowIfCancellationRequested();
        SceneObject made = template.InstantiateAsleep(_innerWindowRoot);
        await Wait.NextFrame(Destroyed); // making it and waking it are work enough for a frame each
        made.SetActive(false); // it wakes when it is opened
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
            window.Object.SetActive(false); // unseen, it would still catch every touch
            throw;
        }
    }

    private static async Task Fill<T>(UIGenericWindow window, Func<T, Task>? fill) where T : UIGenericWindow
    {
        // What a close still has to do would undo what is filled in now.
        await Wait.While(() => window.Closing, window.Destroyed);
        window.PrepareContentScale();
        try
        {
            if (fill != null && window is T filled)
            {
                await fill(filled);
                await Wait.Frames(2, window.Destroyed); // texts and lists have their sizes then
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
