using Zentor.Engine;
using Zentor.Game.Platform;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The player's own profile. It opens on the overview, or on the letters for whoever was told that some wait.</summary>
public sealed class UIPlayerInfoWithoutTitleBar : UIGenericWindow
{
    private const int Mail = 3;

    /// <summary>In the order of overview, medals, records and letters.</summary>
    [FromTemplate] private readonly UIPageBase[] _pages = null!;

    /// <summary>Not beside the letters: they explain themselves.</summary>
    [FromTemplate] private readonly SceneObject _HelpButton = null!;

    private PageTurns _turns = null!;
    private int _first;

    /// <summary>The next time it opens.</summary>
    public void BeginWithLetters() => _first = Mail;

    protected override void OnWindowAwake() => _turns = new PageTurns(_pages, lastTapCounts: true) { Turned = index => _HelpButton.SetActive(index != Mail) };

    protected override void OnOpening()
    {
        QVAnalytics.LogScreenChange(QVAnalytics.ScreenType.Profile);
        UIWindowManager.Instance?.CloseAllWindows(includeSceneWindow: false, WindowName).Forget();
        _turns.Reset();
        _turns.MoveTo(_first).Forget();
        _first = 0;
    }
}
