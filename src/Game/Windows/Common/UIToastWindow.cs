using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A line that stands where its opener wants it, until it is touched or for a while.</summary>
public sealed class UIToastWindow : UIGenericWindow
{
    public enum WindowBehaviour
    {
        AUTO_CLOSE,
        PRESSED_CLOSE,
    }

    [FromTemplate] private readonly UIText _textContent = null!;
    [FromTemplate] private readonly RectTransform _rectContent = null!;
    [FromTemplate] private readonly float _autoCloseDuration = 1;

    /// <summary>As large as the screen.</summary>
    [FromTemplate] private readonly UIButton _buttontnClose = null!;

    [FromTemplate] private WindowBehaviour _windowBehaviour = WindowBehaviour.PRESSED_CLOSE;

    private Action? _confirmAction;
    private Tween? _countdown;

    /// <param name="pos">From the middle of the screen.</param>
    /// <param name="_behaviour">0 closes by itself.</param>
    public void Assign(Vector2 pos, int _behaviour)
    {
        _rectContent.AnchoredPosition = pos;
        _windowBehaviour = _behaviour == 0 ? WindowBehaviour.AUTO_CLOSE : WindowBehaviour.PRESSED_CLOSE;
    }

    public void SetTitle(string title) => _textContent.Text = title;

    /// <summary>Runs once, when the window closes.</summary>
    public void SetConfirmAction(Action? action) => _confirmAction = action;

    public Task ButtonConfirmOnClick() => Hide();

    public Task Hide()
    {
        Confirm();
        return Close();
    }

    protected override void OnWindowAwake() => _buttontnClose.Click.Add(ButtonConfirmOnClick);

    protected override void OnOpened()
    {
        _countdown?.Kill(); // opened again while it is shown, it stays for the whole time once more
        if (_windowBehaviour == WindowBehaviour.AUTO_CLOSE)
            _countdown = Tween.After(_autoCloseDuration, () => Close().Forget(WindowName), this);
    }

    protected override void OnClosing() => _countdown?.Kill();

    protected override void OnClosed() => Confirm();

    private void Confirm()
    {
        Action? action = _confirmAction;
        _confirmAction = null;
        action?.Invoke();
    }
}
