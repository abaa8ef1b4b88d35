using Zentor.Engine;
using Zentor.Game.Ui;
using static Zentor.Game.Windows.UIBarConfirmWindow;

namespace Zentor.Game.Windows;

/// <summary>How many drinks shall it be? Says what they cost and how much they are liked. A gift is given one by one.</summary>
public sealed class UIBarSliderConfirmWindow : BarQuestion
{
    /// <summary>The slider begins at the most: the button says so once more.</summary>
    private const long BuySoMany = 810070060;

    private const long DrinksToJoin = 810070007;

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

    /// <summary>What can be paid of them.</summary>
    private int _most = 1;

    private long _toJoin;

    /// <summary>By the player, who gets it again once it can be paid. Null until then.</summary>
    private int? _chosen;

    private Action<long>? _confirmOnClickAction;

    protected override int Count => Math.Min((int)_Slider.Value, _most);

    /// <param name="requiredItemAmount">For one drink.</param>
    /// <param name="tacit">Bond points that one brings.</param>
    public void Assign(ConfirmType type, long requiredItemID, long requiredItemAmount, long tacit)
    {
        (_tacit, _itemMax, _toJoin, _chosen) = (tacit, 1, 0, null);
        bool gift = type == ConfirmType.Gift;
        _goRequiredCoinRoot.SetActive(!gift);
        _goRequiredSliderRoot.SetActive(!gift);
        _goRequiredCoin.SetActive(type == ConfirmType.Coin);
        _goRequiredTicket.SetActive(type == ConfirmType.Ticket);
        Ask(type, requiredItemID, requiredItemAmount);
    }

    /// <summary>As many as may be chosen; no more than can be paid. It stands at the most until the player wants otherwise.</summary>
    public void setItemMax(int max)
    {
        if (_cType == ConfirmType.Gift)
            return;
        _itemMax = max;
        ShowCost();
    }

    /// <summary>At least one: who can't pay that sees it in red, and is led to the shop.</summary>
    public int checkItemMax(int max) =>
        _cType != ConfirmType.Coin || _requiredItemAmount * max <= Owned ? max : Math.Max(1, (int)(Owned / _requiredItemAmount));

    /// <summary>Who needs fewer drinks to join than can be bought is given just these, unless the player wants otherwise.</summary>
    public void OfferToJoin(long drinks)
    {
        _toJoin = drinks;
        _textToJoin.Text = LocalizationManager.Format(DrinksToJoin, drinks);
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
        _Slider.SetWithoutEvent(1); // a new bound that moved the value would count as the player's choice
        _Slider.Max = Math.Max(_most, 1);
        _Slider.SetWithoutEvent(_chosen ?? (joins ? _toJoin : _most));
        ShowChoice();
    }

    protected override void Give() => _confirmOnClickAction?.Invoke(Count);

    private void ShowChoice()
    {
        _textCount.Text = $"{Count}";
        _textConfirm.Text = _cType == ConfirmType.Gift ? LocalizationManager.Get(ZDefine.LOCALIZATION_CONFIRM) : LocalizationManager.Format(BuySoMany, Count);
        _textReceivableTacit.Text = $"+{Count * _tacit}";
        ShowPrice(_textRequiredCoin);
        _btnMinus.Interactable = Count > 1;
        _btnPlus.Interactable = Count < _most;
        _btnConfirm.Interactable = Count > 0;
    }
}
