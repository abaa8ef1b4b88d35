using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>An item in a grid.</summary>
public sealed class ZItemGridItemData : ZTesselGridItemData<ZItemGridItemData>
{
    public int Index { get; set => Set(ref field, value); }

    public ZItemData? Data { get; set => Set(ref field, value); }

    /// <summary>Pilot who would get the item as a present. The cell then shows the bond points.</summary>
    public ZPilotData? Pilot { get; set => Set(ref field, value); }

    public bool IsSelectedBarVer { get; set => Set(ref field, value); }

    public bool IsSelectedHelmetVer { get; set => Set(ref field, value); }

    public bool IsEquipped { get; set => Set(ref field, value); }

    public bool IsFavorite { get; set => Set(ref field, value); }

    public bool NotOwned { get; set => Set(ref field, value); }

    public string HighlightNodeName { get; set => Set(ref field, value); } = "";
}
