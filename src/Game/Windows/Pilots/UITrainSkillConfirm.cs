using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Says what a skill still waits for.</summary>
public sealed class UITrainSkillConfirm : TrainConfirmPanel
{
    private const long Needs = 800300047;

    [FromTemplate] private readonly UIText _message = null!;

    /// <param name="message">A rank's name.</param>
    public void Show(string message)
    {
        _message.Text = LocalizationManager.Format(Needs, message);
        ZoomIn();
    }
}
