using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The six levels of a part, a page each.</summary>
public sealed class UIEquipTesselGridAdapter : ZTesselGridAdapter<ZEquipGridItemData, UIEquipTesselItem>;
