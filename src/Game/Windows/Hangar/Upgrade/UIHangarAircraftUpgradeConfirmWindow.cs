/*
 * Asks the player to confirm a price in coins, stones or another item before an action runs. The
 * opener fills the window through Name, Assign and SetConfirmAction; Assign stores the price and
 * calls Refresh, which derives the visible layout from the stored fields and the player's current
 * stock. Refresh also runs when resources change, so the affordability flag follows the stock
 * while the question is open. Confirming runs the stored action and then closes the window, while
 * CloseWhen can close it from outside.
 */
using System.Globalization;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Asks before a part is upgraded, or before a running upgrade is finished for stones.</summary>
public sealed class UIHangarAircraftUpgradeConfirmWindow : UIGenericWindow
{
    /// <summary>
    /// Decides which of the two object groups Refresh shows, and whether the confirm button repeats
    /// the title or shows FinishText.
    /// </summary>
    public enum ComfirmType
    {
        Upgrade = 0,
        SpeedUp = 1,
    }

    private const long UpgradeText = 810001013;
    private const long FinishText = 810003034;
    /// <summary>
    /// Replaces UpgradeText when the price is neither coins nor stones.
    /// </summary>
    private const long RefitText = 810003702;

    [FromTemplate] private readonly SceneObject[] _goUpgrade = null!;
    [FromTemplate] private readonly SceneObject[] _goSpeedUp = null!;
    [FromTemplate] private readonly UIText _textTitle = null!;
    [FromTemplate] private readonly UIText _textName = null!;
    [FromTemplate] private readonly UIText _textLevelBefore = null!;
    [FromTemplate] private readonly UIText _textLevel = null!;
    [FromTemplate] private readonly UIImage _imagePart = null!;
    [FromTemplate] private readonly SceneObject _goTime = null!;
    [FromTemplate] private readonly UIText _textTime = null!;

    /// <summary>Hint that the stones pay for both coins and time.</summary>
    [FromTemplate] private readonly SceneObject _goAtOnce = null!;

    /// <summary>Tells who has no refit where they come from.</summary>
    [FromTemplate] private readonly SceneObject _goSource = null!;

    [FromTemplate] private readonly SceneObject _goCoin = null!;
    [FromTemplate] private readonly UIText _textCoin = null!;
    [FromTemplate] private readonly SceneObject _goStone = null!;
    [FromTemplate] private readonly UIText _textStone = null!;
    [FromTemplate] private readonly SceneObject _goItem = null!;
    [FromTemplate] private readonly UIImage _imageItem = null!;
    [FromTemplate] private readonly TooltipShower _tooltipItem = null!;
    [FromTemplate] private readonly UIText _textItemRequired = null!;
    [FromTemplate] private readonly UIText _textOwned = null!;
    [FromTemplate] private readonly UIButton _btnCancel = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;
    [FromTemplate] private readonly UIText _textConfirm = null!;

    private ComfirmType _cType;
    private long _requiredItemID;
    private long _requiredItemAmount;
    /// <summary>
    /// In seconds; 0 hides the time display.
    /// </summary>
    private long _requiredTime;
    /// <summary>
    /// Derived by Refresh from the stock and the price, so it is valid only after Assign.
    /// </summary>
    private bool _isItemEnough;
    private Action? _confirmOnClickAction;

    /// <summary>Sets the part and level that the question is about.</summary>
    public void Name(string part, int level, Sprite? picture)
    {
        _textName.Text = part;
        // The level passed in is the one to be reached: for 3, the texts show levels 2 and 3.
        _textLevelBefore.Text = ZUtility.LevelText(level - 1);
        _textLevel.Text = ZUtility.LevelText(level);
        _imagePart.OverrideSprite = picture;
    }

    public void Assign(ComfirmType cType, long requiredItemID, long requiredItemAmount, long requiredTime)
    {
        _cType = cType;
        _requiredItemID = requiredItemID;
        _requiredItemAmount = requiredItemAmount;
        _requiredTime = requiredTime;
        // As on the button that asks.
        _textTitle.TextID = requiredItemID is ZDefine.ITEM_COIN or ZDefine.ITEM_STONE ? UpgradeText : RefitText;
        // Reads the title's ID, so the title must be set first.
        _textConfirm.TextID = cType == ComfirmType.Upgrade ? _textTitle.TextID : FinishText;
        Refresh();
    }

    /// <summary>Closes the window when the upgrade ends by itself, so that the player doesn't pay for nothing.</summary>
    public async Task CloseWhen(Func<bool> isReady)
    {
        await Wait.Until(isReady, Disabled);
        if (!Closing) // the player may have confirmed already: a second close would close the next question
            await Close();
    }

    public void SetConfirmAction(Action? action) => _confirmOnClickAction = action;

    protected override void OnWindowAwake()
    {
        _btnCancel.Click.Add(Close);
        _btnConfirm.Click.Add(ButtonConfirmOnClick);
        // The stock can change while the question is open, and the price colouring and the confirm
        // button depend on it.
        this.Listen(EGameEvent.RESOURCE_CHANGED, Refresh);
    }

    private async Task ButtonConfirmOnClick()
    {
        if (!_isItemEnough && (_requiredItemID is ZDefine.ITEM_COIN or ZDefine.ITEM_STONE))
        {
            ZUtility.ShowMallGeneralContentWindow(_requiredItemID, false, _requiredItemAmount);
            return;
        }

        // The action starts before the window closes, and its result isn't awaited. Without an
        // action, confirming just closes the window.
        _confirmOnClickAction?.Invoke();
        await Close();
    }

    private void Refresh()
    {
        foreach (SceneObject part in _goUpgrade)
            part.SetActive(_cType == ComfirmType.Upgrade);
        foreach (SceneObject part in _goSpeedUp)
            part.SetActive(_cType == ComfirmType.SpeedUp);
        TimeSpan time = TimeSpan.FromSeconds(_requiredTime);
        _goTime.SetActive(_requiredTime != 0);
        _goAtOnce.SetActive(_cType == ComfirmType.Upgrade && _requiredItemID == ZDefine.ITEM_STONE);
        _textTime.Text = string.Format(CultureInfo.InvariantCulture, "{0:00} : {1:00} : {2:00}", time.Hours, time.Minutes, time.Seconds);

        int owned = ZItemManager.Instance.GetOwnedItemCount(_requiredItemID);
        // Owning exactly the price is enough: 500 owned for a price of 500 gives true, 499 gives
        // false.
        _isItemEnough = owned >= _requiredItemAmount;
        bool isCoin = _requiredItemID == ZDefine.ITEM_COIN, isStone = _requiredItemID == ZDefine.ITEM_STONE;
        _goCoin.SetActive(isCoin);
        _goStone.SetActive(isStone);
        _goItem.SetActive(!isCoin && !isStone);
        _goSource.SetActive(!isCoin && !isStone && !_isItemEnough);
        // Both texts get the same amount, which needs no case distinction because at most one of
        // their parent objects was activated above.
        foreach (UIText money in (UIText[])[_textCoin, _textStone])
            ZUtility.ShowCost(money, "-  " + NumberTexts.Grouped[_requiredItemAmount], _isItemEnough);
        ZUtility.ShowCost(_textItemRequired, _requiredItemAmount, _isItemEnough);
        _textOwned.Text = NumberTexts.Grouped[owned];
        _btnConfirm.Interactable = _isItemEnough;
        // The ID is 0 until Assign has run, so a Refresh triggered by the event before then looks
        // up no picture.
        if (!isCoin && !isStone && _requiredItemID > 0)
            ShowItem().Forget();
    }

    private async Task ShowItem()
    {
        // Remembers the item because Assign may set another one while the picture loads. The
        // comparison after the wait keeps the tooltip from being set for an outdated item or on a
        // destroyed window.
        long item = _requiredItemID;
        await ZUtility.SetCachedSprite(_imageItem, ZContentManager.Assets.GetItem(item).ImageAddr, false);
        if (item == _requiredItemID && !IsDestroyed)
            _tooltipItem.SetWindow(item, 0);
    }
}
