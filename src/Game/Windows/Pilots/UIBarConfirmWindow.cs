/*
 * Assign hands the type and cost to the base class's Ask, ShowCost shows the price that fits the
 * type, and Give runs the action stored by SetConfirmAction.
 */
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>Asks before one drink or present is given.</summary>
public sealed class UIBarConfirmWindow : BarQuestion
{
    public enum ConfirmType
    {
        Ticket,
        Coin,
        Gift,
    }

    [FromTemplate] private readonly SceneObject _goRequiredCoinRoot = null!;
    [FromTemplate] private readonly UIText _textRequiredCoin = null!;
    [FromTemplate] private readonly SceneObject _goRequiredTicketRoot = null!;
    [FromTemplate] private readonly UIText _textRequiredTicket = null!;

    private Action? _confirmOnClickAction;

    public void Assign(ConfirmType type, long requiredItemID, long requiredItemAmount) => Ask(type, requiredItemID, requiredItemAmount);

    public void SetConfirmAction(Action? action) => _confirmOnClickAction = action;

    protected override void ShowCost()
    {
        // Each block depends on its own type, so a Gift shows neither price.
        _goRequiredCoinRoot.SetActive(_cType == ConfirmType.Coin);
        _goRequiredTicketRoot.SetActive(_cType == ConfirmType.Ticket);
        ShowPrice(_textRequiredCoin);
        ShowPrice(_textRequiredTicket);
    }

    /// <summary>
    /// Does nothing without an action. The action isn't cleared afterwards, so it stays until
    /// SetConfirmAction replaces it.
    /// </summary>
    protected override void Give() => _confirmOnClickAction?.Invoke();
}
