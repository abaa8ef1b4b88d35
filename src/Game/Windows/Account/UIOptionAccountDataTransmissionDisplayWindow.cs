using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The tag for the suitcase. Nobody is signed in behind it, so nothing closes it but the restart at its end.</summary>
public sealed class UIOptionAccountDataTransmissionDisplayWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIText _TextGenerateCode = null!;
    [FromTemplate] private readonly Countdown _TextCountDownSecond = null!;

    /// <summary>When the server doesn't say how long the code is valid.</summary>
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

    /// <summary>Sooner than the code runs out, when it has been typed in.</summary>
    [BoundInTemplate]
    public void ButtonDoneOnClick() => ZUtility.RestartGame();
}
