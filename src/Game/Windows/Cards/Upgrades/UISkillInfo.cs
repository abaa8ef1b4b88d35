namespace Zentor.Game.Windows;

/// <summary>Details of the selected skill of the leader.</summary>
public sealed class UISkillInfo : UIUpgradeInfo;
