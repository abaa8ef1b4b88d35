using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Asks before a component is taken out, which costs stones.</summary>
public sealed class UIHangarAircraftUpgradeComponentRemoveWindow : UIGenericWindow
{
    private const long _GoldRequiredID = ZDefine.ITEM_STONE;

    [FromTemplate] private readonly UIButton _btnCancel = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;
    [FromTemplate] private readonly UIRewardItem _rewardItem = null!;
    [FromTemplate] private readonly UIText _textUnit = null!;
    [FromTemplate] private readonly UIText _textNow = null!;
    [FromTemplate] private readonly UIText _textGain = null!;
    [FromTemplate] private readonly UIText _textCost = null!;
    [FromTemplate] private readonly UIText _textOwned = null!;

    private int _ComponentsItemIndex;
    private int _RequiredGold;
    private Action<long>? _onClickAction;

    private static int Stones => ZClient.Account?.Stone ?? 0;

    /// <param name="index">Number of the slot.</param>
    /// <param name="ItemCount">Price in stones.</param>
    /// <param name="ItemRequired">Number of components that the player gets back.</param>
    public void Assign(int index, int ItemCount, long ItemRequired, long ItemID)
    {
        _ComponentsItemIndex = index;
        _RequiredGold = ItemCount;
        _rewardItem.Assign(ItemID, $"{ItemRequired}");
        OnEventResourceChanged();
    }

    /// <summary>Shows the part's value, and this component's share in it.</summary>
    public void ShowGain(string unit, string now, string gain)
    {
        _textUnit.Text = unit;
        _textNow.Text = now;
        _textGain.Text = "+" + gain;
    }

    /// <param name="action">Called for the confirming button, with the slot's number.</param>
    public void SetOnClickAction(Action<long>? action) => _onClickAction = action;

    protected override void OnWindowAwake()
    {
        _btnCancel.Click.Add(Close);
        _btnConfirm.Click.Add(ButtonConfirmOnClick);
        this.Listen(EGameEvent.RESOURCE_CHANGED, OnEventResourceChanged);
    }

    private async Task ButtonConfirmOnClick()
    {
        if (Stones < _RequiredGold)
        {
            ZUtility.ShowMallGeneralContentWindow(_GoldRequiredID, false, _RequiredGold);
            return;
        }

        _onClickAction?.Invoke(_ComponentsItemIndex);
        await Close();
    }

    private void OnEventResourceChanged()
    {
        ZUtility.ShowCost(_textCost, "-  " + NumberTexts.Grouped[_RequiredGold], Stones >= _RequiredGold);
        _btnConfirm.LooksDisabled = Stones < _RequiredGold; // still takes taps, which lead to the shop
        _textOwned.Text = NumberTexts.Grouped[Stones];
    }
}
