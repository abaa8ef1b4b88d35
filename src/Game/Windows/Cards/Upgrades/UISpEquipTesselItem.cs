using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>A cell with a piece of special equipment.</summary>
public sealed class UISpEquipTesselItem : UIUpgradeTesselItem<ZSpEquipGridItemData, ZSpEquipData>;
