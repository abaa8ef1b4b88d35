namespace Zentor.Battle;

/// <summary>The entities that let the skill fire.</summary>
public sealed class EffectFromTriggerTarget : EffectTarget
{
    /// <summary>The trigger's place among those of its skill.</summary>
    public int Slot;

    public override ZTargets GetTargets(ZSkill skill) => new()
    {
        Kind = TargetKinds.Entities,
        Entities = ((SkillSelectableTrigger)skill.Triggers![Slot]).Actives,
    };

    public static EffectFromTriggerTarget FromDesign(ZSkill skill, Design.Skill dSkill, Design.InheritSkillTrigger ist)
    {
        int slot = dSkill.SkillTriggerID.IndexOf(ist.SkillTriggerID);
        if (slot >= 0)
        {
            slot += skill.Triggers!.Length - dSkill.SkillTriggerID.Count; // a weapon's clock comes first
            if (skill.Triggers[slot] is SkillSelectableTrigger)
                return new EffectFromTriggerTarget { Slot = slot };
        }
        throw new ArgumentException($"selectable trigger {ist.SkillTriggerID} not found in skill #{skill.ID}");
    }
}
