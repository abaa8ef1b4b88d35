using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A cell with a medal, or with the place for one that the player doesn't have yet.</summary>
public sealed class UIMedalTesselItem : ZTesselItem<ZMedalGridItemData>
{
    [FromTemplate] private readonly UIImage _ImageIcon = null!;
    [FromTemplate] private readonly UIImage _sign = null!;
    [FromTemplate] private readonly UIText _TextName = null!;
    [FromTemplate] private readonly UIImage _ImageProgress = null!;
    [FromTemplate] private readonly SceneObject _ObjectSelect = null!;

    /// <summary>Fillings of the bar, one for each grade of the medal.</summary>
    [FromTemplate] private readonly Sprite[] _bars = null!;

    /// <summary>Shown while the player doesn't have the medal.</summary>
    [FromTemplate] private readonly SceneObject _ObjectUnlockedBG = null!;

    protected override void Show(ZMedalGridItemData item)
    {
        UIMedalInfo.ShowMedal(_ImageIcon, _sign, item);
        _ObjectUnlockedBG.SetActive(item.Grade < 0);
        _TextName.Text = item.Name;
        _ImageProgress.Sprite = _bars[Math.Max(item.Grade, 0)];
        _ImageProgress.FillAmount = item.Progress;
        _ObjectSelect.SetActive(item.IsSelected);
    }
}
