using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A list of the arena, best first.</summary>
public sealed class UIPVPRankingTesselGridAdapter : ZTesselGridAdapter<ZPVPRankingGridItemData, UIPVPRankingTesselItem>;
