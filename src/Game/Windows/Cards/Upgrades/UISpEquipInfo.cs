namespace Zentor.Game.Windows;

/// <summary>Details of the selected special equipment.</summary>
public sealed class UISpEquipInfo : UIUpgradeInfo;
