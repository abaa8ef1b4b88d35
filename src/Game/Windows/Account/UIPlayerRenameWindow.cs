/*
 * Lets the player type a name and closes once the server has accepted it. ChangeName does the
 * checking, sending and explaining; it is static and takes the input field, so the window for new
 * players uses it with a field of its own. Whether the window may be closed depends on its data,
 * which can change while it is open, so the close button is set again on each change.
 */
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Changes the player's name. With "hideCloseButton" in the window's data it can't be closed without a new name.</summary>
public sealed class UIPlayerRenameWindow : UIGenericWindow
{
    private const int
        BadNameTitle = ZDefine.LOCALIZATION_SET_NAME_FAILED_WINDOW_TITLE,
        BadName = ZDefine.LOCALIZATION_SET_NAME_BAD_WORD_MESSAGE,
        TakenName = 810007030,
        NoName = 810007031;

    [FromTemplate] private readonly UITextInput _input = null!;
    [FromTemplate] private readonly UIButton _closeBtn = null!;
    [FromTemplate] private readonly UIButton _confirmBtn = null!;

    /// <summary>
    /// Any text that isn't empty counts, even "false".
    /// </summary>
    private bool MustChoose => !string.IsNullOrEmpty(GetData<string>("hideCloseButton"));

    public override Task GoBack() => MustChoose ? Task.CompletedTask : Close();

    [BoundInTemplate]
    public void CheckUserData() => SetCloseButton();

    /// <summary>Sends the name. If it is refused it stays for correction, or is replaced by the server's suggestion.</summary>
    internal static async Task<bool> ChangeName(UITextInput input)
    {
        // Checked here first, so that a name with a bad word costs no request.
        if (BadWords.Contains(input.Text))
        {
            Explain(BadName);
            return false;
        }

        NetPlayerChangeNameAck ack = await ZClient.Instance!.PlayerChangeName(input.Text);
        if (ack.Succeed())
            return true;
        // Only a taken or an invalid name is explained below.
        if (ack.Result.ResponseCode is not (RESULT.ERROR_ITEM_DUPLICATE or RESULT.ERROR_INVALID_PARAM))
            return false; // the player has already been told why
        // The window may have gone while the answer was awaited, so the field is tested before it
        // is written to.
        if (!string.IsNullOrEmpty(ack.recommendNewName) && input.Exists())
            input.Text = ack.recommendNewName;
        // A duplicate gets the text for a taken name. The only other code that comes this far is
        // the invalid parameter.
        Explain(ack.Result.ResponseCode == RESULT.ERROR_ITEM_DUPLICATE ? TakenName : NoName);
        return false;
    }

    protected override void OnWindowAwake()
    {
        _confirmBtn.Click.Add(ButtonConfirmOnClick);
        _input.Changed.Add(name => _confirmBtn.Interactable = name.Length > 0);
    }

    protected override void OnOpening()
    {
        // Begins with the present name, or empty while there is no account.
        _input.Text = ZClient.Account?.PlayerName ?? "";
        SetCloseButton();
    }

    protected override void OnFocus() => _input.Focus();

    protected override void OnDataChanged(string key, object? oldData, object? newData) => SetCloseButton();

    /// <summary>
    /// Keeps the button in step with GoBack, which refuses under the same condition.
    /// </summary>
    private void SetCloseButton() => _closeBtn.Interactable = !MustChoose;

    private async Task ButtonConfirmOnClick()
    {
        if (await ChangeName(_input))
            await Close();
    }

    private static void Explain(int message) => ZUtility.ShowMessageWindow(new UIMessageWindow.MessageCmd
    {
        DisplayStyle = UIMessageWindow.DisplayStyle.Warning,
        Title = LocalizationManager.Get(BadNameTitle),
        Msg = LocalizationManager.Get(message),
    });
}
