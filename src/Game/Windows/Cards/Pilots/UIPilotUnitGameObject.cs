namespace Zentor.Game.Windows;

/// <inheritdoc cref="UIUnitPart{TFlag}"/>
public sealed class UIPilotUnitGameObject : UIUnitPart<UIPilotUnit.GoFlag>;
