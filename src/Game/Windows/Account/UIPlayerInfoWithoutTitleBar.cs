using Zentor.Engine;
using Zentor.Game.Platform;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The player's own profile. It always opens on the overview.</summary>
public sealed class UIPlayerInfoWithoutTitleBar : UIGenericWindow
{
    /// <summary>In the order of overview, medals, records and letters.</summary>
    [FromTemplate] private readonly UIPageBase[] _pages = null!;

    private PageTurns _turns = null!;

    protected override void OnWindowAwake() => _turns = new PageTurns(_pages, lastTapCounts: true);

    protected override void OnOpening()
    {
        QVAnalytics.LogScreenChange(QVAnalytics.ScreenType.Profile);
        UIWindowManager.Instance?.CloseAllWindows(includeSceneWindow: false, WindowName).Forget();
        _turns.Reset();
        _turns.MoveTo(0).Forget();
    }
}
