using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Ui;

/// <summary>
/// Explains a page with a guide or a window: at a tap on its help button, and once by itself, when the page's window is first opened after
/// the tutorial.
/// </summary>
public sealed class UIHelpShower : Component
{
    /// <summary>Name of the window that explains a page without a guide.</summary>
    [FromTemplate] private readonly string _windowName = "";

    [FromTemplate] private readonly string _guideName = "";
    [FromTemplate] private readonly bool _autoShowAfterTutorial = true;

    /// <summary>Name of the window whose opening starts the guide. Empty when other code starts it.</summary>
    [FromTemplate] private readonly string _autoShowOpenedWindowName = "";

    /// <summary>
    /// Plays the guide of that name to its end. The tutorial sets it; without it no guide starts, and none is marked as shown.
    /// </summary>
    public static Func<string, Task>? RunGuide { get; set; }

    /// <summary>Called by the help button. Shows the explanation any number of times.</summary>
    [BoundInTemplate]
    public async Task Show()
    {
        if (!ZUtility.RequestUIInteractable())
            return;
        if (_guideName.Length > 0)
            await ShowGuide();
        else
            ShowWindow();
    }

    /// <summary>
    /// Shows the guide if this device hasn't shown it yet, and ends with it. After the lobby's news, and not during another guide: that may
    /// have led here, or the player hears this one the next time.
    /// </summary>
    public async Task TryAutoShowGuide()
    {
        await Wait.While(() => ZMonitor.Exist(ZDefine.LOCKER_KEY_LOBBY_INIT), Disabled); // they would come over it
        if (!GameTools.IsGuideFinished() || IsAutoShowGuideDone()
            || ZMonitor.Exist(ZDefine.LOCKER_KEY_PLAY_GUIDE) || _guideName.Length == 0 || RunGuide == null)
        {
            return;
        }

        SaveManager.SetBool(ZDefine.KEY_PAGE_GUIDE_SHOWN + _guideName, true);
        await ShowGuide();
    }

    /// <summary>Opens the window if this device hasn't shown it yet. True when it opens now.</summary>
    public bool TryAutoShowWindow()
    {
        if (!GameTools.IsGuideFinished() || IsAutoShowWindowDone() || _windowName.Length == 0)
            return false;
        SaveManager.SetBool(ZDefine.KEY_PAGE_GUIDE_SHOWN + _windowName, true);
        ShowWindow();
        return true;
    }

    public Task ShowGuide() => _guideName.Length > 0 && RunGuide is { } run ? run(_guideName) : Task.CompletedTask;

    public void ShowWindow()
    {
        if (_windowName.Length > 0)
            UIWindowManager.Instance?.OpenWindow(_windowName).Forget(_windowName);
    }

    public bool IsAutoShowGuideDone() => SaveManager.GetBool(ZDefine.KEY_PAGE_GUIDE_SHOWN + _guideName);

    public bool IsAutoShowWindowDone() => SaveManager.GetBool(ZDefine.KEY_PAGE_GUIDE_SHOWN + _windowName);

    protected override void OnStart()
    {
        if (IsAutoShowGuideDone() || !GameTools.IsGuideFinished() || !_autoShowAfterTutorial || _autoShowOpenedWindowName.Length == 0)
            return;
        if (UIWindowManager.Instance?.IsWindowOpened(_autoShowOpenedWindowName) == true)
            TryAutoShowGuide().Forget(_guideName);
        else
            GameEventManager.RegisterEvent(EGameEvent.WINDOW_OPENED, OnWindowOpened, this);
    }

    protected override void OnDestroyed() => GameEventManager.UnregisterEvent(this);

    private void OnWindowOpened(GameEventArgs eventArgs)
    {
        // A player who is leaving already hears it the next time.
        if (eventArgs is ZentorEventWindowOpenedArgs opened && opened.WindowName == _autoShowOpenedWindowName
            && UIWindowManager.Instance?.FindWindow(opened.WindowName) is not { Closing: true })
        {
            TryAutoShowGuide().Forget(_guideName);
        }
    }
}
