using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// Base of the questions before a pilot gets a drink or present, with its price. A player with too few coins is led to the shop.
/// </summary>
public abstract class BarQuestion : UIGenericWindow
{
    private static readonly (long Title, long Line)[] _texts =
    [
        (ZDefine.LOCALIZATION_BAR_SEND_DRINK_TITLE, ZDefine.LOCALIZATION_BAR_SEND_DRINK_BY_TICKET_DESC),
        (ZDefine.LOCALIZATION_BAR_SEND_DRINK_TITLE, ZDefine.LOCALIZATION_BAR_SEND_DRINK_BY_COIN_DESC),
        (ZDefine.LOCALIZATION_BAR_SEND_GIFT_TITLE, ZDefine.LOCALIZATION_BAR_SEND_GIFT_DESC),
    ];

    [FromTemplate] private readonly UIText _textTitle = null!;
    [FromTemplate] private readonly UIText _textDesc = null!;
    [FromTemplate] private readonly UIImage _imageTitle = null!;

    /// <summary>For drinks, and for a present.</summary>
    [FromTemplate] private readonly Sprite[] _titleIcons = null!;

    [FromTemplate] private readonly SceneObject _goRequiredItemRoot = null!;
    [FromTemplate] private readonly UIImage _imageRequiredItem = null!;
    [FromTemplate] private readonly UIButton _btnCancel = null!;
    [FromTemplate] protected readonly UIButton _btnConfirm = null!;

    protected UIBarConfirmWindow.ConfirmType _cType { get; private set; }

    protected long _requiredItemID { get; private set; }

    /// <summary>Price of one drink or present.</summary>
    protected long _requiredItemAmount { get; private set; }

    protected int Owned => ZItemManager.Instance.GetOwnedItemCount(_requiredItemID);

    /// <summary>Number that is given.</summary>
    protected virtual int Count => 1;

    private bool IsCoinEnough => _cType != UIBarConfirmWindow.ConfirmType.Coin || Owned >= _requiredItemAmount;

    protected void Ask(UIBarConfirmWindow.ConfirmType type, long requiredItemID, long requiredItemAmount)
    {
        _cType = type;
        _requiredItemID = requiredItemID;
        _requiredItemAmount = requiredItemAmount;
        (_textTitle.TextID, _textDesc.TextID) = _texts[(int)type];
        bool gift = type == UIBarConfirmWindow.ConfirmType.Gift;
        _imageTitle.Sprite = _titleIcons[gift ? 1 : 0];
        _goRequiredItemRoot.SetActive(gift);
        if (gift)
            ZUtility.SetImageAsync(_imageRequiredItem, requiredItemID).Forget();
        ShowCost();
    }

    /// <summary>Updates the price. Called whenever the player's possessions have changed.</summary>
    protected abstract void ShowCost();

    protected void ShowPrice(UIText text)
    {
        long price = Count * _requiredItemAmount;
        ZUtility.ShowCost(text, "-  " + NumberTexts.Grouped[price], Owned >= price);
        _btnConfirm.LooksDisabled = Owned < price; // still takes taps, which lead to the shop
    }

    /// <summary>Called when the player has confirmed and can pay.</summary>
    protected abstract void Give();

    protected override void OnWindowAwake()
    {
        _btnCancel.Click.Add(Close);
        _btnConfirm.Click.AddOnce(Confirm);
        this.Listen(EGameEvent.RESOURCE_CHANGED, () =>
        {
            if (Object.ActiveSelf && !Closing)
                ShowCost();
        });
    }

    private async Task Confirm()
    {
        if (!IsCoinEnough)
        {
            ZUtility.ShowMallGeneralContentWindow(_requiredItemID, false, Count * _requiredItemAmount);
            return;
        }

        Give();
        await Close();
    }
}
