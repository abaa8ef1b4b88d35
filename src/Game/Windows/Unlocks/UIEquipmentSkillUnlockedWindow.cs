using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>A leader's skill or a piece of special equipment that is new.</summary>
public sealed class UIEquipmentSkillUnlockedWindow : UIShowWindow
{
    [FromTemplate] private readonly UIImage _imageTarget = null!;
    [FromTemplate] private readonly UIText _textTargetName = null!;
    [FromTemplate] private readonly UIText _textTargetDescription = null!;

    private Action? _onClickAction;

    public void SetOnClickAction(Action? action) => _onClickAction = action;

    /// <param name="upgradeID">The row of upgrades that says what it is called and what it does.</param>
    public void Assign(long upgradeID)
    {
        ZUpgradeContent content = ZContentManager.Assets.GetUpgrade(upgradeID);
        (_textTargetName.Text, _textTargetDescription.Text) = (content.Name, content.Description);
        ZUtility.SetImageAsync(_imageTarget, upgradeID).Forget();
        Prepare();
    }

    protected override Task OnDismissed()
    {
        _onClickAction?.Invoke();
        return Task.CompletedTask;
    }
}
