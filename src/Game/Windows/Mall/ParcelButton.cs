using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Button for one draw or ten: free, or with its price.</summary>
public sealed class ParcelButton : Component
{
    private const int FreeApartID = 810006042;

    [FromTemplate] private readonly UIButton _free = null!;
    [FromTemplate] private readonly UIText _freeCount = null!;
    [FromTemplate] private readonly Countdown _freeIn = null!;
    [FromTemplate] private readonly UIButton _paid = null!;
    [FromTemplate] private readonly UIText _cost = null!;
    [FromTemplate] private readonly UIImage _costIcon = null!;

    public void SetOnClickAction(Action free, Action paid)
    {
        _free.Click.Add(free);
        _paid.Click.Add(paid);
    }

    /// <param name="give">Row of the price; 0 when no draw is sold.</param>
    /// <param name="again">Called when the next free draw is available.</param>
    public void Show(FreeParcels free, long give, Action again)
    {
        Object.SetActive(free.AreThere || give != 0);
        _free.Object.SetActive(free.IsNow || give == 0);
        _free.Interactable = free.IsNow;
        _paid.Object.SetActive(!free.IsNow && give != 0);
        _freeCount.Text = LocalizationManager.Format(free is { Left: > 1, HoursApart: > 0 } ? FreeApartID : FreeParcels.TodayID,
            free.Left, free.HoursApart);
        _freeIn.Object.SetActive(free is { AreThere: true, IsNow: false });
        if (_freeIn.Object.ActiveSelf)
            free.CountDown(_freeIn, again);
        if (_paid.Object.ActiveSelf)
            ShowPrice(give);
    }

    /// <summary>Shows the price. A player who has too few tickets sees their number, as "2 / 9", and a tap leads to the shop.</summary>
    private void ShowPrice(long give)
    {
        long amount = ZUtility.GetGiveRequiredItemAmount(give, out long item);
        bool canPay = ShopGoods.CanPay(item, amount);
        string price = NumberTexts.Grouped[amount];
        ZUtility.ShowCost(
            _cost, canPay ? price : $"{NumberTexts.Grouped[ZItemManager.Instance!.GetOwnedItemCount(item)]} / {price}", canPay);
        ZUtility.SetImageAsync(_costIcon, item).Forget();
    }
}
