/*
 * The caller sets the price and the action; confirming closes the window and then runs the action,
 * while the other button only closes.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Asks before stones are paid for new pilots in the bar.</summary>
public sealed class UIBarRefreshingConfirmWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _btnConfirm = null!;
    [FromTemplate] private readonly UIButton _btnClose = null!;
    [FromTemplate] private readonly UIText _textStone = null!;

    private Action? _onClickAction;

    public void SetRequiredStone(long stone) => _textStone.Text = "-  " + NumberTexts.Grouped[stone];

    public void SetOnClickAction(Action? action) => _onClickAction = action;

    protected override void OnWindowAwake()
    {
        _btnClose.Click.Add(Close);
        _btnConfirm.Click.AddOnce(async () =>
        {
            // Awaited so that the action starts only when this question is closed.
            await Close();
            _onClickAction?.Invoke();
        });
    }
}
