using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Asks whether the account shall move to another machine, and gets the code for it.</summary>
public sealed class UIOptionAccountDataTransmissionGenerateWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _ButtonConfirm = null!;

    protected override void OnWindowAwake() => _ButtonConfirm.Click.Add(ButtonGenerateCodeOnClick);

    /// <summary>From the moment in which the code is seen nobody is signed in here: the code's window ends in a restart.</summary>
    private async Task ButtonGenerateCodeOnClick()
    {
        NetApplyAccountTransferAck ack = await ZClient.Instance!.ApplyAccountTransfer();
        if (!ack.Succeed())
            return;
        string code = ZUtility.DecodingTransferCode(ack.TransferCode);
        await UIWindowManager.Instance!.OpenWindow<UIOptionAccountDataTransmissionDisplayWindow>(window => window.Assign(code, ack.RemainingSec));
        Clipboard.Copy(code);
        ZClient.Instance.Restart();
    }
}
