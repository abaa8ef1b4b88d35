using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Shows a locked reward and how to unlock it. If that needs the pass, the button leads to it.</summary>
public sealed class UIElitePassUnlockConfirmWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIImage _image = null!;
    [FromTemplate] private readonly UIText _TextItemName = null!;
    [FromTemplate] private readonly UIText _TextItemDescription = null!;
    [FromTemplate] private readonly UIText _TextUnlockMessage = null!;
    [FromTemplate] private readonly UIButton _ButtonCancel = null!;
    [FromTemplate] private readonly UIButton _ButtonBuy = null!;
    [FromTemplate] private readonly UIText _buy = null!;

    private Action? _onClickAction;

    public void Assign(long ItemID, int count, string message)
    {
        ZUtility.SetImageAsync(_image, ItemID).Forget();
        _TextItemName.Text = ShopGoods.Tell(ItemID, count);
        _TextItemDescription.Text = ShopGoods.DescriptionOf(ItemID);
        _TextUnlockMessage.Text = message;
    }

    /// <param name="buy">Opens the purchase of the pass; null when it isn't needed.</param>
    /// <param name="text">What its button says.</param>
    public void SetOnClickAction(Action? buy, string text)
    {
        _onClickAction = buy;
        _buy.Text = text;
        _ButtonBuy.Object.SetActive(buy != null);
        _ButtonCancel.Object.SetActive(buy == null);
    }

    protected override void OnWindowAwake()
    {
        _ButtonCancel.Click.Add(Close);
        _ButtonBuy.Click.Add(async () =>
        {
            Action? buy = _onClickAction;
            await Close();
            buy?.Invoke();
        });
    }

    protected override void OnClosed() => _onClickAction = null;
}
