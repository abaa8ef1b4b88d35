/*
 * Asks the world to remove each listed skill from the owner and then from each target. An entry is
 * either a skill id or SPECIAL_ID_SELF, and RemoveSkillFromEntity picks the matching RemoveSkill
 * overload.
 */
namespace Zentor.Battle;

/// <summary>Takes skills away.</summary>
public sealed class ZEffectRemoveSkill : ZEffect
{
    /// <summary>Stands for the skill that is firing; only its own owner can lose it.</summary>
    public const int SPECIAL_ID_SELF = -1;

    public int[] SkillIDList = [];

    public override void Assign(ZSkill skill, in ZTargets tar)
    {
        if (tar.Kind.Any(TargetKinds.Self))
            RemoveSkillFromEntity(skill, skill.Owner);
        if (tar.Kind.Any(TargetKinds.Entities))
        {
            foreach (ZEntity target in tar.Entities!)
                RemoveSkillFromEntity(skill, target);
        }
    }

    public void RemoveSkillFromEntity(ZSkill skill, ZEntity e)
    {
        foreach (int id in SkillIDList)
        {
            // The marker passes the firing skill object itself, while other entries are passed on
            // as plain ids.
            if (id == SPECIAL_ID_SELF)
                skill.World.RemoveSkill(e, skill);
            else
                skill.World.RemoveSkill(e, id);
        }
    }

    public static ZEffectRemoveSkill FromDesign(Design.IntArray ids) => new() { SkillIDList = ToIntArray(ids) };
}
