/*
 * Shows the number of tickets given to Assign, with grouped digits, until the player confirms; the
 * opener calls Assign while the window is being opened.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Shows that the player has got a free drink.</summary>
public sealed class UIBarTicketReceivedWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIText _textTicketReceived = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;

    public void Assign(long amount) => _textTicketReceived.Text = NumberTexts.Grouped[amount];

    protected override void OnWindowAwake() => _btnConfirm.Click.Add(Close);
}
