namespace Zentor.Game.Windows;

/// <inheritdoc cref="UIUnitPart{TFlag}"/>
public sealed class UIItemUnitGameObject : UIUnitPart<UIItemUnit.GoFlag>;
