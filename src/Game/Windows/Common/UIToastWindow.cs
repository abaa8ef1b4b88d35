using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A short text at a given position. It closes at a touch or after some time.</summary>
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

    /// <summary>Covers the whole screen.</summary>
    [FromTemplate] private readonly UIButton _buttontnClose = null!;

    [FromTemplate] private WindowBehaviour _windowBehaviour = WindowBehaviour.PRESSED_CLOSE;

    private Action? _confirmAction;
    private Tween? _countdown;

    /// <param name="pos">Position from the middle of the screen.</param>
    /// <param name="_behaviour">0 to close by itself after some time.</param>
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
        _countdown?.Kill(); // a window that is opened again is shown for the whole time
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
