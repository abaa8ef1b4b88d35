/*
 * Collects the price of an action and runs the action only when the account can pay the coin and
 * stone parts. The opener fills in texts, costs and the action through the setters; the two costs
 * are remembered, because both the confirming button and each RESOURCE_CHANGED event compare them
 * again with the current account. A press on the confirming button thus ends either in the shop,
 * with this window still open, or in the action followed by closing.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Asks before an action that costs items. A player who can't pay is led to the shop.</summary>
public sealed class UIMaterialConsumedConfirmWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _ButtonCancel = null!;
    [FromTemplate] private readonly UIButton _ButtonConfirm = null!;
    [FromTemplate] private readonly UIText _TextWindowTitle = null!;
    [FromTemplate] private readonly UIText _TextTipsMessage = null!;
    [FromTemplate] private readonly SceneObject _GameObjectMainMessage = null!;
    [FromTemplate] private readonly UIText _TextMainMessage = null!;
    [FromTemplate] private readonly SceneObject _GameObjectConsumeMaterialCoin = null!;
    [FromTemplate] private readonly UIText _TextItemRequiredCoin = null!;
    [FromTemplate] private readonly SceneObject _GameObjectConsumeMaterialStone = null!;
    [FromTemplate] private readonly UIText _TextItemRequiredStone = null!;
    [FromTemplate] private readonly SceneObject _GameObjectConsumeMaterialItem = null!;

    [FromTemplate] private readonly ConsumedItems _items = null!;

    /// <summary>
    /// Kept after a press, so an opener that uses the window again has to set its own action or
    /// null.
    /// </summary>
    private Action<long>? _onClickAction;
    private long _CostCoin;
    private long _CostStone;

    /// <summary>
    /// Read anew at each use, never stored. Without an account the balance counts as 0, so any cost
    /// above 0 can't be paid.
    /// </summary>
    private static long Coin => ZClient.Account?.Coin ?? 0;

    private static long Stone => ZClient.Account?.Stone ?? 0;

    public void SetWindowTitle(string? Title, string? Tips)
    {
        _TextWindowTitle.Text = Title ?? "";
        _TextTipsMessage.Text = Tips ?? "";
    }

    public void SetMessage(bool IsEnable, string Value)
    {
        _GameObjectMainMessage.SetActive(IsEnable);
        if (IsEnable)
            _TextMainMessage.Text = Value;
    }

    /// <summary>
    /// IsEnable only shows or hides the block. Value is remembered in both cases and counts for the
    /// payment, so pass 0 when there is no coin cost.
    /// </summary>
    public void SetCoin(bool IsEnable, long Value)
    {
        _CostCoin = Value;
        SetCost(_GameObjectConsumeMaterialCoin, _TextItemRequiredCoin, IsEnable, Value, Coin);
        ShowWhetherPayable();
    }

    public void SetStone(bool IsEnable, long Value)
    {
        _CostStone = Value;
        SetCost(_GameObjectConsumeMaterialStone, _TextItemRequiredStone, IsEnable, Value, Stone);
        ShowWhetherPayable();
    }

    /// <param name="books">Number of each item that is needed.</param>
    /// <param name="maxBooks">Number of each item that the player has.</param>
    public void AssignItem(bool IsEnable, long[] itemID, int[] books, int[] maxBooks)
    {
        // Items are only displayed: neither the look of the confirming button nor its check uses
        // these numbers.
        _GameObjectConsumeMaterialItem.SetActive(IsEnable);
        if (IsEnable)
            _items.Assign(itemID, books, maxBooks);
    }

    /// <param name="action">Called for the confirming button, with 0.</param>
    public void SetOnClickAction(Action<long>? action) => _onClickAction = action;

    [BoundInTemplate]
    public Task ButtonCancelOnClick() => Close();

    public Task ButtonConfirmOnClick()
    {
        // Stone is checked before coin, so a player who lacks both is led to the stone shop first.
        // An exact balance is enough: with a cost of 50, owning 49 opens the shop and owning 50
        // goes on.
        if (_CostStone > 0 && Stone < _CostStone)
        {
            ZUtility.ShowMallGeneralContentWindow(ZDefine.ITEM_STONE, false, _CostStone);
            return Task.CompletedTask;
        }

        if (_CostCoin > 0 && Coin < _CostCoin)
        {
            ZUtility.ShowMallGeneralContentWindow(ZDefine.ITEM_COIN, false, _CostCoin);
            return Task.CompletedTask;
        }

        // Runs before Close, so the action starts while this window is still open. Without an
        // action the button just closes the window.
        _onClickAction?.Invoke(0);
        return Close();
    }

    protected override void OnWindowAwake()
    {
        _ButtonCancel.Click.Add(ButtonCancelOnClick);
        _ButtonConfirm.Click.Add(ButtonConfirmOnClick);
        _GameObjectMainMessage.SetActive(true);
        _GameObjectConsumeMaterialCoin.SetActive(true);
        _GameObjectConsumeMaterialStone.SetActive(true);
        // Registered with this window as the owner, which is how OnWindowDestroy removes it again.
        GameEventManager.RegisterEvent(EGameEvent.RESOURCE_CHANGED, OnResourceChanged, this);
    }

    protected override void OnWindowDestroy()
    {
        _ButtonCancel.Click.Clear();
        _ButtonConfirm.Click.Clear();
        GameEventManager.UnregisterEvent(this);
    }

    private static void SetCost(SceneObject block, UIText text, bool shown, long cost, long owned)
    {
        block.SetActive(shown);
        if (shown)
            ShowCost(text, cost, owned);
    }

    private static void ShowCost(UIText text, long cost, long owned) =>
        ZUtility.ShowCost(text, "- " + NumberTexts.Grouped[cost], owned >= cost);

    private void OnResourceChanged(GameEventArgs args)
    {
        // A cost of 0 has no amount to update, so its text is left alone.
        if (_CostStone > 0)
            ShowCost(_TextItemRequiredStone, _CostStone, Stone);
        if (_CostCoin > 0)
            ShowCost(_TextItemRequiredCoin, _CostCoin, Coin);
        // Comes after both texts because one button stands for both costs. A balance below 0
        // counts as 0 there, so that a cost of 0 never makes the button grey.
        ShowWhetherPayable();
    }

    /// <summary>Makes the button grey when the player can't pay. It still takes taps, which lead to the shop.</summary>
    private void ShowWhetherPayable() => _ButtonConfirm.LooksDisabled = _CostStone > Math.Max(Stone, 0) || _CostCoin > Math.Max(Coin, 0);
}
