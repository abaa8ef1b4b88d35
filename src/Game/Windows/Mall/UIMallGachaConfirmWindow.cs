/*
 * Asks the player to confirm a paid draw, showing price, owned amount and balance. The caller
 * fills it with Assign and ShowParcels and sets the action, which runs only on confirmation.
 * Cancelling, a change of day and confirming all close the window, and closing clears the action,
 * so it must be set for each opening.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Asks before a draw is paid, and shows what the player has left afterwards.</summary>
public sealed class UIMallGachaConfirmWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIText _textTitle = null!;
    [FromTemplate] private readonly UIText _textDesc = null!;
    [FromTemplate] private readonly UIText _textParcels = null!;

    /// <summary>Pictures of further parcels: one for two, both for more.</summary>
    [FromTemplate] private readonly SceneObject[] _neighbours = null!;

    [FromTemplate] private readonly UIImage[] _boxes = null!;
    [FromTemplate] private readonly UIImage[] _strings = null!;
    [FromTemplate] private readonly UIImage _imageRequiredItem = null!;
    [FromTemplate] private readonly UIText _textRequiredItemAmount = null!;
    [FromTemplate] private readonly UIImage _imageOwnedItem = null!;
    [FromTemplate] private readonly UIText _textOwnedItem = null!;
    [FromTemplate] private readonly UIText _textOwnedAmount = null!;
    [FromTemplate] private readonly UIText _textRemainedAmount = null!;

    private Action? _confirmOnClickAction;

    public void SetConfirmAction(Action? action) => _confirmOnClickAction = action;

    /// <summary>Shows this number of parcels.</summary>
    public void ShowParcels(long gacha, int parcels)
    {
        // Box and string of a parcel share an index, so _strings needs at least as many entries as
        // _boxes.
        for (int i = 0; i < _boxes.Length; i++)
            UIParcel.Show(gacha, _boxes[i], _strings[i]).Forget();
        _textParcels.Text = parcels > 1 ? $"x{parcels}" : "";
        // The main parcel counts as the first, so neighbour i needs more than i + 1: one parcel
        // shows none, two show the first, ten show both of two.
        for (int i = 0; i < _neighbours.Length; i++)
            _neighbours[i].SetActive(parcels > i + 1);
    }

    /// <summary>
    /// Doesn't check whether the price can be paid. The caller has to do that first, or the balance
    /// below becomes negative: 100 owned at a price of 300 would show -200.
    /// </summary>
    public void Assign(long costItemID, long costAmount, string title, string desc)
    {
        _textTitle.Text = title;
        _textDesc.Text = desc;
        long owned = ZItemManager.Instance!.GetOwnedItemCount(costItemID);
        _textOwnedItem.Text = ShopGoods.NameOf(costItemID);
        ZUtility.SetImageAsync(_imageRequiredItem, costItemID).Forget();
        ZUtility.SetImageAsync(_imageOwnedItem, costItemID).Forget();
        _textRequiredItemAmount.Text = NumberTexts.Grouped[costAmount];
        _textOwnedAmount.Text = NumberTexts.Grouped[owned];
        _textRemainedAmount.Text = NumberTexts.Grouped[owned - costAmount];
    }

    [BoundInTemplate]
    public void ButtonCancelOnClick() => Close().Forget();

    [BoundInTemplate]
    public void ButtonConfirmOnClick()
    {
        // Taken out before Close, because OnClosed sets the field to null and the draw would be
        // lost. The action runs after closing has begun, without waiting for its end.
        Action? confirm = _confirmOnClickAction;
        Close().Forget();
        confirm?.Invoke();
    }

    /// <summary>
    /// A window that isn't running has nothing to close.
    /// </summary>
    protected override void OnWindowAwake() => this.Listen(EGameEvent.DAY_CHANGED, () =>
    {
        if (IsRunning)
            Close().Forget(); // one may be free now
    });

    /// <summary>
    /// Without this, a later opening that sets no action would repeat the draw confirmed for the
    /// last one.
    /// </summary>
    protected override void OnClosed() => _confirmOnClickAction = null;
}
