using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A ranking of the arena.</summary>
public sealed class UIPVPRankingTesselGridAdapter : ZTesselGridAdapter<ZPVPRankingGridItemData, UIPVPRankingTesselItem>;
