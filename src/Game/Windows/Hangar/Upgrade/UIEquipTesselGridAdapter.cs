using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The levels of a part as pages.</summary>
public sealed class UIEquipTesselGridAdapter : ZTesselGridAdapter<ZEquipGridItemData, UIEquipTesselItem>;
