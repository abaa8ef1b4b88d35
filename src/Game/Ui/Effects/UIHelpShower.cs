using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Ui;

/// <summary>
/// Explains a page: with a tap on its button, and by itself the first time that the page's window is open after the tutorial.
/// </summary>
public sealed class UIHelpShower : Component
{
    /// <summary>A window that explains, for pages without a guide.</summary>
    [FromTemplate] private readonly string _windowName = "";

    [FromTemplate] private readonly string _guideName = "";
    [FromTemplate] private readonly bool _autoShowAfterTutorial = true;

    /// <summary>The window whose opening starts the guide; empty when somebody else does.</summary>
    [FromTemplate] private readonly string _autoShowOpenedWindowName = "";

    /// <summary>Plays the guide of that name to its end. Whoever can sets it; until then no guide counts as shown.</summary>
    public static Func<string, Task>? RunGuide { get; set; }

    /// <summary>For the button: as often as the player likes.</summary>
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

    /// <summary>Once for each guide on this device. Ends when the player has seen it.</summary>
    public async Task TryAutoShowGuide()
    {
        if (!GameTools.IsGuideFinished() || IsAutoShowGuideDone() || _guideName.Length == 0 || RunGuide == null)
            return;
        SaveManager.SetBool(ZDefine.KEY_PAGE_GUIDE_SHOWN + _guideName, true);
        await ShowGuide();
    }

    /// <summary>Once for each window on this device; true when it opens now.</summary>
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
        // While another guide plays, this page isn't what the player looks at.
        if (IsAutoShowGuideDone() || !GameTools.IsGuideFinished() || ZMonitor.Exist(ZDefine.LOCKER_KEY_PLAY_GUIDE) || !_autoShowAfterTutorial || _autoShowOpenedWindowName.Length == 0)
            return;
        if (UIWindowManager.Instance?.IsWindowOpened(_autoShowOpenedWindowName) == true)
            TryAutoShowGuide().Forget(_guideName);
        else
            GameEventManager.RegisterEvent(EGameEvent.WINDOW_OPENED, OnWindowOpened, this);
    }

    protected override void OnDestroyed() => GameEventManager.UnregisterEvent(this);

    private void OnWindowOpened(GameEventArgs eventArgs)
    {
        if (eventArgs is ZentorEventWindowOpenedArgs opened && opened.WindowName == _autoShowOpenedWindowName)
            TryAutoShowGuide().Forget(_guideName);
    }
}
