using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The noticeboard with the posters of what is on.</summary>
public sealed class UIActivityTesselGridAdapter : ZTesselGridAdapter<ZActivityGridItemData, UIActivityTesselGridItem>;
