using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Asks somebody who has just got a fine aircraft to say a word about the game on its page.</summary>
public sealed class UIAppStoreConfirmWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _btnClose = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;

    protected override void OnWindowAwake()
    {
        _btnClose.Click.Add(Close);
        _btnConfirm.Click.AddOnce(() =>
        {
            ZUtility.DoOpenAppStore().Forget();
            return Close();
        });
    }
}
