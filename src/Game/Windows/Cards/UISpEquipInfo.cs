namespace Zentor.Game.Windows;

/// <summary>The piece of special equipment that is chosen.</summary>
public sealed class UISpEquipInfo : UIUpgradeInfo;
