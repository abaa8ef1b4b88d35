using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>One leader's skill in a grid.</summary>
public sealed class ZSkillGridItemData : ZUpgradeGridItemData<ZSkillGridItemData, ZSkillData>;
