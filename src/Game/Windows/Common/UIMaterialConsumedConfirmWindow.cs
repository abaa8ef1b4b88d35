using System.Globalization;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Says what something costs before it is done, and sends who can't pay to the shop.</summary>
public sealed class UIMaterialConsumedConfirmWindow : UIGenericWindow
{
    private static readonly Colour _enough = new(0.17254902f, 0.74509805f, 0.08235294f);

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

    // One of each for every item that can be asked for.
    [FromTemplate] private readonly SceneObject[] _GameObjectItem = null!;
    [FromTemplate] private readonly UIImage[] _ImageItem = null!;
    [FromTemplate] private readonly UIText[] _TextItemName = null!;
    [FromTemplate] private readonly UIText[] _TextItemRequiredAmount = null!;
    [FromTemplate] private readonly UIText[] _TextItemMaxAmount = null!;
    [FromTemplate] private readonly TooltipShower[] _TooltipShowerItem = null!;
    [FromTemplate] private readonly UIImage[] _ItemFrames = null!;

    /// <summary>From common to legendary.</summary>
    [FromTemplate] private readonly Sprite[] _Frames = null!;

    [FromTemplate] private readonly bool _IsShowItemName = true;

    private Action<long>? _onClickAction;
    private long _CostCoin;
    private long _CostStone;
    private int _assigned; // pictures that come late belong to an older use

    private static long Coin => ZClient.Account?.Coin ?? 0;

    private static long Stone => ZClient.Account?.Stone ?? 0;

    public void SetWindowTitle(string? Title, string? Tips) => (_TextWindowTitle.Text, _TextTipsMessage.Text) = (Title ?? "", Tips ?? "");

    public void SetMessage(bool IsEnable, string Value)
    {
        _GameObjectMainMessage.SetActive(IsEnable);
        if (IsEnable)
            _TextMainMessage.Text = Value;
    }

    public void SetCoin(bool IsEnable, long Value)
    {
        _CostCoin = Value;
        SetCost(_GameObjectConsumeMaterialCoin, _TextItemRequiredCoin, IsEnable, Value, Coin);
    }

    public void SetStone(bool IsEnable, long Value)
    {
        _CostStone = Value;
        SetCost(_GameObjectConsumeMaterialStone, _TextItemRequiredStone, IsEnable, Value, Stone);
    }

    /// <param name="books">How many of each item are needed.</param>
    /// <param name="maxBooks">How many there are.</param>
    public void AssignItem(bool IsEnable, long[] itemID, int[] books, int[] maxBooks)
    {
        _assigned++;
        _GameObjectConsumeMaterialItem.SetActive(IsEnable);
        if (!IsEnable)
            return;
        for (int i = 0; i < _GameObjectItem.Length; i++)
        {
            bool used = i < itemID.Length && itemID[i] > 0 && books[i] > 0;
            _GameObjectItem[i].SetActive(used);
            if (!used)
                continue;
            _TextItemName[i].Text = _IsShowItemName ? ZContentManager.Assets.GetItem(itemID[i]).Name : "";
            _TooltipShowerItem[i].SetWindow(itemID[i], 0);
            _ItemFrames[i].Sprite = ZUtility.FrameOf(itemID[i], _Frames);
            ZUtility.ShowCost(_TextItemRequiredAmount[i], books[i], maxBooks[i] >= books[i]);
            _TextItemMaxAmount[i].Text = maxBooks[i].ToString(CultureInfo.InvariantCulture);
            _TextItemRequiredAmount[i].Colour = _enough;
        }

        ShowPictures(itemID, _assigned).Forget();
    }

    /// <param name="action">Gets 0.</param>
    public void SetOnClickAction(Action<long>? action) => _onClickAction = action;

    [BoundInTemplate]
    public Task ButtonCancelOnClick() => Close();

    public Task ButtonConfirmOnClick()
    {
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

    private static void ShowCost(UIText text, long cost, long owned) => ZUtility.ShowCost(text, "- " + NumberTexts.Grouped[cost], owned >= cost);

    private async Task ShowPictures(long[] items, int assigned)
    {
        for (int i = 0; i < Math.Min(items.Length, _GameObjectItem.Length); i++)
        {
            if (!_GameObjectItem[i].ActiveSelf)
                continue;
            Sprite? picture = await ZUtility.GetCachedSprite(ZContentManager.Assets.GetItem(items[i]).ImageAddr);
            if (assigned != _assigned || IsDestroyed)
                return;
            _ImageItem[i].Sprite = picture;
        }
    }

    private void OnResourceChanged(GameEventArgs args)
    {
        if (_CostStone > 0)
            ShowCost(_TextItemRequiredStone, _CostStone, Stone);
        if (_CostCoin > 0)
            ShowCost(_TextItemRequiredCoin, _CostCoin, Coin);
    }
}
