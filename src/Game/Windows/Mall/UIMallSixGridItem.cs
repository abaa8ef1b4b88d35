/*
 * Fills the header of one shop list and copies a cell from the template for each item ID on the
 * shop's shelf, three in the top row and the rest below. The buy callback goes unchanged to each
 * cell, which then looks up stock and price itself and refreshes on its own.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A list of the shop: its name, and its items in two rows.</summary>
public sealed class UIMallSixGridItem : Component
{
    private const int RowLength = 3;
    private const long FreshStockAt = 810006045;

    [FromTemplate] private readonly UIText _textTitle = null!;
    [FromTemplate] private readonly UIText _textDesc = null!;
    [FromTemplate] private readonly UIImage _imageIcon = null!;

    /// <summary>Hint that the stock is renewed each day.</summary>
    [FromTemplate] private readonly SceneObject _goDaily = null!;
    [FromTemplate] private readonly UIText _textDaily = null!;

    [FromTemplate] private readonly UIMallSixGridSubItem _uiSixGridSubItemRes = null!;
    [FromTemplate] private readonly SceneObject _goItemRootTop = null!;
    [FromTemplate] private readonly SceneObject _goItemRootBottom = null!;
    [FromTemplate] private readonly SceneObject _boardBottom = null!;
    [FromTemplate] private readonly UIHighlight _uiHighLightFree = null!;

    public void Assign(UIMallWindow.ShopData sData, Action<UIMallWindow.ShopData, long> buy)
    {
        ZShopSettingContent content = ZContentManager.Assets.GetShopSetting(sData.DesignID);
        _textTitle.Text = content.Name;
        _textDesc.Text = content.Description;
        ZUtility.SetImageAsync(_imageIcon, content.GeneralImageAddr).Forget();
        // A shop without a design row or number limit compares as null here, so the hint stays
        // hidden.
        _goDaily.SetActive(ZentorDocument.Instance!.ShopSetting.GetValueOrDefault(sData.DesignID)?.NumberLimit?.CatCase
            == ActivityNumberLimit.CatOneofCase.Day);
        _textDaily.Text = LocalizationManager.Format(FreshStockAt, ZUtility.GetDayBeginString());
        _uiHighLightFree.Assign(ZHighlight.Key(ZHighlight_Shop_General_Free.NODE_KEY_SHOP_GENERAL_ID_FREE, sData.DesignID));
        // A draw or a pass has no shelf, so it gets no cells and no bottom board.
        IList<long> items = sData.Shelf?.ShopItemID ?? [];
        _boardBottom.SetActive(items.Count > RowLength);
        foreach ((int i, long id) in items.Index())
        {
            // With five items, indexes 0 to 2 go to the top and 3 and 4 to the bottom.
            UIMallSixGridSubItem item = _uiSixGridSubItemRes.Copy(i < RowLength ? _goItemRootTop : _goItemRootBottom);
            // Activated before Assign, because Assign may hide the cell again when its item has no
            // design row.
            item.Object.SetActive(true);
            item.SetOnClickAction(buy);
            item.Assign(sData, id);
        }
    }
}
