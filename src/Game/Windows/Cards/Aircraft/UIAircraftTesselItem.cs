using Zentor.Engine;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using static Zentor.Game.Windows.UIAircraftUnit;

namespace Zentor.Game.Windows;

/// <summary>A cell of the aircraft grid: a card with the marks of its item.</summary>
public sealed class UIAircraftTesselItem : UIUnitTesselItem<ZAircraftGridItemData, UIAircraftTesselGridAdapter.SortType>
{
    [FromTemplate] private readonly SceneObject _goNoInfo = null!;
    [FromTemplate] private readonly UIAircraftUnit _uiAircraftUnit = null!;
    [FromTemplate] private readonly UIHighlight _uiHighlight = null!;
    [FromTemplate] private readonly UIHighlight _uiHighlightNewShower = null!;

    /// <summary>Only where the card leads to the aircraft's upgrades.</summary>
    [FromTemplate(Optional = true)] private readonly UIReadySign? _ready = null;

    public bool HasEntity => Data?.Data?.Entity != null;

    public bool HasDesign => Data?.Data?.Design != null;

    protected override bool ClicksAfterLongPress => false;

    protected override void Show(ZAircraftGridItemData item)
    {
        base.Show(item);
        _uiHighlight.Assign(item.HighlightNodeName);
        _uiHighlightNewShower.Assign(item.HighlightNodeNameNew);
        _ready?.Assign(item.Data, ZAircraftData.Parts);
        _goNoInfo.SetActive(!HasDesign);
        _uiAircraftUnit.Object.SetActive(HasDesign);
        if (!HasDesign)
            return;
        _uiAircraftUnit.SetDisplayableGoFlags(SortType);
        _uiAircraftUnit.AddGoFlag(
            (item.IsSelected ? GoFlag.Selected : 0) | (item.IsEquipped ? GoFlag.Equipped : 0)
            | (item.IsTierNotMatch ? GoFlag.TierNotMatch : 0) | (item.ShowOwnedAmount ? GoFlag.OwnedAmount : 0)
            | (item.ShowNotOwned ? GoFlag.NotOwned : 0) | (item.IsDeployed ? GoFlag.Deployed : 0)
            | (item.HasPart ? GoFlag.HasPart : 0) | (item.HasEquipment ? GoFlag.HasEquipment : 0));
        _uiAircraftUnit.RefreshUnitGameobject();
        _uiAircraftUnit.Assign(item.Data, item.UserName, item.OwnedCount);
    }
}
