/*
 * Draws one place of the medal grid from its item data. UIMedalInfo decides on the icon, the sign
 * and the filling of the bar, the rest is read from the item. Hollow and selection are set both on
 * and off, so that neither remains from an item shown before.
 */
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>One medal on velvet, or the hollow where it will lie.</summary>
public sealed class UIMedalTesselItem : ZTesselItem<ZMedalGridItemData>
{
    [FromTemplate] private readonly UIImage _ImageIcon = null!;
    [FromTemplate] private readonly UIImage _sign = null!;
    [FromTemplate] private readonly UIText _TextName = null!;
    [FromTemplate] private readonly UIImage _ImageProgress = null!;
    [FromTemplate] private readonly SceneObject _ObjectSelect = null!;

    /// <summary>Seen while there is no medal.</summary>
    [FromTemplate] private readonly SceneObject _ObjectUnlockedBG = null!;

    protected override void Show(ZMedalGridItemData item)
    {
        UIMedalInfo.ShowMedal(_ImageIcon, _sign, item);
        _ObjectUnlockedBG.SetActive(item.Grade < 0);
        _TextName.Text = item.Name;
        _ImageProgress.FillAmount = UIMedalInfo.Progress(item);
        _ObjectSelect.SetActive(item.IsSelected);
    }
}
