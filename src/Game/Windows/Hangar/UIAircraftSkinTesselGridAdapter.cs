using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The skins of one aircraft.</summary>
public sealed class UIAircraftSkinTesselGridAdapter : ZTesselGridAdapter<ZAircraftSkinGridItemData, UIAircraftSkinTesselItem>;
