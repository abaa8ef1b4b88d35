/*
 * Shows what a purchase gives, its price and what would be left, and runs a stored action if the
 * player agrees. The caller fills the window through Assign and hands over the action through
 * SetConfirmAction. Both buttons close the window, as does a change of day, and closing drops the
 * action, so it has to be set again for each opening.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Asks before an item is bought, and shows its price.</summary>
public sealed class UIMallPurchaseConfirmWindow : UIGenericWindow
{
    [FromTemplate] private readonly SceneObject _goReceivableItemRoot = null!;
    [FromTemplate] private readonly UIImage _imageReceiveItem = null!;
    [FromTemplate] private readonly UIText _textReceiveName = null!;
    [FromTemplate] private readonly UIText _textReceiveDescription = null!;
    [FromTemplate] private readonly UIText _textReceiveAmount = null!;
    [FromTemplate] private readonly SceneObject _goReceivableAircraftRoot = null!;
    [FromTemplate] private readonly UIAircraftUnit _uiAircraftUnit = null!;
    [FromTemplate] private readonly SceneObject _goLimitRoot = null!;
    [FromTemplate] private readonly UIText _textCount = null!;
    [FromTemplate] private readonly UIImage _imageRequiredItem = null!;
    [FromTemplate] private readonly UIText _textRequiredItemAmount = null!;
    [FromTemplate] private readonly UIText _textLeftAfterwards = null!;
    [FromTemplate] private readonly UIImage _imageLeftAfterwards = null!;

    /// <summary>
    /// While this is null, the confirm button merely closes the window.
    /// </summary>
    private Action? _confirmOnClickAction;

    public void SetConfirmAction(Action? action) => _confirmOnClickAction = action;

    /// <param name="maxCount">Maximum of purchases; -1 for no limit.</param>
    public void Assign(long receiveableItemID, long receiveableItemAmount, string receivableItemCategory,
        int maxCount, int remainedCount, long requiredItemID, long requiredItemAmount)
    {
        // The category decides which of the two displays is visible, and only that one is filled
        // below.
        bool isAircraft = receivableItemCategory == ZUtility.GIVE_SCOPE_AIRCRAFT_CATEGORY;
        _goReceivableAircraftRoot.SetActive(isAircraft);
        _goReceivableItemRoot.SetActive(!isAircraft);
        if (isAircraft)
            _uiAircraftUnit.Assign(ZUtility.GetDummyAircraftData(receiveableItemID), "", 0);
        else
            ZUtility.Show(_imageReceiveItem, ShopGoods.PictureOf(receiveableItemID, receiveableItemAmount)).Forget();
        _textReceiveName.Text = ShopGoods.NameOf(receiveableItemID);
        _textReceiveDescription.Text = ShopGoods.DescriptionOf(receiveableItemID);
        _textReceiveAmount.Text = ShopGoods.AmountOf(receiveableItemID, receiveableItemAmount);

        // Only -1 hides the limit; a maximum of 0 still shows it.
        _goLimitRoot.SetActive(maxCount != -1);
        _textCount.Text = ShopGoods.StockOf(remainedCount, maxCount);
        ZUtility.SetImageAsync(_imageRequiredItem, requiredItemID).Forget();
        ZUtility.SetImageAsync(_imageLeftAfterwards, requiredItemID).Forget();
        _textRequiredItemAmount.Text = NumberTexts.Grouped[requiredItemAmount];
        // Owning 500 with a price of 120 shows 380. The number is worked out once here and doesn't
        // follow later changes of the player's stock.
        _textLeftAfterwards.Text = NumberTexts.Grouped[ZItemManager.Instance!.GetOwnedItemCount(requiredItemID) - requiredItemAmount];
    }

    [BoundInTemplate]
    public void ButtonCancelOnClick() => Close().Forget();

    [BoundInTemplate]
    public void ButtonConfirmOnClick()
    {
        // Has to come before Close, since OnClosed clears the action.
        _confirmOnClickAction?.Invoke();
        Close().Forget();
    }

    protected override void OnWindowAwake() => this.Listen(EGameEvent.DAY_CHANGED, () =>
    {
        if (IsRunning)
            Close().Forget(); // the question was about yesterday's stock
    });

    /// <summary>
    /// Keeps a later question from running the purchase of an earlier one.
    /// </summary>
    protected override void OnClosed() => _confirmOnClickAction = null;
}
