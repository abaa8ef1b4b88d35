/*
 * Shows one part of a package with its picture, name and amount, and keeps it so that a tap can
 * explain it.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>An item of a package. A tap explains it.</summary>
public sealed class UIMallOneGridSubItem : Component, IPointerClick
{
    [FromTemplate] private readonly CanvasGroup _cgContent = null!;
    [FromTemplate] private readonly UIImage _image = null!;
    [FromTemplate] private readonly UIText _textName = null!;
    [FromTemplate] private readonly UIText _textAmount = null!;
    [FromTemplate] private readonly UIRarity _uiAircraftRarity = null!;

    private ZGiveReceivableItem? _item;

    public void Assign(ZGiveReceivableItem item, bool isSoldOut)
    {
        // Stays null for other categories and for aircraft without a row in the table; the stars
        // are then hidden and set to 0.
        Airplane? aircraft = item.Category == ZUtility.GIVE_SCOPE_AIRCRAFT_CATEGORY
            ? ZentorDocument.Instance!.Airplanes.GetValueOrDefault(item.DesignID) : null;
        _uiAircraftRarity.Object.SetActive(aircraft != null);
        _uiAircraftRarity.Rarity = (int)(aircraft?.Star ?? 0);
        _cgContent.Alpha = isSoldOut ? 0.5f : 1;
        ZUtility.Show(_image, ShopGoods.PictureOf(item.DesignID, item.Amount)).Forget();
        _textName.Text = ShopGoods.NameOf(item.DesignID);
        // Where AmountOf gives an empty text, the label still reads x1, so it is never blank.
        _textAmount.Text = ShopGoods.AmountOf(item.DesignID, item.Amount) is { Length: > 0 } amount ? amount : "x1";
        _item = item;
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        // Before the first Assign there is nothing to explain, and a tap does nothing.
        if (_item is { } thing)
            ShopGoods.Explain(thing);
    }
}
