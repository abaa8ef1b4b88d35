namespace Zentor.Game.Windows;

/// <inheritdoc cref="UIUnitPart{TFlag}"/>
public sealed class UIAircraftUnitGameObject : UIUnitPart<UIAircraftUnit.GoFlag>;
