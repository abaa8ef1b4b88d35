namespace Zentor.Game.Windows;

/// <summary>The leader's skill that is chosen.</summary>
public sealed class UISkillInfo : UIUpgradeInfo;
