/*
 * Shows one grid item as a pilot card. Show sets the marks around the card, then builds the card's
 * flags from the sort type and the item's state, and assigns the pilot last. An item without a
 * design shows the no-info object and hides the card.
 */
using Zentor.Engine;
using Zentor.Game.Highlights;
using static Zentor.Game.Windows.UIPilotUnit;

namespace Zentor.Game.Windows;

/// <summary>A cell of the pilot grid: a card with the marks of its item.</summary>
public sealed class UIPilotTesselItem : UIUnitTesselItem<ZPilotGridItemData, UIPilotTesselGridAdapter.SortType>
{
    [FromTemplate(Optional = true)] private readonly SceneObject? _goNoInfo = null;
    [FromTemplate(Optional = true)] private readonly UIPilotUnit? _uiPilotUnit = null;
    [FromTemplate(Optional = true)] private readonly UIHighlight? _uiHighlightNewShower = null;

    /// <summary>Invisible; active while the pilot has no place yet, so that a guide can find the card.</summary>
    [FromTemplate(Optional = true)] private readonly SceneObject? _free = null;

    public bool HasEntity => Data?.Data?.Entity != null;

    public bool HasDesign => Data?.Data?.Design != null;

    protected override void Show(ZPilotGridItemData item)
    {
        base.Show(item);
        _uiHighlightNewShower?.Assign(item.HighlightNodeName);
        _goNoInfo?.SetActive(!HasDesign);
        _free?.SetActive(HasEntity && !item.IsSelected && !item.IsEquipped && !item.IsDeployed);
        if (_uiPilotUnit is not { } card)
            return;
        card.Object.SetActive(HasDesign);
        if (!HasDesign)
            return;
        // This sets the base flags, so it must come before the marks are added.
        card.SetDisplayableGoFlags(SortType);
        card.AddGoFlag((item.IsSelected ? GoFlag.Selected : 0) | (item.IsEquipped ? GoFlag.Equipped : 0)
            | (item.IsDeployed ? GoFlag.Deployed : 0) | (item.IsUpgradable ? GoFlag.Upgradable : 0));
        // For a pilot who has not joined, lock and bond replace the level that most sort types
        // have just switched on.
        if (item.NotJoined)
        {
            card.RemoveGoFlag(GoFlag.Level);
            card.AddGoFlag(GoFlag.Lock | GoFlag.Bond);
        }

        // The flags must be final here, since Assign fills only the parts whose flags are set.
        card.RefreshUnitGameobject();
        card.Assign(item.Data, item.UserName);
    }
}
