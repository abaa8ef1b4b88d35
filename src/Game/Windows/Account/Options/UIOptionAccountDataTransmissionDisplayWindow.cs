using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// Shows the code that moves the account to another device. The player is signed out already, so the window ends with a restart of the
/// game.
/// </summary>
public sealed class UIOptionAccountDataTransmissionDisplayWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIText _TextGenerateCode = null!;
    [FromTemplate] private readonly Countdown _TextCountDownSecond = null!;

    /// <summary>Seconds that the code is valid, when the server doesn't tell.</summary>
    [FromTemplate] private readonly int _CountDownSecond = 180;

    public void Assign(string code, int seconds)
    {
        _TextGenerateCode.Text = code;
        _TextCountDownSecond.Begin(seconds < 1 ? _CountDownSecond : seconds, ZUtility.RestartGame,
            left => LocalizationManager.Format(ZDefine.LOCALIZATION_OPTION_ACCOUNT_EXPIRES_IN_SECONDS, left));
    }

    public override Task GoBack() => Task.CompletedTask;

    [BoundInTemplate]
    public void ButtonCopyOnClick() => UIOptionAccountWindow.Copy(_TextGenerateCode.Text);

    /// <summary>Restarts the game before the code has expired, when the player has used it.</summary>
    [BoundInTemplate]
    public void ButtonDoneOnClick() => ZUtility.RestartGame();
}
