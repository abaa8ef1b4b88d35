using System.Globalization;
using Zentor.Engine;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The items of one kind as buttons below a title. Items can only be added: create a new one to start again.</summary>
public sealed class UIItemCategoryItem : Component
{
    [FromTemplate] private readonly UIText _textTitle = null!;
    [FromTemplate] private readonly SceneObject _goItemRoot = null!;

    /// <summary>Inactive sample of a button.</summary>
    [FromTemplate] private readonly UIRewardItem _goItemRes = null!;

    private Action<long>? _itemOnClickAction;

    public void SetTitle(string title) => _textTitle.Text = title;

    public void SetItemOnClickAction(Action<long>? action) => _itemOnClickAction = action;

    public void AddItem(long itemDesignID)
    {
        SceneObject item = _goItemRes.Object.Copy(_goItemRoot);
        item.SetActive(true);
        item.Get<UIRewardItem>()!
            .Assign(itemDesignID, ZItemManager.Instance.GetOwnedItemCount(itemDesignID).ToString(CultureInfo.InvariantCulture));
        item.GetBelow<UIChosenSign>(includeInactive: true)!.Thing = itemDesignID;
        item.GetBelow<UIHighlight>(includeInactive: true)
            ?.Assign(ZHighlight.Key(ZHighlight_Hangar_Warehouse_New.NODE_KEY_HANGAR_WAREHOUSE_ITEM_ID, itemDesignID));
        item.Get<UIButton>()!.Click.Add(() => OnItemClick(itemDesignID));
    }

    public void OnItemClick(long itemDesignID) => _itemOnClickAction?.Invoke(itemDesignID);
}
