/*
 * Asks within its parent window whether to spend an item, and runs a stored action on a yes. The
 * owner calls Assign and SetOnClickAction, then Show. Both buttons close the question, the confirm
 * button after running the action.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A small question within another window, about an upgrade that costs one item.</summary>
public sealed class UIAircraftUpgradeConfirm : Component
{
    private const long Question = ZDefine.LOCALIZATION_EQUIPMENT_UPGRADE_CONFIRM;
    private const float Seconds = 0.15f;

    [FromTemplate] private readonly RectTransform _content = null!;
    [FromTemplate] private readonly UIImage _imageItem = null!;
    [FromTemplate] private readonly UIText _textAmount = null!;
    [FromTemplate] private readonly UIText _textMessage = null!;
    [FromTemplate] private readonly UIButton _btnCancel = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;

    private Action? _onClickAction;

    public void Assign(long itemDesignID)
    {
        // An unknown item, or a missing document, is only logged; picture, text and button keep
        // their former state.
        if (ZentorDocument.Instance?.Items.ContainsKey(itemDesignID) != true)
        {
            Log.Error($"Invalid item design ID {itemDesignID}");
            return;
        }

        ZItemContent item = ZContentManager.Assets.GetItem(itemDesignID);
        int owned = ZItemManager.Instance.GetOwnedItemCount(itemDesignID);
        ZUtility.SetCachedSprite(_imageItem, item.ImageAddr, false).Forget();
        ZUtility.ShowCost(_textAmount, owned, owned > 0);
        _textMessage.Text = LocalizationManager.Format(Question, item.Name);
        // One item is the whole price, so owning 1 is enough and 0 disables the button.
        _btnConfirm.Interactable = owned > 0;
    }

    public void SetOnClickAction(Action? action) => _onClickAction = action;

    public void Show()
    {
        Object.SetActive(true);
        _content.LocalScale = System.Numerics.Vector3.Zero;
        _content.ScaleTo(1, Seconds).Unscaled();
    }

    /// <summary>
    /// The object is switched off only after shrinking, or the animation wouldn't be seen.
    /// </summary>
    public void Close() => _content.ScaleTo(0, Seconds).Unscaled().OnComplete(() => Object.SetActive(false));

    protected override void OnCreated()
    {
        _btnCancel.Click.Add(Close);
        _btnConfirm.Click.Add(() =>
        {
            // The action stays stored, so a later confirmation runs it again unless the owner
            // replaces it.
            _onClickAction?.Invoke();
            Close();
        });
    }
}
