using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>A cell with a skill of the leader. One that isn't learnt yet shows a placeholder below its lock.</summary>
public sealed class UISkillTesselItem : UIUpgradeTesselItem<ZSkillGridItemData, ZSkillData>
{
    protected override bool IsEmpty => !HasEntity;
}
