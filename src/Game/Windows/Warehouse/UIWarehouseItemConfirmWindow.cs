/*
 * Lets the player choose how many of one item to sell and sends the sale to the server. Assign
 * must run first: it loads the price and the owned amount and starts with 0 selected. The slider
 * and the plus and minus buttons lead to Select, which limits the amount and updates the controls;
 * the confirm button sends that amount.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Asks how many of an item to sell, and shows the price.</summary>
public sealed class UIWarehouseItemConfirmWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIImage _imageItem = null!;
    [FromTemplate] private readonly UIText _textName = null!;
    [FromTemplate] private readonly UISlider _slider = null!;
    [FromTemplate] private readonly UIText _textSelectedAmount = null!;
    [FromTemplate] private readonly UIText _textOwnedAmount = null!;
    [FromTemplate] private readonly UIText _textReceiveCoin = null!;
    [FromTemplate] private readonly UIButton _btnMinus = null!;
    [FromTemplate] private readonly UIButton _btnPlus = null!;
    [FromTemplate] private readonly UIButton _btnCancel = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;

    private long _itemDesignID;
    /// <summary>
    /// The server is given this ID, while the price and the owned amount are looked up by design
    /// ID.
    /// </summary>
    private long _itemEntityID;
    private long _itemPrice;
    private int _ownedAmount;
    private int _selectedAmount;

    public void Assign(long itemDesignID)
    {
        _itemDesignID = itemDesignID;
        _itemEntityID = ZUtility.GetOwnedItemEntityIDByDesignID(itemDesignID);
        _itemPrice = ZentorDocument.Instance!.Items.GetValueOrDefault(itemDesignID)?.SellingPrice ?? 0;
        _ownedAmount = ZItemManager.Instance.GetOwnedItemCount(itemDesignID);
        ShowItem(itemDesignID);
        _slider.SetWithoutEvent(0); // otherwise the new range would change the value and raise an event, as if the player had chosen it
        // Keeps the range from being empty when nothing is owned; Select still limits the amount
        // to 0.
        _slider.Max = Math.Max(_ownedAmount, 1);
        Select(0);
    }

    protected override void OnWindowAwake()
    {
        _slider.Changed.Add(value => Select((int)MathF.Round(value)));
        _btnMinus.Click.Add(() => Select(_selectedAmount - 1));
        _btnPlus.Click.Add(() => Select(_selectedAmount + 1));
        _btnCancel.Click.Add(Close);
        _btnConfirm.Click.AddOnce(ServerItemSelling);
    }

    private void ShowItem(long id)
    {
        ZItemContent item = ZContentManager.Assets.GetItem(id);
        _textName.Text = item.Name;
        ZUtility.SetCachedSprite(_imageItem, item.ImageAddr, false).Forget();
    }

    private void Select(int amount)
    {
        // Callers may ask for one too many or too few: with 5 owned, 6 becomes 5 and -1 becomes 0.
        _selectedAmount = Math.Clamp(amount, 0, _ownedAmount);
        // Changed calls Select, so the slider is set without an event to keep Select from calling
        // itself.
        _slider.SetWithoutEvent(_selectedAmount);
        _textSelectedAmount.Text = NumberTexts.Grouped[_selectedAmount];
        _textOwnedAmount.Text = NumberTexts.Grouped[_ownedAmount];
        _textReceiveCoin.Text = NumberTexts.Grouped[_itemPrice * _selectedAmount];
        // Nothing can be sold at 0, which is also the state right after Assign.
        _btnMinus.Interactable = _btnConfirm.Interactable = _selectedAmount != 0;
        _btnPlus.Interactable = _selectedAmount < _ownedAmount;
    }

    private async Task ServerItemSelling()
    {
        NetItemSellingAck ack = await ZClient.Instance!.ItemSelling([new IdNumber(_itemEntityID, _selectedAmount)]);
        if (ack.Succeed())
            UIWarehouseAircraftSellConfirmWindow.ShowCoins(ack.TotalSellingPrice).Forget();
        await Close();
    }
}
