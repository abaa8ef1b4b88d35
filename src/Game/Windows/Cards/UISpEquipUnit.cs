namespace Zentor.Game.Windows;

/// <summary>The one picture of a piece of special equipment. A lock says at which level the workshop makes it.</summary>
public sealed class UISpEquipUnit : UIUpgradeUnit;
