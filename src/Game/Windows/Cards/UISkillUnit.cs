namespace Zentor.Game.Windows;

/// <summary>The one picture of a leader's skill. A lock names the rank that teaches it.</summary>
public sealed class UISkillUnit : UIUpgradeUnit;
