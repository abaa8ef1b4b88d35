using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>How many drinks shall it be? Says what they cost and how much they are liked. A gift is given one by one.</summary>
public sealed class UIBarSliderConfirmWindow : UIGenericWindow
{
    public enum ConfirmType
    {
        Ticket,
        Coin,
        Gift,
    }

    /// <summary>The slider begins at the most: the button says so once more.</summary>
    private const long BuySoMany = 810070060;

    private const long DrinksToJoin = 810070007;

    private static readonly (long Title, long Line)[] _texts =
    [
        (ZDefine.LOCALIZATION_BAR_SEND_DRINK_TITLE, ZDefine.LOCALIZATION_BAR_SEND_DRINK_BY_TICKET_DESC),
        (ZDefine.LOCALIZATION_BAR_SEND_DRINK_TITLE, ZDefine.LOCALIZATION_BAR_SEND_DRINK_BY_COIN_DESC),
        (ZDefine.LOCALIZATION_BAR_SEND_GIFT_TITLE, ZDefine.LOCALIZATION_BAR_SEND_GIFT_DESC),
    ];

    [FromTemplate] private readonly UIText _textTitle = null!;
    [FromTemplate] private readonly UIText _textDesc = null!;
    [FromTemplate] private readonly SceneObject _goRequiredCoinRoot = null!;
    [FromTemplate] private readonly UIText _textRequiredCoin = null!;
    [FromTemplate] private readonly SceneObject _goRequiredCoin = null!;
    [FromTemplate] private readonly SceneObject _goRequiredTicket = null!;
    [FromTemplate] private readonly SceneObject _goRequiredItemRoot = null!;
    [FromTemplate] private readonly UIImage _imageRequiredItem = null!;
    [FromTemplate] private readonly SceneObject _goRequiredSliderRoot = null!;
    [FromTemplate] private readonly UIButton _btnPlus = null!;
    [FromTemplate] private readonly UIButton _btnMinus = null!;
    [FromTemplate] private readonly UISlider _Slider = null!;
    [FromTemplate] private readonly UIText _textCount = null!;
    [FromTemplate] private readonly UIButton _btnToJoin = null!;
    [FromTemplate] private readonly UIText _textToJoin = null!;
    [FromTemplate] private readonly UIText _textReceivableTacit = null!;
    [FromTemplate] private readonly UIButton _btnCancel = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;
    [FromTemplate] private readonly UIText _textConfirm = null!;
    [FromTemplate] private readonly UIImage _imageTitle = null!;

    /// <summary>For drinks, and for a gift.</summary>
    [FromTemplate] private readonly Sprite[] _titleIcons = null!;

    private ConfirmType _cType;
    private long _requiredItemID;
    private long _requiredItemAmount;
    private long _tacit;
    private int _itemMax = 1;
    private long _toJoin;
    private Action<long>? _confirmOnClickAction;

    private bool IsCoinEnough => _cType != ConfirmType.Coin || Owned >= _requiredItemAmount;

    private int Owned => ZItemManager.Instance.GetOwnedItemCount(_requiredItemID);

    /// <param name="requiredItemAmount">For one drink.</param>
    /// <param name="tacit">Bond points that one brings.</param>
    public void Assign(ConfirmType type, long requiredItemID, long requiredItemAmount, long tacit)
    {
        (_cType, _requiredItemID, _requiredItemAmount, _tacit) = (type, requiredItemID, requiredItemAmount, tacit);
        (_textTitle.TextID, _textDesc.TextID) = _texts[(int)type];
        bool gift = type == ConfirmType.Gift;
        _goRequiredCoinRoot.SetActive(!gift);
        _goRequiredSliderRoot.SetActive(!gift);
        _goRequiredItemRoot.SetActive(gift);
        _goRequiredCoin.SetActive(type == ConfirmType.Coin);
        _goRequiredTicket.SetActive(type == ConfirmType.Ticket);
        if (gift)
            ZUtility.SetImageAsync(_imageRequiredItem, requiredItemID).Forget();
        _imageTitle.Sprite = _titleIcons[gift ? 1 : 0];
        setItemMax(1);
    }

    /// <summary>As many as may be chosen; no more than can be paid. It stands at the most.</summary>
    public void setItemMax(int max)
    {
        _itemMax = _cType == ConfirmType.Gift ? 1 : max;
        int most = checkItemMax(_itemMax);
        _Slider.Max = most;
        _Slider.Value = most;
        onClickSlider();
    }

    /// <summary>At least one: who can't pay that sees it in red, and is led to the shop.</summary>
    public int checkItemMax(int max) =>
        _cType != ConfirmType.Coin || _requiredItemAmount * max <= Owned ? max : Math.Max(1, (int)(Owned / _requiredItemAmount));

    /// <summary>Who needs fewer drinks to join than can be bought is given just these, unless the player wants otherwise.</summary>
    public void OfferToJoin(long drinks)
    {
        _toJoin = drinks;
        bool offered = drinks > 0 && drinks < _Slider.Max;
        _btnToJoin.Object.SetActive(offered);
        if (offered)
            _Slider.Value = drinks;
        _textToJoin.Text = LocalizationManager.Format(DrinksToJoin, drinks);
    }

    public void SetConfirmAction(Action<long>? action) => _confirmOnClickAction = action;

    [BoundInTemplate]
    public void onClickSlider()
    {
        int count = (int)_Slider.Value;
        _textCount.Text = $"{count}";
        _textConfirm.Text = _cType == ConfirmType.Gift ? LocalizationManager.Get(ZDefine.LOCALIZATION_CONFIRM) : LocalizationManager.Format(BuySoMany, count);
        _textReceivableTacit.Text = $"+{count * _tacit}";
        ZUtility.ShowCost(_textRequiredCoin, "-  " + NumberTexts.Grouped[count * _requiredItemAmount], Owned >= count * _requiredItemAmount);
        _btnMinus.Interactable = count > 1;
        _btnPlus.Interactable = count < _Slider.Max;
        _btnConfirm.Interactable = count > 0;
    }

    protected override void OnWindowAwake()
    {
        _btnCancel.Click.Add(Close);
        _btnToJoin.Click.Add(() => _Slider.Value = _toJoin);
        _btnPlus.Click.Add(() => _Slider.Value++);
        _btnMinus.Click.Add(() => _Slider.Value--);
        _btnConfirm.Click.AddOnce(Confirm);
        this.Listen(EGameEvent.RESOURCE_CHANGED, () =>
        {
            if (Object.ActiveSelf && !Closing)
                setItemMax(_itemMax);
        });
    }

    private async Task Confirm()
    {
        if (!IsCoinEnough)
        {
            ZUtility.ShowMallGeneralContentWindow(_requiredItemID, false, (long)_Slider.Value * _requiredItemAmount);
            return;
        }

        _confirmOnClickAction?.Invoke((long)_Slider.Value);
        await Close();
    }
}
