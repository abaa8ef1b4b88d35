namespace Zentor.Game.Windows;

/// <inheritdoc cref="UIUnitPart{TFlag}"/>
public sealed class UISpEquipUnitGameObject : UIUnitPart<UIUpgradeUnit.GoFlag>;
