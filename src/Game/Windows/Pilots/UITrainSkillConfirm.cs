using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Tells how to unlock a skill.</summary>
public sealed class UITrainSkillConfirm : TrainConfirmPanel
{
    private const long Needs = ZDefine.LOCALIZATION_LEADER_TRAINING_SKILL_REQUIRED_RANK;

    [FromTemplate] private readonly UIText _message = null!;

    /// <param name="message">Name of the required rank.</param>
    public void Show(string message)
    {
        _message.Text = LocalizationManager.Format(Needs, message);
        ZoomIn();
    }
}
