/*
 * Shows a shop's name and description around a single item, and hands the buy callback on to that
 * item.
 */
using Zentor.Engine;
using Zentor.Game.App;

namespace Zentor.Game.Windows;

/// <summary>A shop that sells only one item.</summary>
public sealed class UIMallOneGridItem : Component
{
    [FromTemplate] private readonly UIText _textTitle = null!;
    [FromTemplate] private readonly UIText _textDesc = null!;
    [FromTemplate] private readonly UIMallSixGridSubItem _item = null!;

    public void Assign(UIMallWindow.ShopData sData, Action<UIMallWindow.ShopData, long> buy)
    {
        ZShopSettingContent content = ZContentManager.Assets.GetShopSetting(sData.DesignID);
        _textTitle.Text = content.Name;
        _textDesc.Text = content.Description;
        _item.SetOnClickAction(buy);
        // Only the shelf's first ID is used; a missing or empty shelf gives 0.
        _item.Assign(sData, sData.Shelf?.ShopItemID.FirstOrDefault() ?? 0);
    }
}
