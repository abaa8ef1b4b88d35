using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// Shows a question above everything else and returns the player's answer. A new question replaces the one that is shown.
/// </summary>
public sealed class MessageBox : IMonoSingleton<MessageBox>
{
    public enum UserSelection
    {
        /// <summary>A new question has replaced this one, or the game restarts.</summary>
        Cancel,
        Yes,
        No,
    }

    public enum SelectionMode
    {
        Confirm,
        Yes_No,

        /// <summary>No buttons: stays until <see cref="Hide"/> is called.</summary>
        No_Action,
    }

    public enum SpriteType
    {
        Warning,
        Maintenance,
        None,
    }

    [FromTemplate] private readonly UIImage _image = null!;
    [FromTemplate] private readonly Sprite _imageWarning = null!;
    [FromTemplate] private readonly Sprite _imageMaintain = null!;
    [FromTemplate] private readonly CanvasGroup _cgFrame = null!;
    [FromTemplate] private readonly SceneObject _buttonRoot = null!;
    [FromTemplate] private readonly UIButton _confirmBtn = null!;
    [FromTemplate] private readonly UIButton _cancelBtn = null!;
    [FromTemplate] private readonly UIText _confirmText = null!;
    [FromTemplate] private readonly UIText _cancelText = null!;
    [FromTemplate] private readonly UIText _title = null!;
    [FromTemplate] private readonly UIText _message = null!;
    [FromTemplate] private readonly TimelineController _effectController = null!;

    private Action? _cb;
    private TaskCompletionSource<UserSelection> _current = new();
    private int _shown; // counts the questions, so that the end of an older one doesn't hide the newer
    private bool _answered;
    private int _askedIn; // number of the frame

    /// <param name="cb">Called when the player confirms, before the task ends.</param>
    public Task<UserSelection> Show(long titleID, long messageID, SelectionMode mode, SpriteType sType, Action? cb = null) =>
        Show(LocalizationManager.Get(titleID), LocalizationManager.Get(messageID), mode, sType, cb);

    /// <inheritdoc cref="Show(long, long, SelectionMode, SpriteType, Action)"/>
    public async Task<UserSelection> Show(string title, string message, SelectionMode mode, SpriteType sType, Action? cb = null)
    {
        _SetResult(UserSelection.Cancel);
        Task<UserSelection> answer = _current.Task;
        _shown++;
        _answered = false;
        _askedIn = Time.Frame;
        _cb = cb;
        _title.Text = title;
        SetMessage(message);
        SetImage(sType);
        // Set each time, because the box stays when the language changes.
        _confirmText.Text = LocalizationManager.Get(ZDefine.LOCALIZATION_CONFIRM);
        _cancelText.Text = LocalizationManager.Get(ZDefine.LOCALIZATION_CANCEL);
        _buttonRoot.SetActive(mode != SelectionMode.No_Action);
        _cancelBtn.Object.SetActive(mode == SelectionMode.Yes_No);
        _cgFrame.Alpha = 0;
        Object.SetActive(true);
        await _effectController.Play("show");
        return await answer;
    }

    /// <summary>Hides the box without an answer. The task of the question ends only with the next question.</summary>
    public async Task Hide()
    {
        int shown = _shown;
        await _effectController.Play("hide");
        if (shown == _shown)
            Object.SetActive(false);
    }

    public void SetMessage(string message) => _message.Text = message;

    public void SetImage(Sprite? sprite)
    {
        _image.Sprite = sprite;
        _image.Object.SetActive(sprite != null);
    }

    public void SetImage(SpriteType sType) => SetImage(sType switch
    {
        SpriteType.Warning => _imageWarning,
        SpriteType.Maintenance => _imageMaintain,
        _ => null,
    });

    public void SetWarningImage() => SetImage(SpriteType.Warning);

    public void SetMaintainImage() => SetImage(SpriteType.Maintenance);

    public Task ButtonConfirmOnClick() => Answer(UserSelection.Yes);

    public Task ButtonCancelOnClick() => Answer(UserSelection.No);

    protected override void Init()
    {
        _confirmBtn.Click.Add(ButtonConfirmOnClick);
        _cancelBtn.Click.Add(ButtonCancelOnClick);
        // A restart answers the question, or it would lie over the title.
        this.Listen(EGameEvent.GAME_RESTART, () => Object.ActiveSelf ? Answer(UserSelection.Cancel) : Task.CompletedTask);
        Object.SetActive(false);
    }

    /// <summary>Escape means no, or confirms a question that has only one button.</summary>
    protected override void OnUpdate()
    {
        // Ignores the key press that has opened the question.
        if (!Input.WentDown(Key.Escape) || _askedIn >= Time.Frame || !_buttonRoot.ActiveSelf || _answered)
            return;
        AudioManager.PlaySound("panel-close"); // the same sound as the button's
        Answer(_cancelBtn.Object.ActiveSelf ? UserSelection.No : UserSelection.Yes).Forget();
    }

    private async Task Answer(UserSelection selection)
    {
        if (_answered)
            return;
        _answered = true;
        // Keeps this question's task: a question that is asked while the box fades out has its own.
        TaskCompletionSource<UserSelection> asked = _current;
        Action? cb = _cb;
        _current = new TaskCompletionSource<UserSelection>();
        try
        {
            await Hide();
            if (selection == UserSelection.Yes)
                cb?.Invoke();
        }
        finally
        {
            asked.TrySetResult(selection);
        }
    }

    private void _SetResult(UserSelection selection)
    {
        TaskCompletionSource<UserSelection> asked = _current;
        _current = new TaskCompletionSource<UserSelection>();
        asked.TrySetResult(selection);
    }
}
