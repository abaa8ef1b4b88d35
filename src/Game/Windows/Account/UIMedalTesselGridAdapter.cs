using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The case in which a player's medals lie.</summary>
public sealed class UIMedalTesselGridAdapter : ZTesselGridAdapter<ZMedalGridItemData, UIMedalTesselItem>;
