/*
 * Fills a dialog that compares two levels of an upgrade and asks for its price. Show clears the
 * tips, the currency price and the action, then the opener's further calls adjust the view; where
 * two of them touch the same element, the later one wins. Missing items disable the confirm
 * button, while missing currency only makes it look disabled and turns the tap into a way to the
 * shop. Otherwise the tap runs the stored action with the identity and closes the window.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// Asks before a skill or equipment is upgraded, and shows it at the current and the next level, with the price. The opener calls
/// <see cref="Show"/> first, then the other methods.
/// </summary>
public sealed class UILevelUpConfirmWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _buttonCancel = null!;
    [FromTemplate] private readonly UIButton _buttonConfirm = null!;
    [FromTemplate] private readonly UIButton _buttonClose = null!;
    [FromTemplate] private readonly UIText _textTitle = null!;
    [FromTemplate] private readonly SceneObject _goMessageContent = null!;
    [FromTemplate] private readonly UIText _textMessageTitle = null!;
    [FromTemplate] private readonly UIText _textMessageContent = null!;
    [FromTemplate] private readonly SceneObject _goConsumeMaterial = null!;
    [FromTemplate] private readonly SceneObject _goOfferItem = null!;
    [FromTemplate] private readonly SceneObject _goOfferGold = null!;
    [FromTemplate] private readonly SceneObject _goNextLevel = null!;
    [FromTemplate] private readonly SceneObject _goArrow = null!;
    [FromTemplate] private readonly SceneObject _goMaxLevelTips = null!;
    [FromTemplate] private readonly SceneObject _goTechPointTips = null!;
    [FromTemplate] private readonly SceneObject _goUnlockTips = null!;
    [FromTemplate] private readonly SceneObject _goButtonTwo = null!;
    [FromTemplate] private readonly SceneObject _goButtonOne = null!;

    // One for each item of the price.
    [FromTemplate] private readonly SceneObject[] _goItemArray = null!;
    [FromTemplate] private readonly UIImage[] _imageItem = null!;
    [FromTemplate] private readonly UIText[] _textItemName = null!;
    [FromTemplate] private readonly UIText[] _textItemRequired = null!;
    [FromTemplate] private readonly UIText[] _textItemMax = null!;
    [FromTemplate] private readonly TooltipShower[] _ToolTipShower = null!;
    [FromTemplate] private readonly UIImage[] _itemFrames = null!;

    /// <summary>From common to legendary.</summary>
    [FromTemplate] private readonly Sprite[] _frames = null!;

    [FromTemplate] private readonly UIImage _imageGold = null!;
    [FromTemplate] private readonly UIText _textGoldRequired = null!;
    [FromTemplate] private readonly UIText _textGoldOwned = null!;
    [FromTemplate] private readonly UIImage _imageCurrentLevel = null!;
    [FromTemplate] private readonly UIText _textCurrentLevel = null!;
    [FromTemplate] private readonly UIText _textCurrentLevelName = null!;
    [FromTemplate] private readonly UIText _textCurrentLevelDescription = null!;
    [FromTemplate] private readonly UIText _textCurrentLevelFigures = null!;
    [FromTemplate] private readonly UIImage _imageNextLevel = null!;
    [FromTemplate] private readonly UIText _textNextLevel = null!;
    [FromTemplate] private readonly UIText _textNextLevelName = null!;
    [FromTemplate] private readonly UIText _textNextLevelDescription = null!;
    [FromTemplate] private readonly UIText _textNextLevelFigures = null!;
    [FromTemplate] private readonly UIText _textTechPointTips = null!;
    [FromTemplate] private readonly UIText _textMaxLevelTips = null!;
    [FromTemplate] private readonly UIText _textUnlockTips = null!;
    [FromTemplate] private readonly Colour _textEnoughItem = Colour.Parse("#2CBE15");
    [FromTemplate] private readonly Colour _textLackItem = Colour.Parse("#BE2C15");

    /// <summary>
    /// Null after Show, so a window whose opener sets no action just closes when confirmed.
    /// </summary>
    private Action<long>? _onClickAction;
    private long _identity;
    /// <summary>
    /// Id of the currency in the price. It only means something while _GoldRequired isn't 0.
    /// </summary>
    private long _GoldRequiredID;
    private long _GoldRequired;

    /// <summary>
    /// Looked up at each read, so ShowGold and the confirm button work with the balance of that
    /// moment.
    /// </summary>
    private long GoldOwned => ZItemManager.Instance.GetOwnedItemCount(_GoldRequiredID);

    /// <summary>
    /// A price of 0 is met without looking at the balance. For a price of 300, owning 300 is enough
    /// and 299 isn't.
    /// </summary>
    private bool IsGoldEnough => _GoldRequired == 0 || GoldOwned >= _GoldRequired;

    /// <param name="identity">Passed to the confirming action.</param>
    /// <param name="upgrade">Upgrade row of the current level; 0 for none. The same for <paramref name="nextUpgrade"/>.</param>
    /// <param name="star">Stars of the pilot who has the skill, because its text depends on them; below 0 for others.</param>
    public void Show(long identity, int level, long upgrade, int nextLevel, long nextUpgrade, int star = -1)
    {
        _identity = identity;
        // Price and action of an earlier opening are dropped, so they can't be applied to this
        // upgrade.
        _GoldRequired = 0;
        _onClickAction = null;
        // Openers call only the tip methods they need, so tips left from before have to be hidden
        // here.
        foreach (SceneObject tip in (SceneObject[])[_goMaxLevelTips, _goTechPointTips, _goUnlockTips])
            tip.SetActive(false);
        _goMessageContent.SetActive(true);
        showNextLevel(true);
        Fill(level, upgrade, star,
            _imageCurrentLevel, _textCurrentLevel, _textCurrentLevelName, _textCurrentLevelDescription, _textCurrentLevelFigures);
        Fill(nextLevel, nextUpgrade, star,
            _imageNextLevel, _textNextLevel, _textNextLevelName, _textNextLevelDescription, _textNextLevelFigures);
    }

    /// <param name="costs">Null hides the price; an empty list is free.</param>
    public void showOfferItemArray(IReadOnlyList<ZGiveCostItem>? costs)
    {
        // Currency and items are split because they are shown and checked differently. Null and an
        // empty list both end as two empty arrays, which hides the whole price area.
        ZGiveCostItem[] currency = [.. costs?.Where(cost => IsCurrency(cost.ID)) ?? []],
            items = [.. costs?.Where(cost => !IsCurrency(cost.ID)) ?? []];
        (_GoldRequiredID, _GoldRequired) = currency.Length > 0 ? (currency[0].ID, currency[0].Number) : (0, 0);
        _goConsumeMaterial.SetActive(currency.Length + items.Length > 0);
        _goOfferGold.SetActive(currency.Length > 0);
        _goOfferItem.SetActive(items.Length > 0);
        if (currency.Length > 0)
            ZUtility.SetImageAsync(_imageGold, _GoldRequiredID).Forget();
        // Slots past the last item are switched off, since an earlier price may have used them:
        // with two items, only slots 0 and 1 stay visible.
        for (int i = 0; i < _goItemArray.Length; i++)
        {
            _goItemArray[i].SetActive(i < items.Length);
            if (i < items.Length)
                ShowItem(i, items[i]);
        }

        // An empty array passes, so a price in currency alone leaves the button enabled. An item
        // with itemMax 4 and Number 5 disables it. Currency isn't tested here, because its
        // shortage must leave the button tappable.
        _buttonConfirm.Interactable = Array.TrueForAll(items, item => item.itemMax >= item.Number);
        // Has to follow the assignment of the currency fields, from which it draws the amounts and
        // the look of the button.
        ShowGold();
    }

    public void setTitle(string title) => _textTitle.Text = title;

    public void showMessage(bool show, string title, string content)
    {
        _goMessageContent.SetActive(show);
        _textMessageTitle.Text = title;
        _textMessageContent.Text = content;
    }

    public void showTechPoint(bool show, string text) => ShowTip(_goTechPointTips, _textTechPointTips, show, text);

    public void showUnlock(bool show, string text) => ShowTip(_goUnlockTips, _textUnlockTips, show, text);

    /// <summary>Disables the button for a reason other than the price.</summary>
    /// <param name="check">True to keep it disabled when items are missing.</param>
    public void setButtonEnable(bool enable, bool check) => _buttonConfirm.Interactable = enable && (!check || _buttonConfirm.Interactable);

    /// <summary>Shows why there is no next level.</summary>
    public void showMaxLevel(bool show, string text)
    {
        ShowTip(_goMaxLevelTips, _textMaxLevelTips, show, text);
        // Overrides an earlier showMessage in both directions. An opener that wants neither the
        // tip nor the message calls showMessage afterwards.
        _goMessageContent.SetActive(!show);
        showNextLevel(!show);
        // When there is a next level, the price and the other tips keep what earlier calls have
        // set.
        if (!show)
            return;
        _goConsumeMaterial.SetActive(false);
        _goTechPointTips.SetActive(false);
        _goUnlockTips.SetActive(false);
    }

    /// <summary>
    /// Call it after Show, which sets the action to null.
    /// </summary>
    public void SetOnClickAction(Action<long>? action) => _onClickAction = action;

    protected override void OnWindowAwake()
    {
        _buttonCancel.Click.Add(Close);
        _buttonClose.Click.Add(Close);
        _buttonConfirm.Click.AddOnce(ButtonConfirmOnClick);
        // The balance can change while the window is open, for example through a purchase.
        this.Listen(EGameEvent.RESOURCE_CHANGED, ShowGold);
    }

    /// <summary>
    /// These ids go to the gold row and are checked by IsGoldEnough; other ids take an item slot.
    /// </summary>
    private static bool IsCurrency(long item) => item is ZDefine.ITEM_COIN or ZDefine.ITEM_STONE;

    private static void ShowTip(SceneObject tip, UIText label, bool show, string text)
    {
        tip.SetActive(show);
        label.Text = text;
    }

    private static void Fill(int level, long upgrade, int star, UIImage picture, UIText levelText, UIText name, UIText line, UIText figures)
    {
        // Row 0 leaves the labels as they were. At level 5 of 5 the skill list passes 0 for the
        // next level and then hides that side with showMaxLevel.
        if (upgrade < 1)
            return;
        ZUpgradeContent content = ZContentManager.Assets.GetUpgrade(upgrade);
        levelText.Text = $"Lv{level}";
        // Star 0 already counts as a pilot's skill; only a negative number, such as the default
        // -1, takes the plain text of the row.
        name.Text = star < 0 ? content.Name : ZUtility.GetUpgradePilotSkillName(upgrade, star, false, "");
        line.Text = star < 0 ? content.Description : ZUtility.GetUpgradePilotSkillDesc(upgrade, star, false, "");
        figures.Text = SkillFigures.Describe(upgrade, star);
        ZUtility.SetImageAsync(picture, upgrade).Forget();
    }

    /// <summary>
    /// The next level with its arrow and _goButtonTwo are shown together, and _goButtonOne takes
    /// their place otherwise, so one of the two button groups is visible after each call.
    /// </summary>
    private void showNextLevel(bool show)
    {
        _goNextLevel.SetActive(show);
        _goArrow.SetActive(show);
        _goButtonTwo.SetActive(show);
        _goButtonOne.SetActive(!show);
    }

    /// <summary>
    /// The slot is an index into all the item arrays, so each must be at least as long as
    /// _goItemArray, which limits the loop in showOfferItemArray.
    /// </summary>
    private void ShowItem(int slot, ZGiveCostItem cost)
    {
        ZUtility.SetImageAsync(_imageItem[slot], cost.ID).Forget();
        _textItemName[slot].Text = ZContentManager.Assets.GetItem(cost.ID).Name;
        _textItemRequired[slot].Text = NumberTexts.Grouped[cost.Number];
        _textItemMax[slot].Text = NumberTexts.Grouped[cost.itemMax];
        // Uses the same comparison as the confirm button, so an item in the _textLackItem colour
        // is one that keeps the button disabled.
        _textItemMax[slot].Colour = cost.itemMax >= cost.Number ? _textEnoughItem : _textLackItem;
        _itemFrames[slot].Sprite = ZUtility.FrameOf(cost.ID, _frames);
        _ToolTipShower[slot].SetWindow(cost.ID, 0);
    }

    private void ShowGold()
    {
        _buttonConfirm.LooksDisabled = !IsGoldEnough; // still takes taps, which lead to the shop
        // Without a currency price the labels keep their old text, as showOfferItemArray hides the
        // gold row then. The look of the button is set before this, so that a free upgrade also
        // clears a disabled look.
        if (_GoldRequired == 0)
            return;
        ZUtility.ShowCost(_textGoldRequired, "- " + NumberTexts.Grouped[_GoldRequired], IsGoldEnough);
        ZUtility.ShowCost(_textGoldOwned, GoldOwned, IsGoldEnough);
        // Set after ShowCost, so that the balance has this colour even when it is too low.
        _textGoldOwned.Colour = _textEnoughItem;
    }

    private async Task ButtonConfirmOnClick()
    {
        // Checked again at the tap, because the balance may have changed since the window was
        // filled. When it is too low, the action isn't run and this window isn't closed, so the
        // player can confirm after buying.
        if (!IsGoldEnough)
        {
            ZUtility.ShowMallGeneralContentWindow(_GoldRequiredID, false, _GoldRequired);
            return;
        }

        // The action returns nothing to wait for, so the window closes without knowing the result;
        // a skill upgrade, for example, still waits for its answer then.
        _onClickAction?.Invoke(_identity);
        await Close();
    }
}
