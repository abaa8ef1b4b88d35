using Zentor.Engine;
using Zentor.Game.Ui;
using static Zentor.Game.Windows.UIBarConfirmWindow;

namespace Zentor.Game.Windows;

/// <summary>Asks how many drinks to give, with their price and bond points. Presents are given one by one.</summary>
public sealed class UIBarSliderConfirmWindow : BarQuestion
{
    /// <summary>Text of the button, with the number.</summary>
    private const long BuySoMany = 810070060;

    [FromTemplate] private readonly SceneObject _goRequiredCoinRoot = null!;
    [FromTemplate] private readonly UIText _textRequiredCoin = null!;
    [FromTemplate] private readonly SceneObject _goRequiredCoin = null!;
    [FromTemplate] private readonly SceneObject _goRequiredTicket = null!;
    [FromTemplate] private readonly SceneObject _goRequiredSliderRoot = null!;
    [FromTemplate] private readonly UIButton _btnPlus = null!;
    [FromTemplate] private readonly UIButton _btnMinus = null!;
    [FromTemplate] private readonly UISlider _Slider = null!;
    [FromTemplate] private readonly UIText _textCount = null!;
    [FromTemplate] private readonly UIButton _btnToJoin = null!;
    [FromTemplate] private readonly UIText _textToJoin = null!;
    [FromTemplate] private readonly UIText _textReceivableTacit = null!;
    [FromTemplate] private readonly UIText _textConfirm = null!;

    private long _tacit;
    private int _itemMax = 1;

    /// <summary>Highest number that the player can pay.</summary>
    private int _most = 1;

    private long _toJoin;

    /// <summary>The number that the player has chosen. It is restored when the player can pay it again. Null for none.</summary>
    private int? _chosen;

    private Action<long>? _confirmOnClickAction;

    protected override int Count => Math.Min((int)_Slider.Value, _most);

    /// <param name="requiredItemAmount">Price of one drink.</param>
    /// <param name="tacit">Bond points of one drink.</param>
    public void Assign(ConfirmType type, long requiredItemID, long requiredItemAmount, long tacit)
    {
        _tacit = tacit;
        _itemMax = 1;
        _toJoin = 0;
        _chosen = null;
        bool gift = type == ConfirmType.Gift;
        _goRequiredCoinRoot.SetActive(!gift);
        _goRequiredSliderRoot.SetActive(!gift);
        _goRequiredCoin.SetActive(type == ConfirmType.Coin);
        _goRequiredTicket.SetActive(type == ConfirmType.Ticket);
        Ask(type, requiredItemID, requiredItemAmount);
    }

    /// <summary>Sets the highest number. The slider begins there, or at the number that the player can pay.</summary>
    public void setItemMax(int max)
    {
        if (_cType == ConfirmType.Gift)
            return;
        _itemMax = max;
        ShowCost();
    }

    /// <summary>
    /// The highest number that the player can pay, but at least 1: its price is shown in red then, and the button leads to the shop.
    /// </summary>
    public int checkItemMax(int max) =>
        _cType != ConfirmType.Coin || _requiredItemAmount * max <= Owned ? max : Math.Max(1, (int)(Owned / _requiredItemAmount));

    /// <summary>Sets the slider to the number after which the pilot joins, unless the player has chosen another one.</summary>
    public void OfferToJoin(long drinks)
    {
        _toJoin = drinks;
        _textToJoin.Text = LocalizationManager.Format(ZDefine.LOCALIZATION_BAR_DRINKS_TO_JOIN, drinks);
        ShowCost();
    }

    public void SetConfirmAction(Action<long>? action) => _confirmOnClickAction = action;

    [BoundInTemplate]
    public void onClickSlider()
    {
        _chosen = (int)_Slider.Value;
        ShowChoice();
    }

    protected override void OnWindowAwake()
    {
        base.OnWindowAwake();
        _btnToJoin.Click.Add(() => _Slider.Value = _toJoin);
        _btnPlus.Click.Add(() => _Slider.Value++);
        _btnMinus.Click.Add(() => _Slider.Value--);
    }

    protected override void ShowCost()
    {
        _most = checkItemMax(_itemMax);
        bool joins = _toJoin > 0 && _toJoin < _most;
        _btnToJoin.Object.SetActive(joins);
        _Slider.SetWithoutEvent(1); // otherwise the new range would change the value and raise an event, as if the player had chosen it
        _Slider.Max = Math.Max(_most, 1);
        _Slider.SetWithoutEvent(_chosen ?? (joins ? _toJoin : _most));
        ShowChoice();
    }

    protected override void Give() => _confirmOnClickAction?.Invoke(Count);

    private void ShowChoice()
    {
        _textCount.Text = $"{Count}";
        _textConfirm.Text = _cType == ConfirmType.Gift
            ? LocalizationManager.Get(ZDefine.LOCALIZATION_CONFIRM)
            : LocalizationManager.Format(BuySoMany, Count);
        _textReceivableTacit.Text = $"+{Count * _tacit}";
        ShowPrice(_textRequiredCoin);
        _btnMinus.Interactable = Count > 1;
        _btnPlus.Interactable = Count < _most;
        _btnConfirm.Interactable = Count > 0;
    }
}
