/*
 * Shows the picture, name and description of an upgrade row, and runs an optional callback when a
 * tap dismisses it. Assign has to come before the base class's PlayTimelineEffect and WaitFinish.
 */
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>Shows a new skill of the leader, or new special equipment.</summary>
public sealed class UIEquipmentSkillUnlockedWindow : UIShowWindow
{
    [FromTemplate] private readonly UIImage _imageTarget = null!;
    [FromTemplate] private readonly UIText _textTargetName = null!;
    [FromTemplate] private readonly UIText _textTargetDescription = null!;

    private Action? _onClickAction;

    public void SetOnClickAction(Action? action) => _onClickAction = action;

    /// <param name="upgradeID">Upgrade row with its name and description.</param>
    public void Assign(long upgradeID)
    {
        ZUpgradeContent content = ZContentManager.Assets.GetUpgrade(upgradeID);
        _textTargetName.Text = content.Name;
        _textTargetDescription.Text = content.Description;
        ZUtility.SetImageAsync(_imageTarget, upgradeID).Forget();
        // Creates the task behind WaitFinish, which would otherwise count as completed already.
        Prepare();
    }

    protected override Task OnDismissed()
    {
        // Leave awaits this before Close, so the callback runs first.
        _onClickAction?.Invoke();
        return Task.CompletedTask;
    }
}
