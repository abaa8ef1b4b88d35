using Zentor.Engine;
using Zentor.Game.Platform;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The player's own profile. It opens with the overview, or with the letters when the player came for those.</summary>
public sealed class UIPlayerInfoWithoutTitleBar : UIGenericWindow
{
    private const int Mail = 3;

    /// <summary>In the order of overview, medals, records and letters.</summary>
    [FromTemplate] private readonly UIPageBase[] _pages = null!;

    /// <summary>Hidden on the page of letters.</summary>
    [FromTemplate] private readonly SceneObject _HelpButton = null!;

    private PageTurns _turns = null!;
    private int _first;

    /// <summary>Lets it open with the letters the next time.</summary>
    public void BeginWithLetters() => _first = Mail;

    protected override void OnWindowAwake() =>
        _turns = new PageTurns(_pages) { Turned = index => _HelpButton.SetActive(index != Mail) };

    protected override void OnOpening()
    {
        QVAnalytics.LogScreenChange(QVAnalytics.ScreenType.Profile);
        UIWindowManager.Instance?.CloseAllWindows(includeSceneWindow: false, WindowName).Forget();
        _turns.Reset();
        _turns.MoveTo(_first).Forget();
        _first = 0;
    }
}
