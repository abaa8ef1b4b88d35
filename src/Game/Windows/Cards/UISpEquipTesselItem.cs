/*
 * Shows one special equipment item as a card, or the placeholder when the item has no design. Show
 * runs for the bound item and hands flags and data to the card.
 */
using Zentor.Engine;
using Zentor.Game.Ui;
using static Zentor.Game.Windows.UIUpgradeUnit;

namespace Zentor.Game.Windows;

/// <summary>A cell of the grid: a card with the marks of its item.</summary>
public sealed class UISpEquipTesselItem : ZTesselItem<ZSpEquipGridItemData>
{
    [FromTemplate(Optional = true)] private readonly SceneObject? _goNoInfo = null;
    [FromTemplate(Optional = true)] private readonly UISpEquipUnit? _uiSpEquipUnit = null;

    public bool HasEntity => Data?.Data?.Entity != null;

    public bool HasDesign => Data?.Data?.Design != null;

    protected override float LongPressSeconds => 1;

    protected override void Show(ZSpEquipGridItemData item)
    {
        _goNoInfo?.SetActive(!HasDesign);
        if (_uiSpEquipUnit is not { } card)
            return;
        card.Object.SetActive(HasDesign);
        if (!HasDesign)
            return;
        // Starting again from the place's flags drops the marks of the item shown before. Assign
        // comes last because the card fills only the parts whose flags are set.
        card.SetDisplayableGoFlags();
        card.AddGoFlag((item.IsSelected ? GoFlag.Selected : 0) | (item.IsEquipped ? GoFlag.Equipped : 0));
        card.RefreshUnitGameobject();
        card.Assign(item.Data);
    }
}
