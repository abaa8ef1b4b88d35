namespace Zentor.Game.Windows;

/// <summary>The card of special equipment. The lock shows the technology level that unlocks it.</summary>
public sealed class UISpEquipUnit : UIUpgradeUnit;
