using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The grid of a player's medals.</summary>
public sealed class UIMedalTesselGridAdapter : ZTesselGridAdapter<ZMedalGridItemData, UIMedalTesselItem>;
