using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Shows a result in the lobby, after flights by express. Each result uses a new window.</summary>
public sealed class UIBattleResultWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIBattleResult2G _resultInstance = null!;

    public override Task GoBack()
    {
        _resultInstance.GoOn();
        return Task.CompletedTask;
    }

    [BoundInTemplate]
    public void ButtonContinueOnClicked() => Close().Forget();

    protected override void OnOpening() => _resultInstance.Assign();

    protected override void OnOpened() => _resultInstance.Animate();

    protected override void OnClosed() => Object.Destroy();
}
