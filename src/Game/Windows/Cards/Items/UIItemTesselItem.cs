using Zentor.Engine;
using Zentor.Game.Highlights;
using Zentor.Game.Ui;
using static Zentor.Game.Windows.UIItemUnit;

namespace Zentor.Game.Windows;

/// <summary>A cell of the item grid: a card with the marks of its item.</summary>
public sealed class UIItemTesselItem : ZTesselItem<ZItemGridItemData>
{
    [FromTemplate(Optional = true)] private readonly UIItemUnit? _uiItemUnit = null;
    [FromTemplate(Optional = true)] private readonly UIHighlight? _uiHighlightNew = null;

    public bool HasEntity => Data?.Data?.Entity != null;

    public bool HasDesign => Data?.Data?.Design != null;

    protected override float LongPressSeconds => 1;

    protected override void Show(ZItemGridItemData item)
    {
        _uiHighlightNew?.Assign(item.HighlightNodeName);
        if (_uiItemUnit is not { } card)
            return;
        card.Object.SetActive(HasDesign);
        if (!HasDesign)
            return;
        card.SetDisplayableGoFlags();
        card.AddGoFlag(
            (item.IsSelectedBarVer ? GoFlag.SelectedBarVer : 0) | (item.IsSelectedHelmetVer ? GoFlag.SelectedHelmetVer : 0)
            | (item.IsEquipped ? GoFlag.Equipped : 0) | (item.IsFavorite ? GoFlag.Favorite : 0)
            | (item.NotOwned ? GoFlag.NotOwned : 0) | (item.Pilot != null ? GoFlag.Tacit : 0));
        card.RefreshUnitGameobject();
        card.Assign(item.Data, item.Pilot);
    }
}
