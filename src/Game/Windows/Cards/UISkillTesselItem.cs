using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>A cell with a leader's skill. One that isn't learnt yet shows the placeholder below its lock.</summary>
public sealed class UISkillTesselItem : UIUpgradeTesselItem<ZSkillGridItemData, ZSkillData>
{
    protected override bool IsEmpty => !HasEntity;
}
