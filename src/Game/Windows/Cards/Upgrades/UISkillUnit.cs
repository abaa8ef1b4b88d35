namespace Zentor.Game.Windows;

/// <summary>The card of a leader's skill. The lock shows the rank that unlocks it.</summary>
public sealed class UISkillUnit : UIUpgradeUnit;
