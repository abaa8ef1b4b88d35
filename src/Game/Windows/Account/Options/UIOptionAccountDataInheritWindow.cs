using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The player types a transfer code here, which moves an account from another device to this one.</summary>
public sealed class UIOptionAccountDataInheritWindow : UIGenericWindow
{
    private const int
        MoveTitle = ZDefine.LOCALIZATION_ACCOUNT_INHERIT_CONFIRM_TITLE,
        MoveQuestion = ZDefine.LOCALIZATION_ACCOUNT_INHERIT_CONFIRM_MESSING;

    [FromTemplate] private readonly UITextInput _InputField = null!;
    [FromTemplate] private readonly UIButton _ButtonConfirm = null!;

    protected override void OnWindowAwake()
    {
        _InputField.Changed.Add(code => _ButtonConfirm.Interactable = code.Length > 0);
        _ButtonConfirm.Click.Add(ButtonConfirmOnClick);
    }

    protected override void OnOpening()
    {
        _InputField.Text = "";
        _ButtonConfirm.Interactable = false;
    }

    protected override void OnFocus() => _InputField.Focus();

    /// <summary>Sends the code. If it is refused, it stays for correction.</summary>
    private async Task ButtonConfirmOnClick()
    {
        if (!await ZUtility.Ask(MoveTitle, MoveQuestion) || !(await ZClient.Instance!.DoAccountTransfer(_InputField.Text)).Succeed())
            return;
        ZDataCache.ClearPrefs();
        ZUtility.RestartGame();
    }
}
