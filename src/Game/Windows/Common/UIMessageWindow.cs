using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A message with one or two buttons. Whoever opens it hands it a command; the chosen action runs when the window has gone.</summary>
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

        /// <summary>Whether the confirming button is red: what is lost then doesn't come back.</summary>
        public bool Danger;

        public string? Title;
        public string? Msg;

        /// <summary>Empty for the usual text, as the next one.</summary>
        public string? ConfirmBtnText;

        public string? CancelBtnText;

        /// <summary>Seconds of game time before the buttons appear.</summary>
        public float ShowBtnDelay;

        /// <summary>With it the confirming button does its work at once and then says this, while the message can still be read.</summary>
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
    private int _commands; // the delay of an older one shows no buttons
    private TaskCompletionSource<bool> _answer = new();
    private bool _confirmed;

    /// <summary>To the command that it shows now. No, too, when another message takes its place.</summary>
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

    /// <summary>Refuses; where there is nothing to refuse it takes note. Not before the buttons are there.</summary>
    public override Task GoBack() => !_btnConfirm.Object.ActiveSelf && !_btnDanger.Object.ActiveSelf ? Task.CompletedTask : CloseWith(_cmd.ButtonMode != ButtonMode.YesNo);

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
        (_cbClosed, _confirmed) = (null, false);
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
        await Wait.Seconds(_cmd.ShowBtnDelay, Destroyed);
        if (command == _commands)
            ShowButtons(true);
    }
}
