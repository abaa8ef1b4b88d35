namespace Zentor.Game.Windows;

/// <inheritdoc cref="UIUnitPart{TFlag}"/>
public sealed class UISkillUnitGameObject : UIUnitPart<UIUpgradeUnit.GoFlag>;
