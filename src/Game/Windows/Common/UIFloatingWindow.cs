using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A short message that disappears by itself.</summary>
public sealed class UIFloatingWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIText _title = null!;
    [FromTemplate] private readonly UIImage _iconImage = null!;
    [FromTemplate] private readonly float _showDuration = 1;

    private Tween? _countdown;

    /// <summary>Shows another message and starts the time again.</summary>
    public void Assign(string title, bool IsShowIcon)
    {
        Object.SiblingIndex = int.MaxValue; // above windows that have opened since the last message
        _title.Text = title;
        _iconImage.Object.SetActive(IsShowIcon);
        CloseLater();
    }

    protected override void OnOpened() => CloseLater();

    protected override void OnClosing() => _countdown?.Kill();

    private void CloseLater()
    {
        _countdown?.Kill();
        _countdown = Tween.After(_showDuration, () => Close().Forget(WindowName), this);
    }
}
