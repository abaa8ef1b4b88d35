using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>An invisible window that blocks touches while another window prepares its animation.</summary>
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
