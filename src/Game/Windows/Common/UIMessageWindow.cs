using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A message with one or two buttons. The opener gives it a command; the chosen action runs when the window is closed.</summary>
public sealed class UIMessageWindow : UIGenericWindow
{
    public enum DisplayStyle
    {
        None,
        Warning,
    }

    public enum ButtonMode
    {
        Confirm,
        YesNo,
    }

    public struct MessageCmd
    {
        public DisplayStyle DisplayStyle;
        public ButtonMode ButtonMode;

        /// <summary>True for a red confirming button, for a loss that can't be undone.</summary>
        public bool Danger;

        public string? Title;
        public string? Msg;

        /// <summary>Text of the confirming button; empty for the usual one. The same for the next field.</summary>
        public string? ConfirmBtnText;

        public string? CancelBtnText;

        /// <summary>Seconds of game time without a press before the buttons appear: whoever clicks on hasn't read the message.</summary>
        public float ShowBtnDelay;

        /// <summary>With this text the confirming action runs at once, and the text is shown before the window closes.</summary>
        public string? DoneText;

        public Action? ActionConfirm;
        public Action? ActionCancel;
    }

    [FromTemplate] private readonly UIText _textTitle = null!;
    [FromTemplate] private readonly UIText _textMsg = null!;
    [FromTemplate] private readonly UIText _textConfirm = null!;
    [FromTemplate] private readonly UIText _textCancel = null!;
    [FromTemplate] private readonly SceneObject _goWarningRoot = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;
    [FromTemplate] private readonly UIButton _btnDanger = null!;
    [FromTemplate] private readonly UIText _textDanger = null!;
    [FromTemplate] private readonly UIButton _btnCancel = null!;

    private MessageCmd _cmd;
    private Action? _cbClosed;
    private int _commands; // counts the commands, so that the delay of an older one doesn't show the buttons
    private TaskCompletionSource<bool> _answer = new();
    private bool _confirmed;

    /// <summary>The player's answer to the current command. False when another message replaces it.</summary>
    public Task<bool> Answer => _answer.Task;

    public void SetMessageCommand(MessageCmd cmd)
    {
        EndAnswer(false);
        _cmd = cmd;
        _commands++;
        _textTitle.Text = TextOr(cmd.Title, ZDefine.LOCALIZATION_MESSAGE_WINDOW_DEFAULT_TITLE);
        _textMsg.Text = cmd.Msg ?? "";
        _goWarningRoot.SetActive(cmd.DisplayStyle == DisplayStyle.Warning);
        _textConfirm.Text = _textDanger.Text = TextOr(cmd.ConfirmBtnText, ZDefine.LOCALIZATION_CONFIRM);
        _textCancel.Text = TextOr(cmd.CancelBtnText, ZDefine.LOCALIZATION_CANCEL);
        ShowButtons(cmd.ShowBtnDelay <= 0);
        if (cmd.ShowBtnDelay > 0)
            ShowButtonsLater(_commands).Forget();
    }

    /// <summary>Answers no, or yes when there is only one button. Does nothing before the buttons are shown.</summary>
    public override Task GoBack() => !_btnConfirm.Object.ActiveSelf && !_btnDanger.Object.ActiveSelf
        ? Task.CompletedTask
        : CloseWith(_cmd.ButtonMode != ButtonMode.YesNo);

    protected override void OnWindowAwake()
    {
        _btnConfirm.Click.Add(Confirm);
        _btnDanger.Click.Add(() => CloseWith(true));
        _btnCancel.Click.Add(() => CloseWith(false));
    }

    protected override void OnWindowDestroy() => EndAnswer(false);

    protected override void OnClosed()
    {
        Action? chosen = _cbClosed;
        bool confirmed = _confirmed;
        _cbClosed = null;
        _confirmed = false;
        try
        {
            chosen?.Invoke();
        }
        finally
        {
            EndAnswer(confirmed);
        }
    }

    private void EndAnswer(bool confirmed)
    {
        TaskCompletionSource<bool> answer = _answer;
        _answer = new TaskCompletionSource<bool>();
        answer.TrySetResult(confirmed);
    }

    private static string TextOr(string? text, long otherwise) => string.IsNullOrEmpty(text) ? LocalizationManager.Get(otherwise) : text;

    private Task Confirm()
    {
        if (_cmd.DoneText == null)
            return CloseWith(true);
        _cmd.ActionConfirm?.Invoke();
        _textConfirm.Text = _cmd.DoneText;
        return Task.CompletedTask;
    }

    private Task CloseWith(bool confirmed)
    {
        _confirmed = confirmed;
        _cbClosed = confirmed ? _cmd.ActionConfirm : _cmd.ActionCancel;
        return Close();
    }

    private void ShowButtons(bool show)
    {
        _btnConfirm.Object.SetActive(show && !_cmd.Danger);
        _btnDanger.Object.SetActive(show && _cmd.Danger);
        _btnCancel.Object.SetActive(show && _cmd.ButtonMode == ButtonMode.YesNo);
    }

    private async Task ShowButtonsLater(int command)
    {
        double end = Time.Now + _cmd.ShowBtnDelay;
        void OnAnyDown(PointerEvent press) => end = Time.Now + _cmd.ShowBtnDelay;
        Pointers.AnyDown += OnAnyDown;
        try
        {
            await Wait.Until(() => Time.Now >= end, Destroyed);
        }
        finally
        {
            Pointers.AnyDown -= OnAnyDown;
        }

        if (command == _commands)
            ShowButtons(true);
    }
}
