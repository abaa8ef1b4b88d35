namespace Zentor.Game.Windows;

/// <inheritdoc/>
public sealed class UIUpgradeUnitGameObject : UIUnitPart<UIUpgradeUnit.GoFlag>;
