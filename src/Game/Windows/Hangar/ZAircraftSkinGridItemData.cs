using Zentor.Design;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>What a grid shows of one skin.</summary>
public sealed class ZAircraftSkinGridItemData : ZTesselGridItemData<ZAircraftSkinGridItemData>
{
    /// <summary>In the aircraft's list of skins. The first is what it comes in.</summary>
    public int Index { get; set => Set(ref field, value); }

    public long SkinID { get; set => Set(ref field, value); }

    public bool IsUsing { get; set => Set(ref field, value); }

    public bool IsNotOwned { get; set => Set(ref field, value); }

    public ZAircraftData? Data { get; set => Set(ref field, value); }

    public AirplaneSkin? SkinDesign { get; set => Set(ref field, value); }

    public string HighlightNodeName { get; set => Set(ref field, value); } = "";
}
