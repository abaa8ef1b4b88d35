/*
 * Draws a purchase question and runs one stored action when the player confirms. A derived window
 * calls Ask with its texts, item and amounts, and SetAction if the button needs a label of its
 * own. Whoever opens the window supplies the action through SetConfirmAction.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Base of questions before a purchase: picture, price and one button. The templates use "hangar/Question".</summary>
public abstract class UIHangarQuestionWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIImage _picture = null!;
    [FromTemplate] private readonly UIText _question = null!;
    [FromTemplate] private readonly UIImage _imageRequiredItem = null!;
    [FromTemplate] private readonly UIText _textRequiredItem = null!;
    [FromTemplate] private readonly UIText _textOwnedItem = null!;

    [FromTemplate] private readonly UIText _textConfirm = null!;

    private Action? _confirmOnClickAction;

    /// <summary>Called once, when the player confirms.</summary>
    public void SetConfirmAction(Action? action) => _confirmOnClickAction = action;

    [BoundInTemplate]
    public Task ButtonConfirmOnClick()
    {
        Action? action = _confirmOnClickAction;
        // Cleared before the call, so that another click while the window closes finds null and
        // doesn't send a second order.
        _confirmOnClickAction = null;
        action?.Invoke();
        return Close();
    }

    protected void SetAction(long text) => _textConfirm.TextID = text;

    protected void Ask(AssetReferenceSprite picture, long text, object[] names, long costItemID, long costAmount, long ownedAmount)
    {
        ZUtility.SetCachedSprite(_picture, picture, false).Forget();
        _question.Text = LocalizationManager.Format(text, names);
        ZUtility.SetImageAsync(_imageRequiredItem, costItemID).Forget();
        bool isMoney = costItemID is ZDefine.ITEM_COIN or ZDefine.ITEM_STONE;
        // Coins and stones are written as a deduction, such as "-  500", while blueprints show the
        // bare amount.
        _textRequiredItem.Text = $"{(isMoney ? "-  " : "")}{NumberTexts.Grouped[costAmount]}";
        _textOwnedItem.Text = NumberTexts.Grouped[ownedAmount];
    }
}
