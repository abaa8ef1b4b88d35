using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The grid of current events.</summary>
public sealed class UIActivityTesselGridAdapter : ZTesselGridAdapter<ZActivityGridItemData, UIActivityTesselGridItem>;
