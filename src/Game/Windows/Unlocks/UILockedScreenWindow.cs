using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Nothing to see: it keeps the player's hands still while another window prepares its show.</summary>
public sealed class UILockedScreenWindow : UIGenericWindow
{
    private Action? _onClickAction;

    public void SetOnClickAction(Action? onClickAction) => _onClickAction = onClickAction;

    [BoundInTemplate]
    public async Task ButtonCloseOnClick()
    {
        _onClickAction?.Invoke();
        await Close();
    }
}
