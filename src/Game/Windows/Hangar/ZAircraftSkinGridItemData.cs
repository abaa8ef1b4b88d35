using Zentor.Design;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A skin in a grid.</summary>
public sealed class ZAircraftSkinGridItemData : ZTesselGridItemData<ZAircraftSkinGridItemData>
{
    /// <summary>Index in the aircraft's list of skins. The first one comes with the aircraft.</summary>
    public int Index { get; set => Set(ref field, value); }

    public long SkinID { get; set => Set(ref field, value); }

    public bool IsUsing { get; set => Set(ref field, value); }

    public bool IsNotOwned { get; set => Set(ref field, value); }

    /// <summary>False for the one that comes with the aircraft.</summary>
    public bool IsNotDefaultSkin { get; set => Set(ref field, value); }

    public bool ShowLock { get; set => Set(ref field, value); }

    /// <summary>The bonus is pale, as it doesn't count yet.</summary>
    public bool ShowNotOwned { get; set => Set(ref field, value); }

    public ZAircraftData? Data { get; set => Set(ref field, value); }

    public AirplaneSkin? SkinDesign { get; set => Set(ref field, value); }

    public string HighlightNodeName { get; set => Set(ref field, value); } = "";
}
