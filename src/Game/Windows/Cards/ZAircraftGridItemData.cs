/*
 * Holds the display state of one aircraft cell and has no logic of its own. Each setter passes its
 * backing field to the Set of the base class, so a new property should do the same to be treated
 * alike. The texts start empty instead of null.
 */
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>What a grid shows of one aircraft. Without data it is the empty cell that pickers put first.</summary>
public sealed class ZAircraftGridItemData : ZTesselGridItemData<ZAircraftGridItemData>
{
    public int Index { get; set => Set(ref field, value); }

    public ZAircraftData? Data { get; set => Set(ref field, value); }

    public bool IsSelected { get; set => Set(ref field, value); }

    public bool IsEquipped { get; set => Set(ref field, value); }

    public string UserName { get; set => Set(ref field, value); } = "";

    public bool IsTierNotMatch { get; set => Set(ref field, value); }

    /// <summary>
    /// Independent of OwnedCount: setting one leaves the other as it was, so whoever fills the cell
    /// sets both.
    /// </summary>
    public bool ShowOwnedAmount { get; set => Set(ref field, value); }

    public int OwnedCount { get; set => Set(ref field, value); }

    public bool ShowNotOwned { get; set => Set(ref field, value); }

    public bool IsDeployed { get; set => Set(ref field, value); }

    public bool HasPart { get; set => Set(ref field, value); }

    public bool HasEquipment { get; set => Set(ref field, value); }

    public string HighlightNodeName { get; set => Set(ref field, value); } = "";

    public string HighlightNodeNameNew { get; set => Set(ref field, value); } = "";
}
