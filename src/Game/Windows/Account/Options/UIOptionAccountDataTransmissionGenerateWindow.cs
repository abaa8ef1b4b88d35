using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Asks whether to move the account to another device, and requests the code for it.</summary>
public sealed class UIOptionAccountDataTransmissionGenerateWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _ButtonConfirm = null!;

    protected override void OnWindowAwake() => _ButtonConfirm.Click.Add(ButtonGenerateCodeOnClick);

    /// <summary>Requests the code, signs out and shows it.</summary>
    private async Task ButtonGenerateCodeOnClick()
    {
        NetApplyAccountTransferAck ack = await ZClient.Instance!.ApplyAccountTransfer();
        if (!ack.Succeed())
            return;
        string code = ZDataCache.MakePlain(ZUtility.DecodingTransferCode(ack.TransferCode));
        await UIWindowManager.Instance!.OpenWindow<UIOptionAccountDataTransmissionDisplayWindow>(window =>
            window.Assign(code, ack.RemainingSec));
        Clipboard.Copy(code);
        ZClient.Instance.Restart();
    }
}
