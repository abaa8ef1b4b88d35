namespace Zentor.Battle;

/// <summary>The entities that let the skill fire.</summary>
public sealed class EffectFromTriggerTarget : EffectTarget
{
    public SkillSelectableTrigger Selection = null!;

    public override ZTargets GetTargets(ZSkill skill) => new()
    {
        Kind = TargetKinds.Entities,
        Entities = Selection.Actives,
    };

    public static EffectFromTriggerTarget FromDesign(ZSkill skill, Design.Skill dSkill, Design.InheritSkillTrigger ist)
    {
        int slot = dSkill.SkillTriggerID.IndexOf(ist.SkillTriggerID);
        if (slot >= 0)
        {
            slot += skill.Triggers!.Length - dSkill.SkillTriggerID.Count; // a weapon's clock comes first
            if (skill.Triggers[slot] is SkillSelectableTrigger selection)
                return new EffectFromTriggerTarget { Selection = selection };
        }
        throw new ArgumentException($"selectable trigger {ist.SkillTriggerID} not found in skill #{skill.ID}");
    }
}
