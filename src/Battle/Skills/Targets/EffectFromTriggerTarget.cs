namespace Zentor.Battle;

/// <summary>The entities that let the skill fire.</summary>
public sealed class EffectFromTriggerTarget : EffectTarget
{
    /// <summary>The index of the trigger in its skill.</summary>
    public int Slot;

    /// <summary>
    /// The entities that the trigger matched. None if the skill has fired since its check, as the fallback of another skill.
    /// </summary>
    public override ZTargets GetTargets(ZSkill skill) =>
        ((SkillSelectableTrigger)skill.Triggers![Slot]).Actives is { } matched
            ? new() { Kind = TargetKinds.Entities, Entities = matched }
            : default;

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
